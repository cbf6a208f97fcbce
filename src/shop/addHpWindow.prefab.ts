import { isBankruptGiftOnSale } from '../activity/bankrupt/pending';
import { formatCoins } from '../framework/helpers/amounts';
import { openWindow } from '../framework/helpers/openWindow';
import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import { BaseWindow } from '../framework/ui/BaseView';
import { UILayerType } from '../framework/ui/UIEnum';
import { button, dim, picture, setCaption, sheet, sprite, text } from '../framework/ui/kit';
import { fontSize, palette } from '../framework/ui/palette';
import { screen, view } from '../framework/ui/view';
import { LOGIN_ANSWERS } from '../network/def/answerGroups';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';
import { ShopType } from '../services/def/ShopDef';
import { buyCoins, CoinCatalogue, goodsPicture, goodsPrice, type ShopGoods, sizeOf } from './goods';

export interface AddHpData {
  /** Coins that the room asks for. */
  needed: number;
}

const amount = <const N extends string>(name: N, caption: string, x: number, color: string) =>
  picture('amount', 'row_ivory.png', { size: [290, 84], x, y: 96 }, [
    text('caption', caption, { y: 20, color: palette.inkSoft }),
    text(name, '', { y: -14, size: [270, 38], shrink: true, bold: true, fontSize: fontSize.lead, color }),
  ]);

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [700, 470], title: '补充金币' }, [
      amount('needed', '这一桌需要', -156, palette.redDeep),
      amount('coins', '现有金币', 156, palette.goldInk),
      picture('pack', 'row_ivory_on.png', { size: [602, 140], y: -36 }, [
        sprite('icon', { file: 'icon_coin.png' }, { x: -216 }),
        text('name', '', {
          align: 'left',
          x: -134,
          y: 18,
          size: [230, 40],
          shrink: true,
          bold: true,
          fontSize: fontSize.lead,
          color: palette.ink,
        }),
        text('pitch', '', { align: 'left', x: -134, y: -22, size: [230, 30], shrink: true, color: palette.inkSoft }),
        button('buyBtn', '', { kind: 'red', size: [172, 74], x: 194 }),
      ]),
      button('goBtn', '更多金币', { kind: 'quiet', size: [220, 66], fontSize: fontSize.lead, y: -166 }),
    ]),
  ]);

/** Tells a player without enough coins what is missing, and offers the pack that makes up for it. */
class AddHpWindow extends BaseWindow<typeof tree, AddHpData | undefined> {
  private readonly catalogue = new CoinCatalogue();
  private pack: ShopGoods | undefined;

  /** The result of a hand that ends meanwhile opens below it. */
  override get layerIndex(): number {
    return UILayerType.eUILT_Layer_3;
  }

  private get needed(): number {
    return this._data?.needed ?? 0;
  }

  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.buyBtn, this.buy);
    this.tap(this.parts.goBtn, () => this.goToShop(ShopType.Coin));
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.ShopAck), answer => void (this.catalogue.take(answer) && this.offer()));
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.ItemsAck), this.onCoins);
    // what was asked over a lost line has no answer
    this.listen(LOGIN_ANSWERS.map(convertMsg2ViewMsg), () => this.catalogue.ask());
  }

  override show(): void {
    const { needed, coins } = this.parts;
    needed.string = this.needed > 0 ? formatCoins(this.needed) : '—';
    coins.string = formatCoins(sdkconst.userinfo.coin);
    this.offer();
    this.catalogue.ask();
  }

  /** The smallest pack that is enough, else the largest; none until the shop has answered. After a bankruptcy the packs for that come first. */
  private offer(): void {
    const { pack, icon, name, pitch, buyBtn } = this.parts;
    if (isBankruptGiftOnSale()) {
      pack.node.active = true;
      icon.setSFAsyncEx('store_item_coin_4.png');
      name.string = '破产礼包';
      pitch.string = '限时特惠';
      return setCaption(buyBtn, '去看看');
    }
    const gap = this.needed - sdkconst.userinfo.coin;
    this.pack = this.catalogue.packFor(gap);
    pack.node.active = !!this.pack;
    if (!this.pack) return;
    const size = sizeOf(this.pack);
    const rest = gap - size;
    pitch.string = size === 0 ? '' : rest > 0 ? `买后还差${formatCoins(rest)}金币` : '补充后接着打';
    icon.setSFAsyncEx(goodsPicture(this.pack, ShopType.Coin));
    name.string = this.pack.Name;
    setCaption(buyBtn, `${goodsPrice(this.pack, ShopType.Coin)}元宝`);
  }

  private buy(): void {
    if (isBankruptGiftOnSale()) {
      this.hide();
      return openWindow('activity_bankrupt_gift.prefab', { fromBankruptFlow: true, bankruptPopupScene: 'game', needed: this.needed });
    }
    if (this.pack) buyCoins(this.pack, this.catalogue.sycee, () => this.goToShop(ShopType.Sycee));
  }

  /** Who has enough is done here. */
  private onCoins(): void {
    if (this.needed > 0 && sdkconst.userinfo.coin >= this.needed) return this.hide();
    this.parts.coins.string = formatCoins(sdkconst.userinfo.coin);
    this.offer();
  }

  private goToShop(shopType: ShopType): void {
    this.hide();
    openWindow('MallView.prefab', { shopType });
  }
}

export default view('addHpWindow', AddHpWindow, tree);
