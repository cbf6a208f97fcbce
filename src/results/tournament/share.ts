import { ShareTypeDef } from '../../activity/def/ShareDef';
import { ChannelID } from '../../framework/ChannelID';
import { sdkconst } from '../../framework/sdkconst';
import { Mgr } from '../../hall/Mgr';

/** Time until the buttons have gone from the picture, in ms. */
const CAPTURE_DELAY = 100;

function getShareTitle(rank: number | undefined): string {
  if (rank === 1) return '麻将比赛夺冠！快来挑战我！';
  return rank ? `麻将比赛第${rank}名，快来围观！` : '麻将比赛战绩，快来围观！';
}

/** Shares a tournament's result. Platforms that take a picture of the screen get it without the buttons; `owner` must still be there. */
export function shareResult(
  owner: object & { isValid: boolean },
  rank: number | undefined,
  showButtons: (areShown: boolean) => void,
  pictured: readonly ChannelID[],
): void {
  const type = ShareTypeDef.SHARE_TOURNAMENT_RESULT;
  const params = { shareTitle: getShareTitle(rank), cutcomplete: () => owner.isValid && showButtons(true) };
  if (!pictured.includes(sdkconst.sdkMgr.channel.getChannelID())) return Mgr.shareMgr.shareAppMessage(type, params);
  showButtons(false);
  sdkconst.timer.once(CAPTURE_DELAY, owner, () => void Mgr.shareMgr.cutToShareByType(type, params));
}
