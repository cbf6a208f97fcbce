import { formatCoins } from '../../framework/helpers/amounts';
import { showToast } from '../../framework/helpers/toast';
import { sdkconst } from '../../framework/sdkconst';
import { time } from '../../framework/timer/ZorvTime';
import { dim, picture, sheet, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { UILayerType } from '../../framework/ui/UIEnum';
import { screen, view } from '../../framework/ui/view';
import { countdown } from '../../framework/ui/widgets/countdown';
import { EnumItem } from '../../services/def/ItemDef';
import {
  canDisplayBankruptGiftPanel,
  hasUnpurchasedBankruptPackage,
  isBankruptPackagePurchased,
  normalizeBankruptPanelAck,
} from '../ActivityApiTypes';
import type { BankruptGiftOpenData } from '../bankrupt/BankruptGiftPopupController';
import { markBankruptGiftShown } from '../bankrupt/pending';
import { ActivityId, BANKRUPT_GIFT_DURATION } from '../def/ActivityDef';
import type { BankruptPanelAck } from '../def/panels';
import type { PopupOpenData } from '../ActivityWindow';
import { PackWindow } from './PackWindow';
import { contentsOf, packCard } from './packCard';

const PRICES = [6, 30, 128];
const HEAPS = [2, 4, 6];
const VALID_SECONDS = BANKRUPT_GIFT_DURATION / 1000;

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [940, 540], title: '破产礼包' }, [
      picture('aid', 'bankrupt_aid.png', { x: -380, y: 150, scale: 0.55 }),
      text('cheer', '', { x: -310, y: 150, align: 'left', fontSize: fontSize.lead, color: palette.ink }),
      picture('clock', 'toast_bg.png', { size: [200, 46], x: 310, y: 150 }, [
        countdown('left', { size: [180, 34], shrink: true, bold: true, color: palette.gold }),
      ]),
      packCard('pack1', -285, -60),
      packCard('pack2', 0, -60),
      packCard('pack3', 285, -60),
    ]),
  ]);

/** Packs for a player who has just lost his coins, on sale for a limited time. */
class BankruptGiftView extends PackWindow<typeof tree, BankruptPanelAck, PopupOpenData | BankruptGiftOpenData | void> {
  protected readonly activityId = ActivityId.BANKRUPT_GIFT;

  /** Over a result at the table. */
  override get layerIndex(): number {
    return this.flow ? UILayerType.eUILT_Layer_3 : super.layerIndex;
  }

  private get flow(): BankruptGiftOpenData | null {
    return this._data && 'fromBankruptFlow' in this._data ? this._data : null;
  }

  /** Coins that the player needs to go on at his table; 0 in the hall. */
  private get needed(): number {
    return this.flow?.needed ?? 0;
  }

  private get cards() {
    return [this.parts.pack1, this.parts.pack2, this.parts.pack3];
  }

  override addEvent(): void {
    super.addEvent();
    this.cards.forEach((card, place) => this.onPart(card, 'buy', () => this.choose(place)));
    this.onPart(this.parts.left, 'ended', () => this.offer(this.panel, false));
  }

  protected override readPanel(payload: object): BankruptPanelAck | null {
    return normalizeBankruptPanelAck(payload);
  }

  protected override showPanel(panel: BankruptPanelAck | null): void {
    // it needn't come by itself any more to who has found it himself
    markBankruptGiftShown();
    const { left, cheer } = this.parts;
    const seconds = panel ? secondsLeft(panel) : 0;
    const { needed } = this;
    cheer.string = needed ? `这一桌需要${formatCoins(needed)}金币` : '牌运有起落，补足金币，东山再起！';
    if (!canDisplayBankruptGiftPanel(panel)) left.say(this.flow && !panel ? '' : '活动未触发');
    else if (!hasUnpurchasedBankruptPackage(panel)) left.say('已售罄');
    else if (seconds === 0) left.say('已过期');
    else if (seconds === null) left.say('');
    else left.until(time.getCurrentServerTime() + seconds * 1000);
    this.offer(panel, canDisplayBankruptGiftPanel(panel) && seconds !== 0);
  }

  private offer(panel: BankruptPanelAck | null, isOpen: boolean): void {
    this.cards.forEach((card, place) => {
      const pack = panel?.packages[place];
      const isBought = !!pack && isBankruptPackagePurchased(pack);
      const canBuy = isOpen && !!pack && !isBought;
      const items = contentsOf(pack);
      const lacking = canBuy ? this.needed - sdkconst.userinfo.coin - (items?.[EnumItem.COIN] ?? 0) : 0;
      card.offer({ items, lacking, price: PRICES[place]!, heap: HEAPS[place]!, isBought, canBuy });
    });
  }

  private choose(place: number): void {
    const { panel } = this;
    const pack = panel?.packages[place];
    if (!canDisplayBankruptGiftPanel(panel) || !pack || !Number.isInteger(pack.id) || pack.id <= 0) showToast('活动未触发');
    else if (isBankruptPackagePurchased(pack)) showToast('该礼包已购买');
    else this.buy(pack.id);
  }
}

/** Null for an offer without an end. */
function secondsLeft({ remaining_seconds, trigger_time, last_trigger_time }: BankruptPanelAck): number | null {
  // some servers tell milliseconds
  if (remaining_seconds! > 0) return Math.floor(remaining_seconds! > VALID_SECONDS * 2 ? remaining_seconds! / 1000 : remaining_seconds!);
  const start = trigger_time || last_trigger_time;
  if (start) return Math.max(0, Math.floor(start + VALID_SECONDS - time.getCurrentServerTime() / 1000));
  return remaining_seconds === undefined ? null : 0;
}

export default view('activity_bankrupt_gift', BankruptGiftView, tree);
