import { GameTypeString } from '../../src/services/def/GameDef';
import type { Player } from './Accounts';
import { text } from './fields';
import type { Call, Handlers, PlayerCall } from './Lobby';
import { Refusal, RefusalCode } from './Refusal';

/** Place among the hall's tiles, from 1, to its game. */
const ENTRIES = Object.fromEntries(Object.values(GameTypeString).map((game, index) => [index + 1, game]));

function welcome(call: Call, player: Player, name: string, token: string, more = {}): void {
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

async function withNewToken(call: Call, player: Player): Promise<string> {
  const token = call.lobby.accounts.issueToken(player);
  await call.lobby.accounts.save();
  return token;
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
      const player = await call.lobby.accounts.register(...credentials(call), text(call.fields, 'avatar'));
      welcome(call, player, 'cproto.RegisterAck', await withNewToken(call, player), { award: player.items });
    },
  },
  'cproto.LoginReq': {
    service: 'account',
    async handle(call) {
      const player = await call.lobby.accounts.signIn(...credentials(call));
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

/** Nothing invisible but what joins several emoji into one. */
const NICKNAME = /^(?=.*[^\u200d])(?:[^\p{C}<>]|\u200d){1,12}$/u;

export const accountRequests: Handlers<PlayerCall> = {
  'cproto.UpdateAccountReq': {
    service: 'account',
    async handle({ lobby, player, fields, answer }) {
      const nickname = text(fields, 'nickname').trim();
      const avatar = text(fields, 'avatar');
      if (!NICKNAME.test(nickname)) throw new Refusal(RefusalCode.badRequest, '昵称需为1到12个字');
      player.nickname = nickname;
      if (/^(\d{1,2}|https:\/\/\S{1,400})$/.test(avatar)) player.avatar = avatar;
      await lobby.accounts.save();
      const { uid, items, equipped } = player;
      answer('cproto.PlayerInfoAck', { uid, nickname, avatar: player.avatar, items, equipped });
    },
  },
};
