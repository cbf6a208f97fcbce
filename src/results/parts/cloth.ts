import { comp } from '../../engine';
import { AdaptBgComp } from '../../framework/components/AdaptBgComp';
import { dim, sprite } from '../../framework/ui/kit';
import { eFaceConfigType, FaceMgr } from '../../mahjong/table/FaceMgr';

/** The ground of a full-screen result: the cloth that the player has chosen for his table, without its tiles. */
export const clothGround = () =>
  sprite(
    'bg_back',
    { file: `${FaceMgr.Instance.getCurConfig(eFaceConfigType.eFCT_Scene).keyvalue}play_bg_table.jpg` },
    { comps: [comp(AdaptBgComp)] },
  );

/** Quietens the cloth behind texts, and keeps touches from the table. */
export const veil = () => dim(110);
