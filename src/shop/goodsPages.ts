import { node } from '../engine';
import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import { BaseView } from '../framework/ui/BaseView';
import { picture, pictureButton, sprite, text } from '../framework/ui/kit';
import { fontSize, palette } from '../framework/ui/palette';
import { alive } from '../framework/ui/view';
import { row } from '../framework/ui/widgets/line';
import { list } from '../framework/ui/widgets/list';
import { emptyNote, PAGE } from '../framework/ui/pageScreen';
import { LOGIN_ANSWERS } from '../network/def/answerGroups';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';
import { ShopType } from '../services/def/ShopDef';
import { buyCoins, buySycee, CoinCatalogue, goodsPicture, goodsPrice, parseShopInfo, type ShopGoods } from './goods';

const CELL: [number, number] = [318, 284];

interface Offer {
  type: ShopType;
  goods: ShopGoods;
  buy: () => void;
}

const cell = () =>
  node('GoodsItem', { size: CELL }, [
    pictureButton('BtnGoods', 'sheet_ivory.png', { size: CELL }, [
      picture('glow', 'glow_soft.png', { size: [270, 210], y: 30, color: palette.gold, opacity: 130 }),
      sprite('imgGoods', {}, { y: 32, scale: 1.35 }),
      text('textInfo', '', { y: 112, bold: true, fontSize: fontSize.lead, color: palette.goldInk, size: [270, 36], shrink: true }),
      picture('price', 'btn_jade.png', { size: [226, 66], y: -88 }, [
        row('cost', { y: 4, gap: 6 }, [
          picture('imgCost', 'icon_sycee.png', { scale: 0.84 }),
          text('textCost', '', { family: 'title', fontSize: 30, outline: { color: '#0b6a4e', width: 3 } }),
        ]),
      ]),
    ]),
  ]);

/** One thing on sale. */
class GoodsItem extends BaseView<typeof cell, Offer> {
  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.BtnGoods, () => this._data.buy());
  }

  override show({ type, goods }: Offer): void {
    const { imgGoods, textInfo, imgCost, textCost } = this.parts;
    imgGoods.setSFAsyncEx(goodsPicture(goods, type));
    textInfo.string = goods.Name;
    imgCost.node.active = type === ShopType.Coin;
    textCost.string = goodsPrice(goods, type);
  }
}

const page = <const N extends string>(name: N) =>
  node(name, { size: PAGE }, [
    list('goods', { size: PAGE, row: () => alive(GoodsItem, cell()), gap: 12, lanes: 3 }),
    emptyNote('empty', '正在上架，请稍候'),
  ]);

/** What the server has on sale; asked for each time the page comes into sight. */
abstract class GoodsPage extends BaseView<() => ReturnType<typeof page>, void> {
  override addEvent(): void {
    super.addEvent();
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.ShopAck), this.ShopAck);
    // what was asked over a lost line has no answer
    this.listen(LOGIN_ANSWERS.map(convertMsg2ViewMsg), () => this.show());
  }

  override show(): void {
    sdkconst.accountSystem.ShopReq(ShopType.Sycee);
  }

  protected abstract ShopAck(answer: { shopType: ShopType; shopInfo: string }): void;

  protected fill(offers: Offer[]): void {
    this.parts.empty.active = offers.length === 0;
    this.parts.goods.setRecords(offers);
  }
}

/** Coins for sycee. Emits 'lacks-sycee' when the player has to buy some first. */
class NodeCoin extends GoodsPage {
  private readonly catalogue = new CoinCatalogue();

  protected override ShopAck(answer: { shopType: ShopType; shopInfo: string }): void {
    const { catalogue } = this;
    if (!catalogue.take(answer)) return;
    const showSycee = () => void this.node.emit('lacks-sycee');
    this.fill(catalogue.coins.map(goods => ({ type: ShopType.Coin, goods, buy: () => buyCoins(goods, catalogue.sycee, showSycee) })));
  }
}

/** Sycee for money. */
class NodeSycee extends GoodsPage {
  protected override ShopAck({ shopType, shopInfo }: { shopType: ShopType; shopInfo: string }): void {
    if (shopType !== ShopType.Sycee) return;
    const goods = parseShopInfo(shopInfo);
    // the page stays as it is when the catalogue can't be read
    if (!goods) console.warn("the shop's catalogue can't be read");
    else this.fill(goods.map(entry => ({ type: ShopType.Sycee, goods: entry, buy: () => buySycee(entry) })));
  }
}

export const coinPage = () => alive(NodeCoin, page('coin'));
export const syceePage = () => alive(NodeSycee, page('sycee'));
