import { Component, Sprite, type Vec2 } from '../../engine';
import { DecoCategory, getAvatarFrameOffset, getAvatarFrameRes } from '../../services/def/DecoDef';
import { mapHeadId } from '../helpers/avatars';
import { sdkconst } from '../sdkconst';
import { isOwnUser, isUser, normalizeUid } from '../utils/users';

type Point = Pick<Vec2, 'x' | 'y'>;
type Equipped = Record<string, number> | null | undefined;

const DEFAULT_FRAME = 1;

/** Shows a frame picture at its own offset from a place. */
export function applyAvatarFrameSprite(sprite: Sprite | null | undefined, name: string, offset: Point, base: Point): void {
  if (!sprite || !name) return;
  const place = () => {
    if (sprite.isValid) sprite.node.setPosition(base.x + offset.x, base.y + offset.y);
  };
  place();
  sprite.setSFAsyncEx(name, place);
}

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
    if (isOwn && /^https?:\/\//.test(own.avatarUrl)) face.setRemoteSFAsync(own.avatarUrl.replace(/^http:/, 'https:'), '.jpg');
    else face.setSFAsyncEx(`head_${mapHeadId(isOwn && own.figureId > 0 ? own.figureId : this.userId)}.png`);
  }

  private showFrame(): void {
    const sprite = this.node.getChildByName('frame')!.getComponent(Sprite)!;
    this.frameBase ??= { x: sprite.node.x, y: sprite.node.y };
    applyAvatarFrameSprite(sprite, getAvatarFrameRes(this.frameDecoId), getAvatarFrameOffset(this.frameDecoId), this.frameBase);
    sprite.node.active = true;
  }
}
