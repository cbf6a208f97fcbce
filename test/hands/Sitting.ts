import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type RunningServer, startServer } from '../../server/server';
import { seededRandom } from '../../server/table/random';
import { ManualClock } from '../../server/testing/ManualClock';
import { init } from '../../src/app/init';
import type { WebLogin } from '../../src/channel/WebLogin';
import { GameConfig } from '../../src/framework/GameConfig';
import { MsgCenter } from '../../src/framework/event/MsgCenter';
import { convertMsg2ViewMsg, gameUpdate, sdkconst } from '../../src/framework/sdkconst';
import { Timer } from '../../src/framework/timer/Timer';
import { EventId } from '../../src/network/def/EventDef';
import type { Answer } from '../../src/network/def/MsgEnvelope';
import { networkNewMgr } from '../../src/network/NetworkNewManager';
import { type MahjongGame, MahjongSystem } from '../../src/mahjong/model/MahjongSystem';
import { type GameName, games } from '../../src/mahjong/variants/testing/games';
import { EnumItem } from '../../src/services/def/ItemDef';
import { SignDataManager } from '../../src/services/match/SignDataManager';
import { TourneyManager } from '../../src/services/match/TourneyManager';
import { RandomPlayer } from './RandomPlayer';
import { seatOf, tableOf } from './seatView';

/** Later than the server waits for a discard, in ms. */
export const TOO_LONG = 18_000;
/** Within the bounds of the room that suits a new player. */
const PURSE = 40_000;
/** So often the client's frames wait for the server's disk: it tells nothing before it has saved, however fast the client's time flies. */
const FRAMES_A_SAVE = 50;

export type InnerAnswer = { '@type': string } & Record<string, unknown>;

/** A game without windows. Without a table to look at it asks for the table's state as soon as its scene would. */
class HeadlessGame extends MahjongSystem {
  /** Hears of every answer between the table's state and the views. */
  onApplied: (name: string, answer: Answer) => void = () => {};
  /** Shows the table, or what follows it. */
  openScene: () => void = () => sdkconst.gameSystem.reqEnterMatch();

  protected override openTableScene(): void {
    sdkconst.sceneManager.setCurScene('table.prefab', true);
    this.openScene();
  }

  override handleMsg(name: string, answer: Answer): void {
    this.onApplied(name, answer);
    super.handleMsg(name, answer);
  }
}

/** A client without a screen at the real server, both in this process. Time stands still at the server unless it is told to pass. */
export class Sitting {
  readonly game: HeadlessGame;
  player: RandomPlayer;
  /** Runs with every frame. */
  onFrame: () => void = () => {};
  /** What the client wrote to its error log. Its queue goes on after a handler that failed. */
  readonly errors: unknown[][] = [];

  private constructor(
    readonly server: RunningServer,
    readonly clock: ManualClock,
    private readonly dataDir: string,
    seed: number,
    readonly name: GameName,
  ) {
    this.game = new HeadlessGame(games[name].game as MahjongGame);
    // nothing of an earlier sitting hears what happens in this one
    sdkconst.msgCenter = new MsgCenter();
    sdkconst.timer = new Timer();
    init();
    console.error = (...line: unknown[]) => this.errors.push(line);
    // nothing to see, nothing to load
    sdkconst.uiManager.showInRootAsync = () => {};
    sdkconst.assetManager.loadBundle = (_name, done) => done(null, {} as never);
    sdkconst.gameSystemMgr.addGameSystemMap(this.game.game.type, this.game);
    this.player = new RandomPlayer(this.game, seededRandom(seed + 1));
  }

  static async start(seed: number, name: GameName = 'mjhzxl'): Promise<Sitting> {
    const dataDir = await mkdtemp(join(tmpdir(), 'hands-'));
    const clock = new ManualClock();
    const log = (area: string, text: string) => {
      if (area === 'fault' || area === 'table') throw new Error(text);
    };
    const server = await startServer({ port: 0, dataDir, clock, random: seededRandom(seed), botDelay: () => 0, log });
    GameConfig.WS_PROD = `ws://127.0.0.1:${server.port}/ws`;
    GameConfig.OpenLog = false;
    const sitting = new Sitting(server, clock, dataDir, seed, name);
    await sitting.register();
    return sitting;
  }

  get table() {
    return this.game.gameData!;
  }

  get uid(): string {
    return String(sdkconst.userinfo.userId);
  }

  /** Hears of every message to the player before it leaves the server; of a table's with what is inside. */
  onSend(listener: (name: string, inner: InnerAnswer | undefined) => void): void {
    const { lobby } = this.server;
    const send = lobby.send.bind(lobby);
    lobby.send = (uid, name, fields, beside) => {
      const { msg } = fields as { msg?: string };
      const inner = name === 'cproto.TableMsgAck' ? JSON.parse(Buffer.from(msg!, 'base64').toString()).ack : undefined;
      listener(name, inner);
      send(uid, name, fields, beside);
    };
  }

