import { Component, Node, Sprite, type Skeleton, type SpriteAtlas, type SpriteFrame } from '../../engine';
import { host } from '../../host';

/** Pictures lower than this are drawn at half size. */
const SMALL = 100;

const OVERLAY = '__slotTextOverlay';
const OVERLAY_ORDER = 1000;

/** Keeps its node where a slot of a skeleton is. */
class SlotFollower extends Component {
  skeleton!: Skeleton;
  slotName = '';
  factor = 1;

  override lateUpdate(): void {
    const place = this.skeleton.isValid ? this.skeleton.slotPlace(this.slotName) : null;
    if (!place) this.node.opacity = 0;
    else Object.assign(this.node, place, { scaleX: place.scaleX * this.factor, scaleY: place.scaleY * this.factor });
  }
}

/** Puts pictures into the slots of a playing skeleton, in this instance only. */
export const SpineAttachmentUtil = {
  /** Shows a frame of an atlas in a slot. `doubleSmall` doubles frames drawn at half size. */
  setRegion(skeleton: Skeleton, atlas: SpriteAtlas | null, frameName: string, slotName: string, doubleSmall = false): void {
    if (!atlas) return console.warn('SpineAttachmentUtil setRegion atlas is null');
    const frame = atlas.getSpriteFrame(frameName);
    if (!frame) return console.warn('SpineAttachmentUtil setRegion sf is null, sf is :', frameName);
    SpineAttachmentUtil.setRegionBySpriteFrame(skeleton, frame, slotName, doubleSmall);
  },

  setRegionBySpriteFrame(skeleton: Skeleton, frame: SpriteFrame | null, slotName: string, doubleSmall = false): void {
    if (!frame) return console.warn('SpineAttachmentUtil setRegionBySpriteFrame sf is null, slot is :', slotName);
    const factor = doubleSmall && frame.height < SMALL ? 2 : 1;
    const shown = skeleton.setSlotPicture(slotName, frame, { width: frame.width * factor, height: frame.height * factor });
    if (!shown) console.warn('SpineAttachmentUtil setRegionBySpriteFrame slot is null, slot is :', slotName);
  },

  /** Native apps lay a picture over its slot instead of putting it in. */
  shouldOverlaySlotText: (): boolean => host.native !== null,

  /** Lays a frame over a slot; it follows the slot in every frame. */
  attachSlotTextOverlay(node: Node | null, skeleton: Skeleton | null, slotName: string, frame: SpriteFrame | null): void {
    if (!node || !skeleton || !frame) return;
    let overlay = node.getChildByName(OVERLAY);
    if (!overlay) {
      overlay = new Node(OVERLAY);
      overlay.addComponent(Sprite);
      overlay.addComponent(SlotFollower);
      node.addChild(overlay, OVERLAY_ORDER);
    }
    overlay.getComponent(Sprite)!.spriteFrame = frame;
    const follower = overlay.getComponent(SlotFollower)!;
    Object.assign(follower, { skeleton, slotName, factor: frame.height < SMALL ? 2 : 1 });
    follower.lateUpdate();
  },
};
