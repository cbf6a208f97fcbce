import { node, tween, type Tree } from '../../engine';
import { BaseView } from '../../framework/ui/BaseView';
import { picture, sprite, text } from '../../framework/ui/kit';
import { alive } from '../../framework/ui/view';

/** An item in a lit dish, and how many there are. */
export const prizeDish = () =>
  node('dish', { size: [116, 124] }, [
    picture('glow', 'glow_soft.png', { size: [150, 150], y: 12, color: '#ffe08a', opacity: 120 }),
    picture('plate', 'panel_dark.png', { size: [112, 120] }),
    sprite('sp_icon', { sizeMode: 'custom' }, { size: [76, 76], y: 14 }),
    text('lb_num', '', {
      size: [104, 30],
      shrink: true,
      y: -42,
      bold: true,
      fontSize: 22,
      color: '#fff3cf',
      outline: { color: '#5a3208', width: 4 },
    }),
  ]);

const tree = () => node('tournamentRewardItem', { size: [116, 124] }, [prizeDish()]);

export interface Prize {
  /** Item id, as the server's maps spell it. */
  id: string;
  amount: number;
}

/** One prize of a tournament. */
export class TournamentRewardItem extends BaseView<typeof tree, Prize> {
  override setData(prize: Prize): void {
    super.setData(prize);
    if (this.parts) this.show(prize);
  }

  override show({ id, amount }: Prize): void {
    this.parts.sp_icon.setSFAsyncEx(`${id}.png`);
    this.parts.lb_num.string = `x${amount}`;
  }

  /** Comes out of nothing, a little after the one before. */
  enter(index: number): void {
    Object.assign(this.node, { opacity: 0, scale: 0.4 });
    tween(this.node)
      .delay(0.38 + 0.08 * index)
      .to(0.28, { scale: 1, opacity: 255 }, { easing: 'backOut' })
      .start();
  }
}

export const prizeItem = (prize: Prize): Tree<string, TournamentRewardItem> => alive(TournamentRewardItem, tree(), { _data: prize });
