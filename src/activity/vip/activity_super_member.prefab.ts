import { Sprite } from '../../engine';
import { formatCoins } from '../../framework/helpers/amounts';
import { openWindow } from '../../framework/helpers/openWindow';
import { showToast } from '../../framework/helpers/toast';
import { formatDateStringChinese } from '../../framework/timer/timeTexts';
import { time } from '../../framework/timer/ZorvTime';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { BaseWindow } from '../../framework/ui/BaseView';
import { button, dim, link, picture, pictureButton, setCaption, sheet, sprite, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { tabs } from '../../framework/ui/widgets/tabs';
import { checkBox } from '../../framework/ui/widgets/toggles';
import type { Answers } from '../../network/def/answers';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { EnumItem, itemsText } from '../../services/def/ItemDef';
import { ANSWER_TIMEOUT, OrderGate } from '../../services/RequestGate';

/** ms; nobody looks at his card for longer. */
const LONGEST_WAIT = 3_600_000;

type MemberInfo = Answers['cproto.MemberInfoAck'];

/** `type` of a membership. */
const [MONTHLY, QUARTERLY, YEARLY] = [1, 2, 3] as const;

const CARDS = {
  toggleDy: { type: MONTHLY, name: '月卡', price: 30, bonus: 15_000 },
  toggleBj: { type: QUARTERLY, name: '季卡', price: 78, bonus: 45_000 },
  toggleBn: { type: YEARLY, name: '年卡', price: 298, bonus: 150_000 },
} as const;
type Tab = keyof typeof CARDS;

const nameOf = (type: number) => Object.values(CARDS).find(card => card.type === type)?.name ?? '';

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [940, 540], title: '超级会员' }, [
      tabs('toggleContainer', { toggleDy: '月卡', toggleBj: '季卡', toggleBn: '年卡' }, { y: 138, tabSize: [240, 62] }),
      picture('card', 'super_member_card.png', { x: -250, y: -14 }),
      text('memberStatus', '', { x: -250, y: -144, fontSize: fontSize.lead, color: palette.ink }),
      text('lblexpire', '', { x: -250, y: -180, color: palette.inkSoft }),
      sprite('lide', {}, { x: 190, y: 76 }),
      text('num', '', { x: 190, y: 22, font: 'num_member.fnt', fontSize: 52 }),
      text('daily', '', { x: 190, y: -38, size: [400, 34], shrink: true, fontSize: fontSize.lead, color: palette.ink }),
      pictureButton('btnBuy', 'ui_super_member_btn_30.png', { x: 190, y: -106 }),
      button('btnNewPrice', '', { x: 190, y: -106, size: [250, 82], fontSize: 34, active: false }),
      checkBox('agree', '我已阅读并同意', { x: 30, y: -182 }),
      link('pp', '《会员服务协议》', { x: 302, y: -182 }),
    ]),
  ]);

/** Sells a membership for a month, a quarter or a year, and shows the one that runs. */
class SuperMemberView extends BaseWindow<typeof tree, void> {
  private info: MemberInfo | null = null;
  private readonly orders = new OrderGate(ANSWER_TIMEOUT);

  private get card() {
    return CARDS[this.parts.toggleContainer.chosen as Tab];
  }

  /** What the server says of the chosen card. */
  private get offer() {
    const offer = this.info?.types.find(({ type }) => type === this.card.type);
    if (!offer) console.warn('[SuperMemberView] no offer for', this.card.name);
    return offer;
  }

  override addEvent(): void {
    super.addEvent();
    const { toggleContainer, btnBuy, btnNewPrice, pp } = this.parts;
    this.onPart(toggleContainer, 'choose', this.showOffer);
    for (const each of [btnBuy, btnNewPrice]) this.spend(each, this.onBuy);
    this.tap(pp, () => this.readAgreement(false));
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.MemberInfoAck), this.onInfo);
    // after a lost connection the question or the purchase may have gone with it
    const news = [ApiMsgEnum.BuyMemberAck, ApiMsgEnum.PlayerInfoAck];
    this.listen(news.map(convertMsg2ViewMsg), () => sdkconst.accountSystem.MemberInfoReq());
  }

  override show(): void {
    const { btnBuy, btnNewPrice, memberStatus, lblexpire } = this.parts;
    btnBuy.interactable = btnNewPrice.interactable = false;
    memberStatus.string = lblexpire.string = '';
    this.info = null;
    sdkconst.accountSystem.MemberInfoReq();
  }

  private onInfo(info: MemberInfo): void {
    this.info = info;
    const { memberStatus, lblexpire } = this.parts;
    memberStatus.string = info.type ? `当前会员：${nameOf(info.type)}` : '未开通会员';
    lblexpire.string = info.type && info.expire_time > 0 ? `到期时间：${formatDateStringChinese(info.expire_time)}` : '';
    this.showOffer();
    // the card may last for the rest of its last second
    const left = (info.expire_time + 1) * 1000 - time.getCurrentServerTime();
    if (info.type && left > 0 && left < LONGEST_WAIT) sdkconst.timer.once(left, this, () => sdkconst.accountSystem.MemberInfoReq());
  }

  private showOffer(): void {
    if (!this.info) return;
    const { offer, card } = this;
    if (!offer) return;
    const { lide, num, daily, btnBuy, btnNewPrice } = this.parts;
    const isMember = this.info.type !== 0;
    lide.setSFAsyncEx(`ui_super_member_text_coin_${card.bonus}.png`);
    num.string = `${formatCoins(offer.purchase_bonus[EnumItem.COIN] ?? 0)}jb`;
    const gift = itemsText(offer.daily_reward);
    daily.string = gift && `每天再领${gift}`;
    btnBuy.getComponent(Sprite)!.file = isMember ? 'super_vip_btn_ykt.png' : `ui_super_member_btn_${card.price}.png`;
    btnBuy.interactable = btnNewPrice.interactable = !isMember;
    // the usual button has its price in the picture
    const isPriceNew = !isMember && offer.price > 0 && offer.price !== card.price;
    btnBuy.node.active = !isPriceNew;
    btnNewPrice.node.active = isPriceNew;
    setCaption(btnNewPrice, `${offer.price}元开通`);
  }

  private onBuy(): void {
    if (!this.parts.agree.isChecked) return this.readAgreement(true);
    const { offer } = this;
    if (offer && !this.orders.pass()) return showToast('订单处理中，请稍候');
    if (offer) sdkconst.accountSystem.BuyMemberReq(offer.type);
  }

  private readAgreement(isBuying: boolean): void {
    const agree = () => {
      this.parts.agree.isChecked = true;
      this.onBuy();
    };
    const data = { showAgreeBtn: isBuying, onAgreeCallback: isBuying ? agree : null };
    openWindow('activity_super_member_privacy.prefab', data, { notUseLoading: true });
  }
}

export default view('activity_super_member', SuperMemberView, tree);
