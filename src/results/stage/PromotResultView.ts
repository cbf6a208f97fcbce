import { Label, type Node, type Skeleton } from '../../engine';
import { UIUtil } from '../../framework/helpers/UIUtil';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { BaseView } from '../../framework/ui/BaseView';
import { MahjongEventDef } from '../../mahjong/model/def/MahjongEventDef';
import { tell } from '../../mahjong/model/msg/TableMessages';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { getStageDisplayCounts, type StageInfo } from '../../services/data/StageResult';
import { Standing } from '../../services/def/Standing';
import { SoundIds as Sound } from '../def/SoundIds';
import { outlook } from './outlook';
import type { tree } from './promoteResultWait.prefab';

/** How the player stands in the stage. */
export enum EMatchStateType {
  eMST_WeedOut = 1,
  eMST_Rise = 2,
  eMST_Wait = 3,
}
const { eMST_WeedOut, eMST_Rise, eMST_Wait } = EMatchStateType;

/** Of all platforms together, as the stage lights have it. */
const WIDTH = 900;
const LANDING_DELAY = 500;
const VOICE_DELAY = 1200;
const FINAL = 4;

type Step = [animation: string, platform: number];
/** What the figure does, and on which platform; the last goes on for ever. */
const STEPS: Record<EMatchStateType, readonly Step[]> = {
  [eMST_Rise]: [
    ['up_jump', 0],
    ['up_down', 1],
    ['up_idle1', 1],
  ],
  [eMST_WeedOut]: [
    ['taotai', 0],
    ['taotai2', 0],
  ],
  [eMST_Wait]: [['daiding', 0]],
};

const stateOf = ({ result }: StageInfo): EMatchStateType =>
  result === Standing.ADVANCES ? eMST_Rise : result === Standing.OUT ? eMST_WeedOut : eMST_Wait;

interface OpenData {
  statge_result?: { stage_info?: StageInfo };
  stage_result?: { stage_info?: StageInfo };
  curRank?: number;
}

/** Between two tables of a tournament, in the older layout: the host jumps from round to round. */
export class PromotResultView extends BaseView<typeof tree, OpenData | null | void> {
  /** The picture that is built; the same isn't built twice. */
  private mPlayerAnimKey = '';
  /** Steps of an earlier picture end when this has grown. */
  private mAnimSeq = 0;
  /** The voice for going on has been heard. */
  private mPlayerEffect = false;

  override get usePool(): boolean {
    return false;
  }

  override get isCloseOtherView(): boolean {
    return true;
  }

  override onEnable(): void {
    this.reset();
    this.mPlayerEffect = false;
    UIUtil.hideZuzhuoView();
    super.onEnable();
    sdkconst.audioMgr.pauseMusic();
    tell(MahjongEventDef.HIDE_MATCH_WAIT);
  }

  override onDisable(): void {
    super.onDisable();
    this.reset();
    sdkconst.audioMgr.resumeMusic();
  }

