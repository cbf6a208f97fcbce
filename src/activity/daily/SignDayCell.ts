import { Sprite, type Tree } from '../../engine';
import { formatCoins } from '../../framework/helpers/amounts';
import { BaseView } from '../../framework/ui/BaseView';
import { picture, pictureButton, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive } from '../../framework/ui/view';
import { SIGN_REWARDS } from '../def/SevenSignDef';
import type { SevenSignDay } from '../def/panels';
import { toRewards } from '../rewards';
import { hasVideo } from '../RewardWindow';
import { finger } from './finger';
import { videoMark } from './videoMark';

const WEEKDAYS = ['一', '二', '三', '四', '五', '六', '日'];
const SIZE: [number, number] = [138, 222];
/** Opacity of what lies over a day that is over. */
const VEIL = 85;

const tree = (day: number) => {
  const { dtId, cbMount } = toRewards(SIGN_REWARDS[day - 1])[0]!;
  return pictureButton('day', 'row_ivory.png', { size: SIZE }, [
    text('weekday', `周${WEEKDAYS[day - 1]}`, { y: 84, family: 'title', fontSize: fontSize.lead, color: palette.goldInk }),
    picture('shine', 'glow_soft.png', { size: [130, 130], y: 22, color: palette.gold, opacity: 170 }),
    picture('icon', `${dtId}.png`, { y: 22 }),
    text('count', `x${formatCoins(cbMount)}`, { y: -44, bold: true, fontSize: fontSize.lead, color: palette.goldInk }),
    picture('ylq_bg', 'white.png', { size: [SIZE[0] - 12, SIZE[1] - 12], color: palette.ivory, opacity: VEIL, active: false }),
    text('missed', '未签到', { y: -44, fontSize: fontSize.lead, color: palette.inkSoft, active: false }),
    text('ylqicon', '已签到', {
      y: 20,
      angle: 12,
      family: 'title',
      fontSize: fontSize.heading,
      color: palette.white,
      outline: { color: palette.jadeDeep, width: 7 },
      active: false,
    }),
    picture('btn_zlyc', 'btn_gold.png', { size: [170, 64], scale: 0.72, y: -82, active: false }, [
      videoMark({ x: -56, y: 4, color: palette.goldInk }),
      text('again', '再领一次', { x: 16, y: 4, family: 'title', fontSize: 28, color: palette.goldInk }),
    ]),
    text('purchased', '充值加领', {
      y: -78,
      size: [124, 34],
      shrink: true,
      family: 'title',
      fontSize: fontSize.lead,
      color: palette.redDeep,
      active: false,
    }),
    finger('figure', { x: 40, y: -92, scale: 0.6, reach: 10 }),
  ]);
};

export interface SignDay extends Partial<SevenSignDay> {
  isToday: boolean;
  isPast: boolean;
}

/** What a tap on a day asks for; undefined when there is nothing left. */
export function signAction({ isToday, base, recharge, video }: SignDay): 'base' | 'recharge' | 'video' | undefined {
  if (!isToday) return undefined;
  if (!base) return 'base';
  if (recharge === 1) return 'recharge';
  return !video && hasVideo() ? 'video' : undefined;
}

/** One day of the week with what signing in pays. */
class SignDayCell extends BaseView<() => ReturnType<typeof tree>, SignDay> {
  /** The player can sign in; a video is only an offer. */
  isWaiting = false;

  override show(day: SignDay | undefined): void {
    if (!day) return;
    const { ylq_bg, ylqicon, btn_zlyc, purchased, figure, missed, icon, shine, count } = this.parts;
    const action = signAction(day);
    const isSigned = day.base === 1 && action !== 'recharge';
    this.getComponent(Sprite)!.file = day.isToday ? 'row_ivory_on.png' : 'row_ivory.png';
    // where nothing more can be earned, all but today's day are pale
    ylq_bg.node.active = isSigned || (!hasVideo() && !day.isToday);
    ylqicon.node.active = isSigned;
    btn_zlyc.node.active = action === 'video';
    purchased.node.active = action === 'recharge';
    this.isWaiting = action === 'base' || action === 'recharge';
    figure.point(this.isWaiting);
    // a day that was missed is grey, one to come keeps its gold
    const isMissed = day.isPast && !isSigned;
    missed.node.active = icon.grey = isMissed;
    shine.node.active = count.node.active = !isMissed;
    ylq_bg.node.opacity = isSigned || isMissed ? VEIL : VEIL / 3;
  }

  fill(day: SignDay): void {
    this.setData(day);
    this.show(day);
  }
}

export const signDayCell = <const N extends string>(name: N, day: number, x: number, y: number) =>
  alive(SignDayCell, Object.assign(tree(day), { name, x, y }) as Tree as Tree<N>);
