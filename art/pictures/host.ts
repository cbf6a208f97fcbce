import type { Picture } from '../pipeline/atlas';
import { at, type Ctx } from '../pipeline/draw';
import * as parts from '../skeletons/host/pictures';

export interface HostPose {
  /** the arm at the viewer's left: raised in greeting, or not drawn because something else shows that hand */
  leftArm?: 'waves' | 'none';
  rightArm?: 'rests' | 'none';
  legs?: boolean;
  mood?: 'smiles' | 'laughs' | 'sleeps';
}

/** Puts a picture's centre somewhere; degrees clockwise. */
export function put(ctx: Ctx, { size: [w, h], draw }: Picture, x: number, y: number, angle = 0, isMirrored = false) {
  at(
    ctx,
    x,
    y,
    () => {
      if (isMirrored) ctx.scale(-1, 1);
      ctx.translate(-w / 2, -h / 2);
      draw(ctx);
    },
    { angle },
  );
}

/** An arm from its shoulder on, and the hand at its end. */
function arm(ctx: Ctx, x: number, y: number, angle: number, hand: Picture, isMirrored = false) {
  at(
    ctx,
    x,
    y,
    () => {
      if (isMirrored) ctx.scale(1, -1);
      put(ctx, hand, 122, 0);
      put(ctx, parts.arm, 58, 0);
    },
    { angle },
  );
}

/**
 * The host standing still: a red-dragon tile with a face and a festive cap. The middle of its body lies on the origin; it
 * reaches from -236 (the cap) to 210 (the soles).
 */
export function host(ctx: Ctx, { leftArm = 'waves', rightArm = 'rests', legs = true, mood = 'laughs' }: HostPose = {}) {
  if (leftArm === 'waves') arm(ctx, -98, 28, -122, parts.hand, true);
  if (rightArm === 'rests') arm(ctx, 108, 34, 52, parts.fist);
  if (legs) {
    put(ctx, parts.leg, -62, 177);
    put(ctx, parts.leg, 70, 177, 0, true);
  }
  put(ctx, parts.body, 12, -4.5);
  for (const x of [-76, 76]) put(ctx, parts.cheek, x, -40);
  for (const x of [-46, 46]) put(ctx, mood === 'sleeps' ? parts.eyeShut : parts.eye, x, -72);
  if (mood === 'laughs') put(ctx, parts.mouthOpen, 0, -28);
  else put(ctx, parts.mouthSmile, 0, -32);
  put(ctx, parts.tassel, -86, -118, 92);
  put(ctx, parts.hat, 2, -184, -4);
}
