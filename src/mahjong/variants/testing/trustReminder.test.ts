import { afterEach, expect, it, vi } from 'vitest';
import { director, instantiate, type Node } from '../../../engine';
import { advance } from '../../../engine/testing';
import { installSpriteLoading } from '../../../framework/asset/spriteLoading';
import { sdkconst } from '../../../framework/sdkconst';
import { MatchInfo } from '../../../services/data/MatchInfo';
import { MahjongDef } from '../../model/def/MahjongDef';
import { mahjongReq } from '../../model/msg/MahjongReq';
import { openTable } from '../../model/testing/redDragonTable';
import { type GameName, games } from './games';

let root: Node;
afterEach(() => {
  root.destroy();
  vi.restoreAllMocks();
});

it.each<[GameName, isTrusted: boolean, told: [number, boolean][]]>([
  ['mjsc', true, [[0, true]]],
  ['mjsc', false, []],
  ['mjhaeb', true, [[0, true]]],
])('%s: when the time for a discard is over, trusted: %s, the server hears %j', (name, isTrusted, told) => {
  installSpriteLoading();
  const { game, scene } = games[name];
  const { client, say, deal, offer } = openTable(game as (typeof games)['mjsc']['game']);
  const match = Object.assign(new MatchInfo(), { matchId: 1, tableid: 5, matchTypeString: 'island', isPlaying: true });
  sdkconst.userMatch.matchinfo = sdkconst.userMatch.startMatchinfo = match;
  root = instantiate(scene);
  director.canvas.addChild(root);
  const sent = vi.spyOn(mahjongReq, 'sendMahjongTrust').mockImplementation(() => {});
  const wait = (seconds: number) => {
    for (let i = 0; i < seconds * 10; i++) {
      client.wait(100);
      advance();
    }
  };
  deal('9b 123w 456w 777w 11b 56t');
  wait(5);
  say('pbbase.TrustAck', { seat: 0, trust: isTrusted });
  offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE, 6);
  wait(40);
  expect(sent.mock.calls).toEqual(told);
});
