import { currentTable } from '../model/currentTable';
import { MahjongDef } from '../model/def/MahjongDef';
import { MahjongEffectDef } from '../model/def/MahjongEffectDef';
import { seatPlace } from '../table/seats/seatPlaces';
import type { EffectManagerWidget, MultiWinFanPlayItem } from '../table/widgets';
import type { EffectConfig } from './def/EffectConfig';
import { SOUND_CFG } from './def/effectSounds';
import type { GameEffects } from './def/GameEffects';
import { MahjongLocalEffectCfg } from './def/MahjongLocalEffectCfg';
import { MahjongLocalEffectIds } from './def/MahjongLocalEffectIds';
import { TABLE_TO_COMMON } from './def/tableToCommon';
import { type Done, type EffectAttrParam, EffectLayer } from './EffectLayer';
import { SEAT_EMOTIONS } from './emotions';
import { MahjongSoundProxy } from './MahjongSoundProxy';

/** An emotion covers its sender's head and name, and none of the tiles beside them. */
const EMOTION_SCALE = 0.6;
/** Nearer to the edge, or higher up, it would leave the screen. */
const EMOTION_INWARDS = 18;
const HIGHEST_EMOTION = 262;

const FLOWERS: EffectConfig = { spine: { url: 'mj_wt_bh.json', anime: 'buhua' } };

/** Shows and sounds what happens at the table, by effect id and side. What a game does differently stands in its `GameLook`. */
export class EffectManager extends EffectLayer implements EffectManagerWidget {
  private static active: EffectManager | null = null;

  /** What the game has of its own. */
  private get own(): GameEffects {
    return currentTable()?.look.effects ?? {};
  }

  /** The running table's, for those who don't belong to it. */
  static getActive(): EffectManager | null {
    return EffectManager.active;
  }

  override onEnable(): void {
    super.onEnable();
    EffectManager.active = this;
  }

  override onDestroy(): void {
    super.onDestroy();
    if (EffectManager.active === this) EffectManager.active = null;
  }

  playEffectBySide(effectId: number, side: number, onDone?: Done, noSound = false, place?: EffectAttrParam | null): void {
    const id = this.own.remap?.[effectId] ?? effectId;
    // nobody is shown that he dealt in
    if (this.toCommon(id) === MahjongLocalEffectIds.EF_MODE_DianPao) return onDone?.();
    if (!noSound) this.playSound(id);
    const { spine, staticImage } = this.resolveEffectConfig(id) ?? {};
    if (spine) this.playSpineAnimation(spine, side, onDone, place);
    else if (staticImage) this.playStaticImageEffect(staticImage, side, onDone, place);
    else onDone?.();
  }

  /** The fans of those who won on one discard. */
  playMultiWinFanEffects(items: readonly MultiWinFanPlayItem[], onAllDone?: Done, noSound = false): void {
    const chosen = this.selectMultiWinFanPlayItems(items);
    if (chosen.length === 0) return onAllDone?.();
    let left = chosen.length;
    const oneDone = () => {
      if (--left === 0) onAllDone?.();
    };
    for (const { effectId, side } of chosen) this.playEffectBySide(effectId, side, oneDone, noSound);
  }

  /** The player's own alone; else the best of those that fill the screen; else all. */
  selectMultiWinFanPlayItems(items: readonly MultiWinFanPlayItem[]): readonly MultiWinFanPlayItem[] {
    const own = items.find(item => item.isSelf);
    if (own) return [own];
    const large = items.filter(item => this.isEffectFullScreen(item.effectId));
    if (large.length === 0) return items;
    return [large.reduce((best, item) => ((item.priority ?? 0) > (best.priority ?? 0) ? item : best))];
  }

  /** An emotion on its sender's own seat. */
  playEmotionEffectBySide(emotionId: number, side: number, onDone?: Done, noSound = false): void {
    const emotion = SEAT_EMOTIONS[emotionId];
    if (!emotion) return onDone?.();
    if (!noSound) MahjongSoundProxy.Instance.playEffectByName(emotion.sound);
    const { x, y } = seatPlace(side);
    const scale = EMOTION_SCALE * (emotion.look.scale ?? 1);
    this.playSpineAnimation(emotion.look, side, onDone, {
      posX: x - Math.sign(x) * EMOTION_INWARDS,
      posY: Math.min(y, HIGHEST_EMOTION),
      scale,
    });
  }

  /** Light under the own hand, which is ready in one suit. */
  playQysEffect(): void {
    const look = { url: 'eff_tingpai.json', anime: 'animation' };
    this.playSpineAnimation(look, MahjongDef.Side.SIDE_BOTTOM, null, { posX: 0, posY: -355, scale: 1 });
  }

  isEffectFullScreen(effectId: number): boolean {
    return this.resolveEffectConfig(effectId)?.spine?.isFullScreen ?? false;
  }

  /** The game's own look of an effect, else the common one, else its bare name; null for an effect that nobody knows. */
  resolveEffectConfig(effectId: number): EffectConfig | null {
    const { remap, looks } = this.own;
    const id = remap?.[effectId] ?? effectId;
    const common = this.toCommon(id);
    if (id === MahjongEffectDef.EFFECT_CHANGEFLOWER) return FLOWERS;
    return looks?.[id] ?? looks?.[common] ?? MahjongLocalEffectCfg[common] ?? this.nameOf(id);
  }

  private nameOf(id: number): EffectConfig | null {
    const { prefix, slots } = this.own.names ?? {};
    const slot = slots?.[id];
    if (slot)
      return { spine: { url: 'tongyongpaixing_legacy.json', anime: 'animation', speed: 2, slot: 'text', textImg: `${prefix}${slot}.png` } };
    console.warn('EffectManager', '未定义的番型:', id);
    return null;
  }

  private playSound(id: number): void {
    const line = this.own.spoken?.[id] ?? this.own.spoken?.[this.toCommon(id)];
    if (line && MahjongSoundProxy.Instance.playDialectLine(line)) return;
    const files = this.own.sounds?.[id] ?? SOUND_CFG[this.toCommon(id)];
    if (files) MahjongSoundProxy.Instance.playEffectByName(files[Math.floor(Math.random() * files.length)]);
  }

  private toCommon(id: number): number {
    return this.own.toCommon?.[id] ?? TABLE_TO_COMMON[id] ?? id;
  }
}
