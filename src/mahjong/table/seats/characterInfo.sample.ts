import type { Sample } from '../../../framework/ui/Sample';
import { MahjongDef } from '../../model/def/MahjongDef';
import { shownTable } from '../../model/testing/shownTable';
import { CharacterManager } from './CharacterManager';

export default {
  prepare: () => void shownTable([1, 17, 33]),
  play(view) {
    const players = view.getComponent(CharacterManager)!;
    players.initData();
    players.refreshDealer();
    players.refresDiscardSide(MahjongDef.Side.SIDE_RIGHT);
  },
} satisfies Sample;
