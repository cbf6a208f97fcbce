import { tween } from '../../../engine';
import { BaseView } from '../../../framework/ui/BaseView';
import { currentTable } from '../../model/currentTable';
import { MahjongEventDef } from '../../model/def/MahjongEventDef';
import { tell } from '../../model/msg/TableMessages';
import { weakestSuit } from '../../model/tiles/suitStrength';
import type { tree } from './fixmissingview.prefab';

const SUITS = [0, 1, 2] as const;

/** Asks which suit the player does without; the one that he has least use for is advised. Stays until everybody has chosen. */
export class FixmissingView extends BaseView<typeof tree, void> {
  private hasChosen = false;

  override addEvent(): void {
    super.addEvent();
    for (const suit of SUITS) this.spend(this.parts[`suit${suit}`], () => this.choose(suit));
  }

  override show(): void {
    this.hasChosen = currentTable()?.getSelfPlayerInfo()?.isFixmissingConfirmed() ?? false;
    const held = currentTable()?.getSelfPlayerInfo()?.getHand().getTiles() ?? [];
    const weakest = weakestSuit(held.map(({ id }) => id));
    for (const suit of SUITS) {
      const { node } = this.parts[`suit${suit}`];
      const glow = node.getChildByName('glow')!;
      node.opacity = 255;
      glow.active = suit === weakest;
      glow.stopAllActions();
      tween(glow).set({ opacity: 255 }).to(0.6, { opacity: 90 }).to(0.6, { opacity: 255 }).repeatForever().start();
    }
    this.parts.hint.string = this.hasChosen ? '等待其他玩家选缺' : '选一门不要的花色';
  }

  private choose(color: number): void {
    if (this.hasChosen) return;
    this.hasChosen = true;
    for (const suit of SUITS) {
      const { node } = this.parts[`suit${suit}`];
      node.getChildByName('glow')!.active = false;
      if (suit !== color) node.opacity = 80;
    }
    this.parts.hint.string = '等待其他玩家选缺';
    tell(MahjongEventDef.MJE_CLIENT_REQUEST_ACTION, { requestId: MahjongEventDef.MJE_REQ_FIX_MISSING, color });
  }
}