  /** Lets the client's frames and the server's players go on until something has happened. */
  async until(happened: () => unknown): Promise<void> {
    for (let frame = 1; !happened(); frame++) {
      if (frame % FRAMES_A_SAVE === 0) await this.server.lobby.accounts.save();
      this.clock.advance(0);
      gameUpdate();
      this.onFrame();
      await new Promise(setImmediate);
    }
  }

  /** The next event of that name. */
  async hear(event: string): Promise<unknown> {
    const heard: unknown[] = [];
    sdkconst.msgCenter.once(event, {}, (payload: unknown) => heard.push(payload));
    await this.until(() => heard.length > 0);
    return heard[0];
  }

  hearView(name: string): Promise<unknown> {
    return this.hear(convertMsg2ViewMsg(name));
  }

  /** Sits down in the room that suits the player and stays until the hand is over. */
  async playFirstHand(): Promise<void> {
    sdkconst.matchSystem.TouneyListReq(this.name);
    await this.until(() => SignDataManager.instance.getSignableMatchId(this.game.game.type));
    const matchId = SignDataManager.instance.getSignableMatchId(this.game.game.type);
    const room = TourneyManager.getInstance().findAnyTourneyByMatchId(this.name, matchId)!;
    sdkconst.gameSystem.SignupReq(room.match_type, room.id, room.serverid);
    await this.hearView(EventId.REST_ACK);
  }

  /** Goes on to the next table and stays until the hand is over. */
  async playNextHand(coins = PURSE): Promise<void> {
    const { matchId, server_id } = sdkconst.userMatch.matchinfo!;
    this.server.lobby.accounts.find(this.uid)!.items[EnumItem.COIN] = coins;
    sdkconst.gameSystem.reqContinueGame(matchId, server_id);
    await this.hearView(EventId.REST_ACK);
  }

  /**
   * Plays as many hands as it takes, until the player has made so many choices in one and is stuck at the next. Gives back the rest of
   * that hand.
   */
  async playUntilStuck(choices: number): Promise<{ rest: Promise<void> }> {
    for (;;) {
      // the hand before may have ended without the choice at which he was stuck
      this.player.playOn(choices);
      let isOver = false;
      const rest = this.playNextHand().then(() => void (isOver = true));
      // others may still claim the same tile before him, and what they do has to arrive
      let quietFrames = 0;
      await this.until(() => {
        quietFrames = this.player.isStuck && this.isOnlyOneAsked() ? quietFrames + 1 : 0;
        return isOver || quietFrames > 2 * FRAMES_A_SAVE;
      });
      if (!isOver) return { rest };
    }
  }

  /** The server waits for the player alone. */
  private isOnlyOneAsked(): boolean {
    const asked = tableOf(this.server, this.uid)?.['questions']['current']?.open;
    return asked?.size === 1 && [...asked.keys()][0]!.player.uid === this.uid;
  }

  /** Loses a connection that has been a good one until now, so that the client calls again at once. */
  loseConnection(): void {
    sdkconst.networkMgr['reconnectCount'] = 0;
    networkNewMgr.handleClose();
  }

  /** Loses the connection and waits until the table is rebuilt. */
  async reconnect(): Promise<void> {
    this.loseConnection();
    await this.hearView(EventId.HISTORY_END_ACK);
  }

  /** The user stays silent until the server plays for him, or the hand is over. */
  letServerPlay(): void {
    const table = tableOf(this.server, this.uid)!;
    const seat = seatOf(table, this.uid)!;
    while (!seat.trusted && table.playing) this.clock.advance(1000);
  }

  /** Loses the line at a choice until the server plays for the player. A hand that ends before he is back makes room for another one. */
  async missTurns(): Promise<{ rest: Promise<void> }> {
    for (;;) {
      const { rest } = await this.playUntilStuck(2);
      this.loseConnection();
      this.letServerPlay();
      await this.hearView(EventId.HISTORY_END_ACK);
      if (!this.table.isResultStage()) return { rest };
      await rest;
    }
  }

  /** Loses the line at a choice, and is back when the hand is over. */
  async missEnd(): Promise<void> {
    const { rest } = await this.playUntilStuck(2);
    this.loseConnection();
    const table = tableOf(this.server, this.uid)!;
    while (table.playing) this.clock.advance(1000);
    await rest;
  }

  async end(): Promise<void> {
    networkNewMgr.close();
    await this.server.close();
    await rm(this.dataDir, { recursive: true });
  }

  private async register(): Promise<void> {
    sdkconst.networkMgr.connect();
    await this.hear('handshake_success');
    (sdkconst.sdkMgr.channel.getLogin() as WebLogin).register('xiaoming', 'geheim-123');
    await this.until(() => sdkconst.userinfo.userId);
    sdkconst.sceneManager.setCurScene('hallScene.prefab', false);
  }
}
