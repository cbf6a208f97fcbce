import { Component, Sprite, type Vec2 } from '../../engine';
import { DecoCategory, getAvatarFrameOffset, getAvatarFrameRes } from '../../services/def/DecoDef';
import { setLocalHead } from '../helpers/avatars';
import { sdkconst } from '../sdkconst';
import { isOwnUser, isUser, normalizeUid } from '../utils/users';

type Point = Pick<Vec2, 'x' | 'y'>;
type Equipped = Record<string, number> | null | undefined;

const DEFAULT_FRAME = 1;

/** The frame that a player wears: his own, else the fallback's, else the default one. */
export const resolveAvatarFrameDecoId = (equipped: Equipped, fallback?: Equipped): number =>
  equipped?.[DecoCategory.AVATAR_FRAME] || fallback?.[DecoCategory.AVATAR_FRAME] || DEFAULT_FRAME;

/** A player's head picture with the frame around it. */
export class AvatarFrameCpnt extends Component {
  private userId = '';
  private frameDecoId = 0;
  /** Where the frame stood before any offset. */
  private frameBase: Point | null = null;

  override onEnable(): void {
    if (this.userId) this.showHead();
    if (this.frameDecoId) this.showFrame();
  }

  updateUI(userId: number | string | null | undefined): void {
    this.userId = isUser(userId) ? normalizeUid(userId) : '';
    this.showHead();
  }

  setFrameDecoId(decoId: number | null | undefined): void {
    this.frameDecoId = decoId || DEFAULT_FRAME;
    this.showFrame();
  }

  /** The picture of the head. */
  get face(): Sprite {
    return this.node.getChildByPath('mask/img')!.getComponent(Sprite)!;
  }

  private showHead(): void {
    const { face } = this;
    const own = sdkconst.userinfo;
    const isOwn = isOwnUser(this.userId);
    const showBuiltIn = () => setLocalHead(isOwn && own.figureId > 0 ? own.figureId : this.userId, face);
    if (isOwn && /^https?:\/\//.test(own.avatarUrl)) face.setRemoteSFAsync(own.avatarUrl.replace(/^http:/, 'https:'), '.jpg', showBuiltIn);
    else showBuiltIn();
  }

  /** Every frame picture has its own offset. */
  private showFrame(): void {
    const frame = this.node.getChildByName('frame')!;
    this.frameBase ??= { x: frame.x, y: frame.y };
    const { x, y } = getAvatarFrameOffset(this.frameDecoId);
    frame.setPosition(this.frameBase.x + x, this.frameBase.y + y);
    frame.getComponent(Sprite)!.setSFAsyncEx(getAvatarFrameRes(this.frameDecoId));
    frame.active = true;
  }
}
