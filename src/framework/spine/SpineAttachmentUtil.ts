import type { Skeleton, SpriteAtlas, SpriteFrame } from '../../engine';

/** Pictures lower than this are drawn at half size. */
const SMALL = 100;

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
};
