import { node } from '../engine';
import { sdkconst } from '../framework/sdkconst';
import { BaseWindow } from '../framework/ui/BaseView';
import { button, dim, picture, setCaption, text } from '../framework/ui/kit';
import { fontSize, palette } from '../framework/ui/palette';
import { UILayerType } from '../framework/ui/UIEnum';
import { screen, view } from '../framework/ui/view';
import { itemRow } from '../framework/ui/widgets/itemCell';
import type { AwardTipReward, CommonAwardTipsOpenData } from './rewards';

/** Seconds from one icon to the next; a long row doesn't take longer. */
const PAUSE = 0.07;
const ALL_PAUSES = 0.35;

const edge = <const N extends string>(name: N, y: number) =>
  picture(name, 'white.png', { size: [1600, 2], y, color: palette.gold, opacity: 150 });

const tree = () =>
  screen([
    dim(244),
    node('layout', { size: [1280, 480] }, [
      picture('spinebg', 'glow_soft.png', { size: [1180, 620], y: 20, color: palette.goldDeep, opacity: 120 }),
      picture('band', 'white.png', { size: [1600, 210], y: 4, color: '#0f4a3f', opacity: 200 }),
      edge('top', 109),
      edge('foot', -101),
      text('title', '恭喜获得', {
        family: 'title',
        fontSize: fontSize.hero,
        y: 168,
        color: palette.gold,
        outline: { color: '#7a2413', width: 8 },
      }),
      itemRow('holder', { y: 4 }),
      text('tips', '', { y: -130, color: palette.soft }),
      button('btn', '确定', { kind: 'red', y: -196, size: [230, 76] }),
      text('continue', '点击任意位置继续', { y: -262, fontSize: fontSize.body, color: palette.soft }),
    ]),
  ]);

/** Shows what the player has just got. */
class CommonAwardTips extends BaseWindow<typeof tree, CommonAwardTipsOpenData> {
  private isDismissed = false;

  /** Also above a window that lies over a table's result. */
  override get layerIndex(): number {
    return UILayerType.eUILT_Layer_3;
  }

  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.btn, this.dismiss);
    this.tap(this.parts.mask, this.dismiss);
  }

  override show({ rewards, share, isDress, btnText, tips }: CommonAwardTipsOpenData): void {
    this.isDismissed = false;
    setCaption(this.parts.btn, btnText || (share ? '炫耀一下' : isDress ? '去装扮' : '确定'));
    this.parts.tips.string = tips ?? '';
    this.fill([rewards].flat());
    sdkconst.audioMgr.playEffect('reward.mp3');
  }

  private fill(rewards: readonly AwardTipReward[]): void {
    const pause = Math.min(PAUSE, ALL_PAUSES / rewards.length);
    const cells = this.parts.holder.fill(rewards.map(({ dtId: id, cbMount: count, url }) => ({ id, count, url })));
    cells.forEach((cell, i) => cell.flyIn(i * pause));
  }

  /** What follows may have rewards of its own, which then take this one's place. */
  private dismiss(): void {
    if (this.isDismissed) return;
    this.isDismissed = true;
    const shown = this._data;
    try {
      shown.cb?.();
    } finally {
      if (this._data === shown) this._clickToHide();
    }
  }
}

export default view('CommonAwardTips', CommonAwardTips, tree);
