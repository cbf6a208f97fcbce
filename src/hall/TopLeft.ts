import { Label, Sprite, type Node, type Vec2 } from '../engine';
import { applyAvatarFrameSprite, resolveAvatarFrameDecoId } from '../framework/components/AvatarFrameCpnt';
import { openShop, openWindow } from '../framework/helpers/openWindow';
import { ZorvUtil } from '../framework/helpers/ZorvUtil';
import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import { BaseWindow } from '../framework/ui/BaseView';
import { bindPath, useBind } from '../framework/ui/CustomDecorators';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';
import { EventId, LoadingState, type LoadingStateChange } from '../network/def/EventDef';
import { getAvatarFrameOffset, getAvatarFrameRes } from '../services/def/DecoDef';
import { ShopType } from '../services/def/ShopDef';
import { VipDef, VipLevelUtil } from '../services/def/VipDef';

/** What a platform tells of a player who lets the game see his profile. */
interface ProfileChange extends LoadingStateChange {
  userInfo?: { nickName?: string; avatarUrl?: string };
}

const NAME_UNITS = 6;
const PERSON_PAGES = ['NodeMine', 'NodeBag', 'NodeSetting', 'NodeGM', 'NodeGMConcat'];

const isAddress = (url: string | undefined): url is string => /^https?:\/\//.test(url ?? '');

/** Who is playing and what he owns. */
@useBind
export class TopLeft extends BaseWindow {
  @bindPath('ImgName/HeadNode') private readonly head: Node | undefined;
  @bindPath('ImgName/headbtn') private readonly headArea: Node | undefined;
  @bindPath(Sprite, 'ImgName/HeadNode/MaskHead/ImgHead') private readonly headPicture: Sprite | undefined;
  @bindPath(Sprite, 'ImgName/HeadNode/ImgFrame') private readonly frame: Sprite | undefined;
  @bindPath(Label, 'ImgName/TextName') private readonly nameLabel!: Label;
  @bindPath(Label, 'ImgName/TextID') private readonly idLabel!: Label;
  @bindPath('ImgName/vipLevel') private readonly vip!: Node;
  @bindPath(Sprite, 'ImgName/vipLevel') private readonly vipBadge!: Sprite;
  @bindPath(Sprite, 'ImgName/vipLevel/level_text') private readonly vipFigure!: Sprite;
  @bindPath('ImgName/vipLevel/redflag') private readonly vipDot!: Node;
  @bindPath(Label, 'ImgGoldBG/TextGold') private readonly coinLabel!: Label;
  @bindPath('ImgGoldBG/btnAddGold') private readonly addCoins: Node | undefined;
  @bindPath(Label, 'ImgYuanbaoBG/TextYuanbao') private readonly sycee!: Label;
  @bindPath('ImgYuanbaoBG/btnAddYuanbao') private readonly addSycee: Node | undefined;
  /** Where the frame stood before any offset. */
  private _headFrameBasePos: Pick<Vec2, 'x' | 'y'> | null = null;

  override onEnable(): void {
    super.onEnable();
    this.updateUserInfo();
    this.updateHeadSprite();
  }

  override addEvent(): void {
    super.addEvent();
    this.head?.on('click', this.openPersonInfo, this);
    this.headArea?.on('click', this.openPersonInfo, this);
    this.vip.on('click', () => openWindow('vipConfigView.prefab'), this);
    this.addCoins?.on('click', () => openShop({ shopType: ShopType.Coin }), this);
    this.addSycee?.on('click', () => openShop({ shopType: ShopType.Sycee }), this);

    const { msgCenter } = sdkconst;
    msgCenter.on(EventId.LOADING_STATE_CHANGE, this, this.onLoadingStateChange);
    for (const name of [ApiMsgEnum.PlayerInfoAck, ApiMsgEnum.ItemsAck, ApiMsgEnum.BackpackAck])
      msgCenter.on(convertMsg2ViewMsg(name), this, this.updateUserInfo);
    for (const name of [ApiMsgEnum.EquipDecoAck, ApiMsgEnum.UnequipDecoAck])
      msgCenter.on(convertMsg2ViewMsg(name), this, this._updateHeadFrame);
    msgCenter.on(convertMsg2ViewMsg(ApiMsgEnum.VipRewardAck), this, this.onVipRewardAck);
  }

  override removeEvent(): void {
    super.removeEvent();
    for (const node of [this.head, this.headArea, this.vip, this.addCoins, this.addSycee]) node?.targetOff(this);
  }

  updateUserInfo(): void {
    const { userId, coin, sycee, vip } = sdkconst.userinfo;
    this.idLabel.string = `ID: ${userId || 0}`;
    this.coinLabel.string = String(coin);
    this.sycee.string = String(sycee);
    this.showName();
    this._updateHeadFrame();
    const { icon, text } = VipLevelUtil.GetVipLevelIcon(VipDef.getVipLevel(vip || 0));
    this.vipBadge.setSFAsyncEx(icon);
    this.vipFigure.setSFAsyncEx(text);
    this.onVipRewardAck();
  }

  updateHeadSprite(): void {
    const { avatarUrl, userId, figureId } = sdkconst.userinfo;
    if (isAddress(avatarUrl)) this.headPicture?.setRemoteSFAsync(avatarUrl, '.jpg');
    else ZorvUtil.setPlayerFigure(userId, figureId, null, this.headPicture);
  }

  _updateHeadFrame(): void {
    if (!this.frame) return;
    const { node } = this.frame;
    this._headFrameBasePos ??= { x: node.x, y: node.y };
    const id = resolveAvatarFrameDecoId(sdkconst.userinfo.equipped);
    applyAvatarFrameSprite(this.frame, getAvatarFrameRes(id), getAvatarFrameOffset(id), this._headFrameBasePos);
    node.active = true;
  }

  onVipRewardAck(): void {
    const { vip, vipMark } = sdkconst.userinfo;
    this.vipDot.active = VipDef.hasRewardAvailable(VipDef.getVipLevel(vip || 0), vipMark);
  }

  onLoadingStateChange({ state, userInfo }: ProfileChange): void {
    if (state !== LoadingState.GET_USER_INFO_SUCCESS) return;
    this.showName(userInfo?.nickName);
    if (isAddress(userInfo?.avatarUrl)) this.headPicture?.setRemoteSFAsync(userInfo.avatarUrl, '.jpg');
    else this.updateHeadSprite();
  }

  private showName(name?: string): void {
    this.nameLabel.string = ZorvUtil.formatNickname(name || sdkconst.userinfo.nickName, NAME_UNITS);
  }

  private openPersonInfo(): void {
    openWindow('PersonInfoView.prefab', { depsList: PERSON_PAGES.map(page => page + '.prefab') });
  }
}
