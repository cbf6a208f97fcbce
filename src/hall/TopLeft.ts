import { Button, comp, node, Widget } from '../engine';
import { resolveAvatarFrameDecoId } from '../framework/components/AvatarFrameCpnt';
import { formatCoins } from '../framework/helpers/amounts';
import { openWindow } from '../framework/helpers/openWindow';
import { formatNickname } from '../framework/helpers/texts';
import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import { BaseView } from '../framework/ui/BaseView';
import { picture, redDot, sprite, text, THUMB } from '../framework/ui/kit';
import { fontSize, palette } from '../framework/ui/palette';
import { alive } from '../framework/ui/view';
import { LOGIN_ANSWERS, PURSE_ANSWERS } from '../network/def/answerGroups';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';
import { EventId, LoadingState, type LoadingStateChange } from '../network/def/EventDef';
import { ShopType } from '../services/def/ShopDef';
import { VipDef, VipLevelUtil } from '../services/def/VipDef';
import { avatar } from '../framework/ui/widgets/avatar';
import { amount } from './hallKit';

const NAME_UNITS = 6;

const isAddress = (url: string | undefined): url is string => /^https?:\/\//.test(url ?? '');

const tree = () =>
  node('TopLeft', { size: [680, 92], anchor: [0, 1], comps: [comp(Widget, { left: 20, top: 12 })] }, [
    picture('ImgName', 'panel_pill.png', { size: [300, 76], x: 150, y: -42 }, [
      node('headbtn', { size: [300, 76], comps: [comp(Button)] }),
      node('HeadNode', { size: [84, 84], x: -109, comps: [comp(Button, { transition: 'scale' })] }, [avatar('head', { scale: 0.73 })]),
      text('TextName', '', { bold: true, align: 'left', x: -61, y: 13, fontSize: 21 }),
      text('TextID', '', { align: 'left', x: -61, y: -16, fontSize: fontSize.body, color: palette.soft }),
      sprite('vipLevel', {}, { x: 103, y: -16, scale: 0.84, leastTouch: THUMB, comps: [comp(Button, { transition: 'scale' })] }, [
        sprite('level_text', {}, { x: 28 }),
        redDot({ x: 42, y: 14 }, 'redflag'),
      ]),
    ]),
    amount('ImgGoldBG', 'icon_coin.png', 'TextGold', 'btnAddGold', 196, 408, -32),
    amount('ImgYuanbaoBG', 'icon_sycee.png', 'TextYuanbao', 'btnAddYuanbao', 164, 606, -32),
  ]);

/** Who is playing and what he owns. */
class TopLeft extends BaseView<typeof tree, void> {
  override addEvent(): void {
    super.addEvent();
    const { HeadNode, headbtn, vipLevel, btnAddGold, btnAddYuanbao } = this.parts;
    for (const part of [HeadNode, headbtn]) this.tap(part, this.openPersonInfo);
    this.tap(vipLevel, () => openWindow('vipConfigView.prefab'));
    this.tap(btnAddGold, () => openWindow('MallView.prefab', { shopType: ShopType.Coin }));
    this.tap(btnAddYuanbao, () => openWindow('MallView.prefab', { shopType: ShopType.Sycee }));

    this.listen(EventId.LOADING_STATE_CHANGE, this.onLoadingStateChange);
    this.listen(PURSE_ANSWERS.map(convertMsg2ViewMsg), this.updateUserInfo);
    this.listen([ApiMsgEnum.EquipDecoAck, ApiMsgEnum.UnequipDecoAck].map(convertMsg2ViewMsg), this._updateHeadFrame);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.VipRewardAck), this.onVipRewardAck);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.VipConfigAck), this.updateUserInfo);
    // what was asked over a lost line has no answer
    this.listen(LOGIN_ANSWERS.map(convertMsg2ViewMsg), this.askForLevels);
  }

  override show(): void {
    this.updateUserInfo();
    this.updateHeadSprite();
    this.askForLevels();
  }

  /** What they take is the server's to say. */
  private askForLevels(): void {
    sdkconst.accountSystem.VipConfigReq();
  }

  updateUserInfo(): void {
    const { userId, coin, sycee, vip } = sdkconst.userinfo;
    this.parts.TextID.string = `ID: ${userId || 0}`;
    this.parts.TextGold.string = formatCoins(coin);
    this.parts.TextYuanbao.string = formatCoins(sycee);
    this.showName();
    this._updateHeadFrame();
    const { icon, text } = VipLevelUtil.GetVipLevelIcon(VipDef.getVipLevel(vip || 0));
    this.parts.vipLevel.setSFAsyncEx(icon);
    this.parts.level_text.setSFAsyncEx(text);
    this.onVipRewardAck();
  }

  updateHeadSprite(): void {
    this.parts.head.updateUI(sdkconst.userinfo.userId);
  }

  _updateHeadFrame(): void {
    this.parts.head.setFrameDecoId(resolveAvatarFrameDecoId(sdkconst.userinfo.equipped));
  }

  onVipRewardAck(): void {
    const { vip, vipMark } = sdkconst.userinfo;
    this.parts.redflag.node.active = VipDef.hasRewardAvailable(VipDef.getVipLevel(vip || 0), vipMark);
  }

  onLoadingStateChange({ state, userInfo }: LoadingStateChange): void {
    if (state !== LoadingState.GET_USER_INFO_SUCCESS) return;
    this.showName(userInfo?.nickName);
    if (isAddress(userInfo?.avatarUrl)) this.parts.head.face.setRemoteSFAsync(userInfo.avatarUrl, '.jpg');
    else this.updateHeadSprite();
  }

  private showName(name?: string): void {
    this.parts.TextName.string = formatNickname(name || sdkconst.userinfo.displayName, NAME_UNITS);
  }

  private openPersonInfo(): void {
    openWindow('PersonInfoView.prefab');
  }
}

export const playerBar = () => alive(TopLeft, tree());
