import type { Skeleton } from '../../engine';
import type { FBOScreenRegionComponent } from '../../framework/capture/FBOComponent';
import { ChannelID } from '../../framework/ChannelID';
import { closeWindows } from '../../framework/helpers/openWindow';
import { UIUtil } from '../../framework/helpers/UIUtil';
import { getTexture } from '../../framework/helpers/pictures';
import { sdkconst } from '../../framework/sdkconst';
import { BaseView } from '../../framework/ui/BaseView';
import { dateFormat } from '../../framework/timer/timeTexts';
import { time } from '../../framework/timer/ZorvTime';
import { MahjongEventDef } from '../../mahjong/model/def/MahjongEventDef';
import { UIEventIds } from '../../mahjong/model/def/MahjongUIEvent';
import { tell } from '../../mahjong/model/msg/TableMessages';
import { GameUtil, MatchTypeString } from '../../services/def/GameDef';
import { type TourneyEntry, TourneyManager } from '../../services/match/TourneyManager';
import { SoundIds as Sound } from '../def/SoundIds';
import { fillPrizes } from './prizes';
import { shareResult } from './share';
import type { tree } from './tournamentResult.prefab';
import type { StageOver, TournamentResultOpenData } from './TournametResultNewView';

const ON_STAGE = 3;

const VOICES: Record<number, readonly string[] | undefined> = {
  1: [Sound.ID_LORD_DIPLOMA_CHAMPION_1, Sound.ID_LORD_DIPLOMA_CHAMPION_2],
  2: [Sound.ID_LORD_DIPLOMA_RUNNERUP_1, Sound.ID_LORD_DIPLOMA_RUNNERUP_2],
  3: [Sound.ID_LORD_DIPLOMA_THIRD_1, Sound.ID_LORD_DIPLOMA_THIRD_2],
};
const WITH_PRIZE = [Sound.ID_LORD_DIPLOMA_SUPERIOR_1, Sound.ID_LORD_DIPLOMA_SUPERIOR_2];
const WITHOUT_PRIZE = [Sound.ID_LORD_DIPLOMA_TRYHARD_1];

/** The match that has ended, as the lobby lists it. */
function currentTourney(): TourneyEntry | undefined {
  const table = sdkconst.gameSystemMgr.curGameSystem?.gameData;
  return table
    ? TourneyManager.getInstance().findAnyTourneyByMatchId(GameUtil.GameTypeType2String(table.gameType) ?? '', table.matchId)
    : undefined;
}

/** The result of a tournament told by the host, in its older layout. Takes the same data as the newer one, or the bare answer. */
export class TournamentResultView extends BaseView<typeof tree, TournamentResultOpenData | StageOver | null | void> {
  override get usePool(): boolean {
    return false;
  }

  override get isCloseOtherView(): boolean {
    return true;
  }

  override onEnable(): void {
    super.onEnable();
    sdkconst.audioMgr.pauseMusic();
    UIUtil.hideZuzhuoView();
    closeWindows('tipWindow');
    tell(MahjongEventDef.HIDE_MATCH_WAIT);
  }

  override onDisable(): void {
    super.onDisable();
    sdkconst.audioMgr.resumeMusic();
  }

  override addEvent(): void {
    super.addEvent();
    const { btn_back, btn_continue, btn_share } = this.parts;
    this.tap(btn_back, this.onPressExit);
    this.spend(btn_continue, this.onPressContinue);
    this.tap(btn_share, this.onPressShare);
  }

  override show(): void {
    const { rank, bonus } = this.getStageOverResult();
    this.setButtonsVisible(true);
    this.showMatchInfo();
    fillPrizes(this.parts.node_rewards, bonus);
    if (rank) this.showResultStateEffect(rank, Object.keys(bonus ?? {}).length > 0);
  }

  onPressExit(): void {
    tell(UIEventIds.EVENT_FROM_GAME);
    sdkconst.gameSystemMgr.curGameSystem?.exitToHallFromGame(false, null, false);
  }

  onPressContinue(): void {
    const entry = currentTourney();
    if (entry) sdkconst.gameSystem.SignupReq(entry.match_type, entry.id, entry.serverid);
  }

  onPressShare(): void {
    shareResult(this, this.getStageOverResult().rank, areShown => this.setButtonsVisible(areShown), [ChannelID.WeChat]);
  }

  private getStageOverResult(): StageOver {
    const data = this._data ?? {};
    return ('result' in data && data.result) || (data as StageOver);
  }

  private setButtonsVisible(areVisible: boolean): void {
    const { btn_back, btn_continue, btn_share } = this.parts;
    btn_back.node.active = btn_share.node.active = areVisible;
    btn_continue.node.active = areVisible && currentTourney()?.match_type === MatchTypeString.bus;
  }

  private showMatchInfo(): void {
    const { lb_matchname, lb_playername, lb_time } = this.parts;
    lb_matchname.string = currentTourney()?.name || this.getStageOverResult().name || '';
    lb_playername.string = sdkconst.userinfo.displayName;
    lb_time.string = dateFormat('YYYY-mm-dd HH:MM', new Date(time.getCurrentServerTime()));
  }

  private showResultStateEffect(rank: number, hasBonus: boolean): void {
    const { parts } = this;
    sdkconst.audioMgr.playEffectRandom(VOICES[rank] ?? (hasBonus ? WITH_PRIZE : WITHOUT_PRIZE));
    this.onPlayPlayerEffect(rank, hasBonus);
    for (const label of [parts.lb_rewardrank, parts.lb_normalrank]) Object.assign(label, { enableWrap: false, string: String(rank) });
    parts.lb_top1.string = '冠军';
    // the labels have their new size in the next frame
    sdkconst.timer.frameOnce(1, this, () => {
      this.capture(parts.newRankReward, 'number');
      this.capture(parts.newRankNormal, 'number_jz');
      if (rank === 1) this.capture(parts.newRankTop1, 'five');
    });
  }

  /** Puts what was drawn aside into the figure's hands. */
  private capture(region: FBOScreenRegionComponent, slot: string): void {
    region.updateFBO();
    if (region.renderTexture) this.parts.sp_player.setSlotPicture(slot, region.renderTexture);
  }

  private onPlayPlayerEffect(rank: number, hasBonus: boolean): void {
    const { sp_player: player, sp_light_node, sp_caidai_node } = this.parts;
    const isOnStage = rank <= ON_STAGE;
    player.setToSetupPose();
    if (rank !== 1) player.setAttachment('ribbon', null);
    this.playThenLoop(player, isOnStage ? 'jiesuan' : hasBonus ? 'jiangpai' : 'jiangzhuang', name => `${name}_idle`);
    for (const effect of [sp_light_node, sp_caidai_node]) {
      effect.node.active = isOnStage;
      if (isOnStage) this.playThenLoop(effect, 'start', () => 'loop');
    }
    if (!isOnStage) return;
    getTexture(`module_game_rw_${rank}.png`).then(
      texture => this.isValid && player.setSlotPicture('rw_12_01', texture),
      () => {},
    );
  }

  private playThenLoop(skeleton: Skeleton, name: string, loopOf: (name: string) => string): void {
    skeleton.setAnimation(0, name, false);
    skeleton.addAnimation(0, loopOf(name), true, 0);
  }
}
