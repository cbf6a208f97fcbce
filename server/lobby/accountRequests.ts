import { GAME_TEXTS } from '../../src/services/def/GameDef';
import { nicknameFault } from '../../src/services/def/Nickname';
import type { Connection } from '../transport/Connection';
import type { Player } from './Player';
import { text } from './fields';
import type { Call, Handlers, PlayerCall } from './Call';
import { Refusal, RefusalCode } from './Refusal';

/** Place among the hall's tiles, from 1, to its game. */
const ENTRIES = Object.fromEntries(GAME_TEXTS.map((game, index) => [index + 1, game]));

export function welcome(call: Call, player: Player, name: string, token: string, more = {}): void {
  // gone while his password was checked: nobody would ever sign him out again
  if (!call.connection.isOpen) return;
  const { uid, nickname, avatar, items, equipped, mainGame } = player;
  call.lobby.admit(call.connection, player);
  call.answer(name, {
    player_info: { uid, nickname, avatar, items, equipped },
    entries: ENTRIES,
    token,
    main_game_type: mainGame,
    ...more,
  });
  call.lobby.greet(player);
}

export async function withNewToken({ lobby }: Call, player: Player): Promise<string> {
  const token = lobby.accounts.issueToken(player);
  // Without a place on disk the token lasts until the server stops, and the player is in all the same.
  await lobby.accounts.save(player).catch(error => lobby.log('accounts', `token not saved: ${error.message}`));
  return token;
}

/** Passwords of one connection that are worked on at a time: each takes a processor core for a moment. */
const CHECKS_AT_ONCE = 2;
const checks = new WeakMap<Connection, number>();

export async function inTurn({ connection }: Call, check: () => Promise<Player>): Promise<Player> {
  const running = checks.get(connection) ?? 0;
  if (running >= CHECKS_AT_ONCE) throw new Refusal(RefusalCode.tooManyTries, '操作过于频繁，请稍后再试');
  checks.set(connection, running + 1);
  try {
    return await check();
  } finally {
    checks.set(connection, checks.get(connection)! - 1);
  }
}

function credentials(call: Call): [account: string, password: string] {
  const account = text(call.fields, 'account').trim();
  const password = text(call.fields, 'password');
  if (!account || !password) throw new Refusal(RefusalCode.badAccount, '账号和密码不能为空');
  return [account, password];
}

/** What a client may ask before anybody has signed in. */
export const signInRequests: Handlers<Call> = {
  'cproto.RegisterReq': {
    service: 'account',
    async handle(call) {
      const avatar = text(call.fields, 'avatar');
      const player = await inTurn(call, () => call.lobby.accounts.register(...credentials(call), avatar, call.connection));
      welcome(call, player, 'cproto.RegisterAck', await withNewToken(call, player), { award: player.items });
      if (typeof call.fields.invite_code === 'string') call.lobby.activities.joined(player, call.fields.invite_code);
    },
  },
  'cproto.LoginReq': {
    service: 'account',
    async handle(call) {
      const player = await inTurn(call, () => call.lobby.accounts.signIn(...credentials(call), call.connection));
      welcome(call, player, 'cproto.LoginAck', await withNewToken(call, player));
    },
  },
  'cproto.TokenLoginReq': {
    service: 'account',
    handle(call) {
      const token = text(call.fields, 'token');
      welcome(call, call.lobby.accounts.signInWithToken(token), 'cproto.LoginAck', token);
    },
  },
};

export const accountRequests: Handlers<PlayerCall> = {
  'cproto.UpdateAccountReq': {
    service: 'account',
    async handle({ lobby, player, fields, answer }) {
      const nickname = text(fields, 'nickname').trim();
      const avatar = text(fields, 'avatar');
      const fault = nicknameFault(nickname);
      if (fault) throw new Refusal(RefusalCode.badRequest, fault);
      player.nickname = nickname;
      if (/^(\d{1,2}|https:\/\/\S{1,400})$/.test(avatar)) player.avatar = avatar;
      await lobby.saved(player);
      const { uid, items, equipped } = player;
      answer('cproto.PlayerInfoAck', { uid, nickname, avatar: player.avatar, items, equipped });
    },
  },
};
