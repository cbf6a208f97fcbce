import { Button, comp, node, type Node } from '../../engine';
import { resolveAvatarFrameDecoId } from '../../framework/components/AvatarFrameCpnt';
import { formatCoins } from '../../framework/helpers/amounts';
import { copyText } from '../../framework/helpers/copyText';
import { openWindow } from '../../framework/helpers/openWindow';
import { isWx, screenPlaceOf } from '../../framework/helpers/platform';
import { showToast } from '../../framework/helpers/toast';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { BaseView } from '../../framework/ui/BaseView';
import { button, picture, pictureButton, setCaption, sprite, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive } from '../../framework/ui/view';
import { row } from '../../framework/ui/widgets/line';
import { PURSE_ANSWERS } from '../../network/def/answerGroups';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { EventId, LoadingState, type LoadingStateChange } from '../../network/def/EventDef';
import { GetHonorLevel, GetHonorVisualByExp } from '../../services/def/HonorLevelUtil';
import { VipDef, VipLevelUtil } from '../../services/def/VipDef';
import { avatar } from '../../framework/ui/widgets/avatar';
import { PAGE } from '../../framework/ui/pageScreen';

const amount = <const N extends string>(name: N, icon: string, y: number) =>
  picture('amount', 'row_ivory.png', { size: [250, 58], x: 340, y }, [
    picture('icon', icon, { x: -98, scale: 0.5 }),
    text(name, '', { align: 'left', x: -66, bold: true, fontSize: fontSize.lead, color: palette.goldInk, size: [180, 36], shrink: true }),
  ]);

const SYNC = '同步微信资料';
const SYNC_TEXTS: Partial<Record<LoadingState, { caption: string; toast?: string }>> = {
  [LoadingState.CLICK_GET_USER_INFO_TIPS]: { caption: '再点一次授权' },
  [LoadingState.GET_USER_INFO_SUCCESS]: { caption: SYNC, toast: '微信资料已同步' },
  [LoadingState.GET_USER_INFO_FAIL]: { caption: SYNC, toast: '未获得授权，资料没有更新' },
  [LoadingState.REQUIRE_PRIVACY_AUTHORIZE_FAIL]: { caption: SYNC, toast: '同意隐私协议后才能同步' },
};

const CARD: [number, number] = [324, 286];
const card = <const N extends string, const V extends string, C extends readonly Node[] | []>(
  name: N,
  caption: string,
  value: V,
  x: number,
  badge: C,
) =>
  picture(name, 'sheet_ivory.png', { size: CARD, x, y: -148, comps: [comp(Button, { transition: 'scale' })] }, [
    text('caption', caption, { y: 108, family: 'title', fontSize: fontSize.lead, color: palette.jadeDeep }),
    ...badge,
    text(value, '', { y: -86, bold: true, fontSize: fontSize.lead, color: palette.goldInk, size: [280, 36], shrink: true }),
  ]);

const tree = () =>
  node('mine', { size: PAGE }, [
    picture('card', 'sheet_ivory.png', { size: [1000, 290], y: 152 }, [
      avatar('head', { x: -388, y: 6, scale: 1.5 }),
      row('nameLine', { anchor: [0, 0.5], x: -270, y: 66, gap: 14 }, [
        text('nickname', '', { bold: true, fontSize: 30, color: palette.ink }),
        pictureButton('btnModifyNickname', 'btn_round_jade.png', { scale: 0.75 }, [picture('icon', 'sign_edit.png', { y: 3 })]),
      ]),
      row('idLine', { anchor: [0, 0.5], x: -270, y: 6, gap: 14 }, [
        text('uid', '', { fontSize: fontSize.lead, color: palette.inkSoft }),
        pictureButton('BtnUIDCopy', 'btn_round_quiet.png', { scale: 0.75 }, [picture('icon', 'sign_copy.png', { y: 3 })]),
      ]),
      button('wechatsync', SYNC, { kind: 'jade', size: [220, 60], fontSize: 22, x: -160, y: -64 }),
      amount('coin', '1000.png', 78),
      amount('sycee', '1001.png', 10),
      button('lzexchange', '龙珠兑换', { kind: 'gold', size: [250, 66], fontSize: 26, x: 340, y: -64 }),
    ]),
    card('vipCard', 'VIP等级', 'vipLevel', -338, [sprite('vipBadge', {}, { y: 14, scale: 1.5 }, [sprite('vipNumber', {}, { x: 28 })])]),
    card('honourCard', '账号等级', 'honour', 0, [sprite('honourBadge', {}, { y: 12 })]),
    card('expCard', '总经验值', 'exp', 338, [picture('expBadge', '1005.png', { y: 12, scale: 1.3 })]),
  ]);

/** Who the player is. */
class NodeMine extends BaseView<typeof tree, void> {
  override addEvent(): void {
    super.addEvent();
    const { btnModifyNickname, BtnUIDCopy, wechatsync, lzexchange, vipCard, honourCard, expCard } = this.parts;
    this.tap(btnModifyNickname, () => openWindow('modifyNicknameView.prefab'));
    this.tap(BtnUIDCopy, () => copyText(sdkconst.userinfo.userId));
    this.tap(wechatsync, () => sdkconst.sdkMgr.channel.getLogin()?.syncUserInfo(screenPlaceOf(wechatsync.node)));
    this.listen(EventId.LOADING_STATE_CHANGE, this.onSyncState);
    this.tap(lzexchange, () => openWindow('dragonballexchange.prefab'));
    this.tap(vipCard, () => openWindow('vipDescDetailView.prefab'));
    for (const part of [honourCard, expCard]) this.tap(part, () => openWindow('honourDetailView.prefab'));
    this.listen([...PURSE_ANSWERS, ApiMsgEnum.EquipDecoAck, ApiMsgEnum.UnequipDecoAck].map(convertMsg2ViewMsg), () => this.show());
  }

  override onDisable(): void {
    super.onDisable();
    setCaption(this.parts.wechatsync, SYNC);
    sdkconst.sdkMgr.channel.getLogin()?.destroyUserInfoButton();
  }

  override show(): void {
    const { parts } = this;
    const { userId, displayName, coin, sycee, vip, exp, equipped } = sdkconst.userinfo;
    const { head } = parts;
    head.updateUI(userId);
    head.setFrameDecoId(resolveAvatarFrameDecoId(equipped));
    parts.nickname.string = displayName;
    parts.uid.string = `UID:${userId}`;
    parts.wechatsync.node.active = isWx();
    parts.coin.string = formatCoins(coin);
    parts.sycee.string = formatCoins(sycee);
    const level = VipDef.getVipLevel(vip);
    const badge = VipLevelUtil.GetVipLevelIcon(level);
    parts.vipBadge.setSFAsyncEx(badge.icon);
    parts.vipNumber.setSFAsyncEx(badge.text);
    parts.vipLevel.string = `VIP${level}`;
    parts.honourBadge.setSFAsyncEx(GetHonorVisualByExp(exp)!.badge);
    parts.honour.string = GetHonorLevel(exp);
    parts.exp.string = String(exp);
  }

  private onSyncState({ state }: LoadingStateChange): void {
    const told = SYNC_TEXTS[state];
    if (!told) return;
    setCaption(this.parts.wechatsync, told.caption);
    if (told.toast) showToast(told.toast);
  }
}

export const minePage = () => alive(NodeMine, tree());
