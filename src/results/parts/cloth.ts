import { comp } from '../../engine';
import { AdaptBgComp } from '../../framework/components/AdaptBgComp';
import { dim, picture, sprite, stretch } from '../../framework/ui/kit';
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

/** Darkens the cloth's foot, where the buttons stand. */
export const shade = () => picture('shade', 'result_shade.png', { size: [1280, 420], comps: [stretch({ left: 0, right: 0, bottom: 0 })] });
