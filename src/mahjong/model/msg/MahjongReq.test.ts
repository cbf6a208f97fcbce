import { expect, it } from 'vitest';
import { sdkconst } from '../../../framework/sdkconst';
import { MatchInfo } from '../../../services/data/MatchInfo';
import { redDragonTable } from '../testing/redDragonTable';
import { mahjongReq } from './MahjongReq';

it.each<[string, send: () => void, fields: object]>([
  ['MJRequestReq', () => mahjongReq.sendMahjongRequest(2, 9, 4, 17), { seat: 2, request_type: 4, requestid: 9, tile: 17 }],
  ['MJRequestReq', () => mahjongReq.sendMahjongRequest(2, 9, 1), { seat: 2, request_type: 1, requestid: 9 }],
  ['MJSwapTilesReq', () => mahjongReq.sendMahjongExchangeSelect(9, [1, 17, 33]), { requestid: 9, tiles: [1, 17, 33] }],
  ['MJDingQueReq', () => mahjongReq.sendMahjongFixmissing(9, 2), { requestid: 9, color: 2 }],
  ['TrustReq', () => mahjongReq.sendMahjongTrust(2, true), { seat: 2, trust: true }],
  ['TrustReq', () => mahjongReq.sendMahjongTrust(2, false), { seat: 2, trust: false }],
  ['AnimationReq', () => mahjongReq.sendMahjongAnimationReq(2, 9), { seat: 2, requestid: 9 }],
])('%s reaches the table with all that the player has said', (name, send, fields) => {
  const { client } = redDragonTable();
  sdkconst.userMatch.startMatchinfo = Object.assign(new MatchInfo(), { matchId: 1, server_id: 's1', tableid: 5 });
  send();
  const { scope, fields: outer } = client.sent.at(-1)!;
  const { '@type': type, ...told } = JSON.parse(Buffer.from(outer.msg as string, 'base64').toString()).req;
  expect([type.split('.').at(-1), told, scope]).toEqual([name, fields, { matchid: 1, serverid: 's1', tableid: 5 }]);
});
