import { beforeEach, expect, it, vi } from 'vitest';
import { startClient } from '../../../../test/support/client';
import { sdkconst } from '../../../framework/sdkconst';
import { UIStateType } from '../../../framework/ui/UIEnum';
import { MatchInfo } from '../../../services/data/MatchInfo';
import { MatchTypeString } from '../../../services/def/GameDef';
import {
  currentHonorRoundToken,
  ensureHonorUpgradeBaseline,
  markHonorUpgradeRoundStart,
  notifyHonorExpChanged,
  notifyHonorSettlementScoreEnd,
} from './honourRound';

let client: ReturnType<typeof startClient>;
const shown = () => client.opened.filter(({ name }) => name === 'honorUpgradeView.prefab').map(({ data }) => data);

beforeEach(() => {
  client = startClient();
  sdkconst.userinfo.exp = 180;
  ensureHonorUpgradeBaseline();
  markHonorUpgradeRoundStart();
});

it('shows a new level once a hand, after its scores, also when the experience comes late', () => {
  notifyHonorExpChanged();
  notifyHonorSettlementScoreEnd();
  expect(shown()).toEqual([]);
  sdkconst.userinfo.exp = 450;
  notifyHonorExpChanged();
  sdkconst.userinfo.exp = 6001;
  notifyHonorExpChanged();
  expect(shown()).toEqual([{ kind: 'star', rank: 'bronze', stars: 3, fromRank: null, fromStars: 1 }]);
});

it('ignores the scores of an earlier hand', () => {
  const token = currentHonorRoundToken();
  sdkconst.userinfo.exp = 450;
  markHonorUpgradeRoundStart();
  sdkconst.userinfo.exp = 6001;
  notifyHonorSettlementScoreEnd(token);
  expect(shown()).toEqual([]);
  notifyHonorSettlementScoreEnd();
  expect(shown()).toMatchObject([{ kind: 'rank', rank: 'gold', fromRank: 'bronze', fromStars: 3 }]);
});

it('comes after a tournament, in the hall, for all its hands together', () => {
  sdkconst.userMatch.startMatchinfo = Object.assign(new MatchInfo(), { matchTypeString: MatchTypeString.schedule });
  notifyHonorSettlementScoreEnd();
  sdkconst.userinfo.exp = 450;
  notifyHonorExpChanged();
  markHonorUpgradeRoundStart();
  sdkconst.userinfo.exp = 6001;
  notifyHonorExpChanged();
  const open = (prefabName: string) => sdkconst.msgCenter.notify(UIStateType.Open, { prefabName });
  open('tournamentResultNew.prefab');
  expect(shown()).toEqual([]);
  client.showScene(false);
  open('hallScene.prefab');
  open('hallScene.prefab');
  client.wait(600);
  expect(shown()).toMatchObject([{ kind: 'rank', rank: 'gold', fromRank: 'bronze' }]);
});

it('waits until the player looks at nothing else, if need be in the next hall', () => {
  sdkconst.userMatch.startMatchinfo = Object.assign(new MatchInfo(), { matchTypeString: MatchTypeString.schedule });
  notifyHonorSettlementScoreEnd();
  sdkconst.userinfo.exp = 450;
  notifyHonorExpChanged();
  const hasWindow = vi.spyOn(sdkconst.uiManager, 'hasWindow').mockReturnValue(true);
  const enterHall = () => {
    client.showScene(false);
    sdkconst.msgCenter.notify(UIStateType.Open, { prefabName: 'hallScene.prefab' });
    client.wait(600);
  };
  enterHall();
  client.showScene(true);
  hasWindow.mockReturnValue(false);
  sdkconst.msgCenter.notify(UIStateType.Close, { prefabName: 'MallView.prefab' });
  markHonorUpgradeRoundStart();
  expect(shown()).toEqual([]);
  enterHall();
  expect(shown()).toHaveLength(1);
});