  override addEvent(): void {
    super.addEvent();
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.StageResultAck), this.refresh);
  }

  override show(): void {
    if (!this.stage && sdkconst.userMatch.matchinfo?.isPlaying) {
      this.hide();
      tell(MahjongEventDef.REFRESH_PLAYVIEW, false);
    }
    this.refresh();
  }

  private get stage(): StageInfo | undefined {
    const { statge_result, stage_result } = this._data ?? {};
    return (sdkconst.userMatch.stageResult ?? statge_result ?? stage_result)?.stage_info;
  }

  refresh(): void {
    const { stage, parts } = this;
    const { remain_tables = 0, rounds = [], name = '', win_count = 0, lose_count = 0 } = stage ?? {};
    const rank = stage?.rank || this._data?.curRank;
    parts.lb_rank.string = rank ? `第${rank}名` : '';
    parts.lb_result.string = `${win_count}胜${lose_count}负`;
    parts.lb_totalCount.string = rounds.length > 0 ? `共${rounds.length}轮` : '';
    parts.surCountLab.string = `剩余${remain_tables}桌`;
    parts.surCountLab.node.active = remain_tables > 0;
    parts.lb_matchName.string = name;
    parts.outlook.string = outlook(stage);
    if (stage && rounds.length > 0) this.showStageCountsViewEx(stage);
  }

  reset(): void {
    const { parts } = this;
    this.mAnimSeq++;
    this.mPlayerAnimKey = '';
    sdkconst.timer.clearAll(this);
    const effects = [parts.sp_stage_effect, parts.sp_player_effect1, parts.sp_player_effect2, parts.sp_rise_reward, parts.sp_enter_reward];
    for (const skeleton of [parts.sp_player, ...effects]) this.clear(skeleton);
  }

  private clear(skeleton: Skeleton): void {
    delete skeleton.listeners.complete;
    delete skeleton.listeners.event;
    skeleton.clearTracks();
    skeleton.node.active = false;
  }

  private get platforms(): Node[] {
    const { node_stage_item1, node_stage_item2, node_stage_item3, node_stage_item4 } = this.parts;
    return [node_stage_item1, node_stage_item2, node_stage_item3, node_stage_item4];
  }

  private showStageCountsViewEx(stage: StageInfo): void {
    const counts = getStageDisplayCounts(stage);
    const current = Math.min(Math.max(stage.round, 0), counts.length - 1);
    const state = stateOf(stage);
    const key = `${state}_${current}_${counts.join()}`;
    if (key === this.mPlayerAnimKey) return;
    this.reset();
    this.mPlayerAnimKey = key;
    this.onSetStage(counts, current);
    this.showBadge(state === eMST_Wait ? '待定' : `${stage.rank}名`);
    this.playSteps(STEPS[state], this.mAnimSeq);
    if (state === eMST_Wait) this.play(this.parts.sp_stage_effect, 'daiding_taotai', 0, true);
    const next = counts[current + 1] ?? 1;
    if (state === eMST_Rise && counts[current]! > stage.rank && stage.rank >= next) this.play(this.parts.sp_enter_reward, 'animation');
    this.onPlaySound(state, stage.rank, counts[current]!, next);
  }

  /** The current round stands at the left, and as many of the next as there is room for. */
  private onSetStage(counts: readonly number[], current: number): void {
    const places = Math.min(4, Math.max(2, counts.length - current));
    this.platforms.forEach((platform, i) => {
      const round = current + i;
      platform.active = i < places;
      platform.x = (i - (places - 1) / 2) * (WIDTH / places);
      const write = (name: string, words: string) => void (platform.getChildByName(name)!.getComponent(Label)!.string = words);
      write('bout', round < counts.length ? `第${round + 1}轮` : '终点');
      write('count', round < counts.length ? `前${counts[round]}名` : '冠军');
    });
    this.parts.sp_bg_effect.setAnimation(0, String(places - 1), true);
  }

  /** Draws the words on the sign that the figure carries. */
  private showBadge(words: string): void {
    const { badge, node_capture_rank: region, sp_player } = this.parts;
    badge.string = words;
    sdkconst.timer.frameOnce(1, this, () => {
      region.updateFBO();
      if (region.renderTexture) sp_player.setSlotPicture('wait2', region.renderTexture);
    });
  }

  private playSteps([step, ...rest]: readonly Step[], sequence: number): void {
    if (!step || sequence !== this.mAnimSeq) return;
    const [name, at] = step;
    const { sp_player, sp_player_effect1 } = this.parts;
    this.play(sp_player, name, at, rest.length === 0);
    if (name === 'up_jump') this.play(sp_player_effect1, 'animation', at);
    if (name === 'up_down') sdkconst.timer.once(LANDING_DELAY, this, () => this.land(at));
    if (rest.length > 0) sp_player.listeners.complete = () => this.playSteps(rest, sequence);
  }

  private land(at: number): void {
    const { sp_player_effect2, sp_rise_reward, sp_enter_reward, sp_stage_effect } = this.parts;
    sp_player_effect2.listeners.event = ({ name }) => {
      if (name === 'coin_taizi') for (const coins of [sp_rise_reward, sp_enter_reward]) this.clear(coins);
      if (name !== 'jinji_xianjie') return;
      this.play(sp_rise_reward, 'animation', at);
      this.play(sp_stage_effect, 'jinji_xianjie', at);
      sp_stage_effect.addAnimation(0, 'jinji_loop', true, 0);
    };
    this.play(sp_player_effect2, 'animation', at);
  }

  private play(skeleton: Skeleton, name: string, at?: number, isLoop = false): void {
    skeleton.node.active = true;
    if (at !== undefined) skeleton.node.x = this.platforms[at]!.x;
    skeleton.setAnimation(0, name, isLoop);
  }

  private onPlaySound(state: EMatchStateType, rank: number, current: number, next: number): void {
    const { audioMgr, timer } = sdkconst;
    if (this.mPlayerEffect || state === eMST_Wait) return;
    if (state === eMST_WeedOut) return audioMgr.playEffectRandom([Sound.ID_LORD_PROMOTION_OUT]);
    this.mPlayerEffect = true;
    timer.once(VOICE_DELAY, this, () => audioMgr.playEffectRandom(promotionVoices(rank, current, next)));
  }
}

function promotionVoices(rank: number, current: number, next: number): string[] {
  if (next <= FINAL) return [Sound.ID_LORD_PROMOTION_FINAL_1, Sound.ID_LORD_PROMOTION_FINAL_2];
  if (next > rank) return [Sound.ID_LORD_PROMOTION_NORMAL_1, Sound.ID_LORD_PROMOTION_NORMAL_2];
  if (current > rank) return [Sound.ID_LORD_PROMOTION_AWARD_FIRST_1, Sound.ID_LORD_PROMOTION_AWARD_FIRST_2];
  return [Sound.ID_LORD_PROMOTION_AWARD_1, Sound.ID_LORD_PROMOTION_AWARD_2];
}
