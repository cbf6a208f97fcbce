import { createHash, randomBytes } from 'node:crypto';
import type { Player } from './Player';
import { inTurn, welcome, withNewToken } from './accountRequests';
import { text } from './fields';
import type { Call, Handlers } from './Call';
import { Refusal, RefusalCode } from './Refusal';

/** Request and answer of each store, and the field that tells one player from another. */
const STORES: [request: string, answer: string, field: string][] = [
  ['WxLoginReq', 'WxLoginAck', 'code'],
  ['WxAppLoginReq', 'WxAppLoginAck', 'code'],
  ['AppleLoginReq', 'AppleLoginAck', 'identity_token'],
  ['AlipayLoginReq', 'AlipayLoginAck', 'auth_code'],
  ['HwLoginReq', 'HwLoginAck', 'game_player_id'],
  ['OppoLoginReq', 'OppoLoginAck', 'sso_id'],
  ['VivoLoginReq', 'VivoLoginAck', 'openid'],
  ['HonorLoginReq', 'HonorLoginAck', 'union_token'],
  ['MiLoginReq', 'MiLoginAck', 'uid'],
];

/** Makes the account at the first login. */
async function openAccount(call: Call, account: string): Promise<{ player: Player; isNew: boolean }> {
  const { accounts } = call.lobby;
  const known = accounts.findAccount(account);
  if (known) return { player: known, isNew: false };
  try {
    return {
      player: await inTurn(call, () => accounts.register(account, randomBytes(24).toString('hex'), '1', call.connection)),
      isNew: true,
    };
  } catch (error) {
    // the same credential may have come over two connections at once, and the other one was quicker
    const player = accounts.findAccount(account);
    if (!player) throw error;
    return { player, isNew: false };
  }
}

/** No store can be asked from here: whoever brings the same credential again is the same player. */
export const storeRequests: Handlers<Call> = Object.fromEntries(
  STORES.map(([request, answer, field]) => [
    `cproto.${request}`,
    {
      service: 'account',
      async handle(call: Call) {
        const credential = text(call.fields, field);
        if (!credential) throw new Refusal(RefusalCode.badRequest, '登录凭证无效，请重新登录');
        const account = `${answer}.${createHash('sha256').update(credential).digest('hex').slice(0, 32)}`;
        const { player, isNew } = await openAccount(call, account);
        const more = { openid: account, is_register_user: isNew };
        welcome(call, player, `cproto.${answer}`, await withNewToken(call, player), more);
        if (isNew && typeof call.fields.invite_code === 'string') call.lobby.activities.joined(player, call.fields.invite_code);
      },
    },
  ]),
);
