import { afterEach, expect, it, vi } from 'vitest';
import { MahjongDef } from '../../model/def/MahjongDef';
import { mahjongReq } from '../../model/msg/MahjongReq';
import { networkNewMgr, NetworkState } from '../../../network/NetworkNewManager';
import type { GameName } from './games';
import { openScene } from './openScene';

afterEach(() => vi.restoreAllMocks());

it.each<[GameName, isTrusted: boolean, state: NetworkState, told: [number, boolean][]]>([
  ['mjsc', true, NetworkState.Connected, [[0, true]]],
  ['mjsc', true, NetworkState.Disconnected, []],
  ['mjsc', false, NetworkState.Connected, []],
  ['mjhaeb', true, NetworkState.Connected, [[0, true]]],
])('%s: when the time for a discard is over, trusted: %s, network state %i, the server hears %j', (name, isTrusted, state, told) => {
  const { client, say, deal, offer } = openScene(name);
  const sent = vi.spyOn(mahjongReq, 'sendMahjongTrust').mockImplementation(() => {});
  deal('9b 123w 456w 777w 11b 56t');
  client.run(5);
  say('pbbase.TrustAck', { seat: 0, trust: isTrusted });
  offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE, 6);
  vi.mocked(networkNewMgr.getState).mockReturnValue(state);
  client.run(40);
  expect(sent.mock.calls).toEqual(told);
});
