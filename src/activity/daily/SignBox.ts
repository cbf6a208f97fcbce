import { Button, comp, node, type Tree } from '../../engine';
import { ClickSound } from '../../framework/components/ClickSound';
import { BaseView } from '../../framework/ui/BaseView';
import { picture, sprite, text } from '../../framework/ui/kit';
import { palette } from '../../framework/ui/palette';
import { alive } from '../../framework/ui/view';
import { getItemDisplayName } from '../../services/def/ItemDef';
import { SIGN_MILESTONES } from '../def/SevenSignDef';
import { toRewards } from '../rewards';
import { finger } from './finger';

/** Pictures by the box's place. */
const ICONS = ['2day', '3day', '6day', '6day'];

export interface SignBoxState {
  isOpen: boolean;
  /** The player has signed in on as many days. */
  isReached: boolean;
  /** The finger points at this one. */
  isPointedAt: boolean;
}

const tree = (place: number) => {
  const { days, reward } = SIGN_MILESTONES[place]!;
  const contents = toRewards(reward).map(({ dtId, cbMount }) => `${cbMount}${getItemDisplayName(dtId)}`);
  return node('box', { size: [130, 150], comps: [comp(Button, { transition: 'scale' }), comp(ClickSound)] }, [
    sprite('awardicon', {}, { y: 10, scale: 0.82 }),
    text('days', `${days}天`, { y: -100, bold: true, color: palette.goldInk }),
    picture('tick', 'check_on.png', { x: 32, y: -100, scale: 0.55, active: false }),
    text('contents', contents.join(' '), { y: 62, color: palette.inkSoft }),
    text('ylq', '已领取', {
      y: 2,
      family: 'title',
      fontSize: 22,
      color: palette.white,
      outline: { color: palette.jadeDeep, width: 5 },
      active: false,
    }),
    finger('figure', { x: 30, y: -16, scale: 0.6, reach: 10 }),
  ]);
};

/** A box that opens after some days of signing in. */
class SignBox extends BaseView<() => ReturnType<typeof tree>, SignBoxState> {
  /** Place among the boxes. */
  place = 0;

  override show(state: SignBoxState | undefined): void {
    const { awardicon, ylq, tick, figure } = this.parts;
    const isOpen = !!state?.isOpen;
    awardicon.setSFAsyncEx(`seven_day_sign_icon_${ICONS[this.place]}${isOpen ? '_n' : ''}.png`);
    ylq.node.active = isOpen;
    tick.node.active = !!state?.isReached;
    figure.point(!!state?.isPointedAt);
  }

  fill(state: SignBoxState): void {
    this.setData(state);
    this.show(state);
  }
}

export const signBox = <const N extends string>(name: N, place: number, x: number, y: number) =>
  alive(SignBox, Object.assign(tree(place), { name, x, y }) as Tree as Tree<N>, { place });
