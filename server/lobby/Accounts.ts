import { createHash, randomBytes, timingSafeEqual } from 'node:crypto';
import { readFile, rename } from 'node:fs/promises';
import { join } from 'node:path';
import { EnumItem } from '../../src/services/def/ItemDef';
import type { Clock } from '../clock';
import { undoUnfinished } from '../matches/stakes';
import type { Records } from '../store/Database';
import { LoginPauses } from './LoginPauses';
import { deriveKey } from './passwordKeys';
import type { Player } from './Player';
import { Refusal, RefusalCode } from './Refusal';
import type { Asker } from './Turns';

const ACCOUNT = /^[\p{L}\p{N}_@.-]{2,64}$/u;
const LONGEST_PASSWORD = 128;
const FIRST_UID = 100001;
const TOKENS_KEPT = 5;
const START_ITEMS = { [EnumItem.COIN]: 100_000, [EnumItem.SYCEE]: 200, [EnumItem.EXP]: 0 };

const digest = (token: string) => createHash('sha256').update(token).digest('hex');

const wrongPassword = () => new Refusal(RefusalCode.wrongPassword, '账号或密码错误，请重新输入');

/**
 * The players and what they own. Names are unique without regard to case.
 *
 * Whoever changes a player tells it: `changed(player)` while more is to come, `save(player)` when it has to be on disk. All players
 * changed so far are saved together or not at all (see `Database`), so that coins can't get lost between two of them.
 */
export class Accounts {
  private readonly byAccount = new Map<string, Player>();
  private readonly byUid = new Map<string, Player>();
  private readonly byToken = new Map<string, Player>();
  private nextUid = FIRST_UID;
  private readonly pauses: LoginPauses;

  private constructor(
    private readonly records: Records<Player>,
    clock: Clock,
  ) {
    this.pauses = new LoginPauses(clock);
  }

  static async read(records: Records<Player>, dataDir: string, clock: Clock): Promise<Accounts> {
    const accounts = new Accounts(records, clock);
    for (const player of await records.all()) {
      undoUnfinished(player);
      accounts.index(player);
    }
    if (accounts.byUid.size === 0) await accounts.takeOver(join(dataDir, 'accounts.json'));
    return accounts;
  }

  changed(player: Player): void {
    this.records.changed(player.uid, player);
  }

  /** Resolves once these players and all that has changed before are on disk; rejects when that can't be. */
  save(...players: Player[]): Promise<void> {
    for (const player of players) this.changed(player);
    return this.records.save();
  }

  all(): Iterable<Player> {
    return this.byUid.values();
  }

  find(uid: string): Player | undefined {
    return this.byUid.get(uid);
  }

  findAccount(account: string): Player | undefined {
    return this.byAccount.get(account.toLowerCase());
  }

  async register(account: string, password: string, avatar: string, asker: Asker): Promise<Player> {
    if (!ACCOUNT.test(account)) throw new Refusal(RefusalCode.badAccount, '账号需为2到64位字母、数字或汉字');
    if (password.length < 4 || password.length > LONGEST_PASSWORD) throw new Refusal(RefusalCode.badAccount, '密码至少需要4位');
    this.refuseTaken(account);
    const salt = randomBytes(16);
    const key = await deriveKey(password, salt, asker);
    // Another registration may have taken the name while the key was being derived.
    this.refuseTaken(account);
    const uid = String(this.nextUid++);
    const player: Player = {
      uid,
      account,
      password: { salt: salt.toString('hex'), key: key.toString('hex') },
      tokens: [],
      // never the account's name: whoever reads it could guess at the password
      nickname: `雀友${uid.slice(-4)}`,
      avatar: /^([1-9]|[1-7]\d|8[0-3])$/.test(avatar) ? avatar : '1',
      mainGame: 'mjhzxl',
      items: { ...START_ITEMS },
      equipped: { 1: 1, 2: 1, 3: 1 },
    };
    this.index(player);
    try {
      await this.save(player);
    } catch (error) {
      this.byAccount.delete(account.toLowerCase());
      this.byUid.delete(uid);
      this.records.removed(uid);
      throw error;
    }
    return player;
  }

  async signIn(account: string, password: string, asker: Asker): Promise<Player> {
    const name = account.toLowerCase();
    // Nobody can have registered with these.
    if (!ACCOUNT.test(account) || password.length > LONGEST_PASSWORD) throw wrongPassword();
    const guesser = `${name} ${asker.address}`;
    this.pauses.begin(guesser);
    const player = this.byAccount.get(name);
    // An unknown name costs the same time as a known one, so that the answer doesn't tell which it was.
    const salt = Buffer.from(player?.password.salt ?? '00'.repeat(16), 'hex');
    const key = await deriveKey(password, salt, asker);
    if (!player || !timingSafeEqual(key, Buffer.from(player.password.key, 'hex'))) throw wrongPassword();
    this.pauses.succeeded(guesser);
    return player;
  }

  signInWithToken(token: string): Player {
    const player = this.byToken.get(digest(token));
    if (!player) throw new Refusal(RefusalCode.tokenInvalid, '登录已过期，请重新登录');
    return player;
  }

  /** A fresh token for the next start of the client; only its digest is kept. */
  issueToken(player: Player): string {
    const token = randomBytes(32).toString('base64url');
    const kept = digest(token);
    player.tokens.push(kept);
    this.byToken.set(kept, player);
    while (player.tokens.length > TOKENS_KEPT) this.byToken.delete(player.tokens.shift()!);
    return token;
  }

  private refuseTaken(account: string): void {
    if (this.byAccount.has(account.toLowerCase())) throw new Refusal(RefusalCode.accountTaken, '该账号已被注册，请换一个');
  }

  /** The accounts of earlier versions, which stood in one file. */
  private async takeOver(path: string): Promise<void> {
    let text: string;
    try {
      text = await readFile(path, 'utf8');
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code === 'ENOENT') return;
      throw error;
    }
    let players: Player[];
    try {
      ({ players } = JSON.parse(text) as { players: Player[] });
    } catch {
      throw new Error(`${path} is no valid JSON. Repair it, or move it away to start with no accounts.`);
    }
    for (const player of players) this.index(player);
    await this.save(...players);
    await rename(path, `${path}.old`);
  }

  private index(player: Player): void {
    this.nextUid = Math.max(this.nextUid, Number(player.uid) + 1);
    this.byAccount.set(player.account.toLowerCase(), player);
    this.byUid.set(player.uid, player);
    for (const token of player.tokens) this.byToken.set(token, player);
  }
}
