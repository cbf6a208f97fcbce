/*
 * Draws the pieces the host is put together from, and the lantern, glow, tears and steam that go
 * with it. Each picture has a name, a fixed size and a function that paints it on a canvas, where
 * y grows downwards and later strokes cover earlier ones. figure.ts hangs the host's pieces on
 * bones and picks eyes and mouths by their name strings, so a renamed look must change there too.
 * Sizes and margins also matter to the offsets used there.
 */
import { palette, ramps } from '../../palette';
import { picture } from '../../pipeline/atlas';
import { at, box, clipped, disc, down, fade, linear, oval, radial, shape, word, type Ctx } from '../../pipeline/draw';

const ink = palette.ink;

/** The ivory front is `FRONT` wide and high; its lower left corner lies `MARGIN` inside the picture. */
export const FRONT = { width: 236, height: 332 };
const MARGIN = 10;
/**
 * How far the jade back shows at the right and at the top. addHost shifts the body by 12, half of
 * x, to bring the middle of the front onto the bone, and lowers it by the margin of 10; those
 * numbers must follow a change here.
 */
const DEPTH = { x: 24, y: 9 };

/**
 * The picture measures 236 + 24 + 20 = 280 by 332 + 9 + 20 = 361.
 */
export const body = picture('body', FRONT.width + DEPTH.x + MARGIN * 2, FRONT.height + DEPTH.y + MARGIN * 2, ctx => {
  const { width: w, height: h } = FRONT;
  // From here on (0, 0) is the upper left corner of the ivory front, and the back reaches up to
  // -9.
  ctx.translate(MARGIN, MARGIN + DEPTH.y);
  // the jade back, lit along its upper edge
  box(ctx, DEPTH.x, -DEPTH.y, w, h + DEPTH.y, 48, linear(ctx, w - 30, 0, w + DEPTH.x, 0, '#1d9c77', palette.jade, '#12795c'));
  clipped(
    ctx,
    () => ctx.roundRect(DEPTH.x, -DEPTH.y, w, h + DEPTH.y, 48),
    () => {
      // The line is centred on the edge and the clip removes its outer half, which leaves a thin
      // light rim inside.
      box(ctx, DEPTH.x, -DEPTH.y, w, h + DEPTH.y, 48, undefined, fade('#a8ffdf', 0.75), 5);
      ctx.fillStyle = down(ctx, h * 0.45, h, fade(ramps.jade.lip, 0), fade(ramps.jade.lip, 0.85)) as unknown as string;
      ctx.fillRect(0, h * 0.45, w + DEPTH.x, h);
    },
  );
  // the ivory front: rounded like porcelain, with light from above left and a cool reflex below
  box(ctx, 0, 0, w, h, 46, down(ctx, 0, h, '#ffffff', [0.35, '#fffaf0'], [0.8, '#f6ebd3'], '#e3d2ae'));
  clipped(
    ctx,
    () => ctx.roundRect(0, 0, w, h, 46),
    () => {
      ctx.fillStyle = linear(ctx, w - 34, 0, w, 0, fade('#b99b62', 0), fade('#b99b62', 0.42)) as unknown as string;
      ctx.fillRect(0, 0, w, h);
      ctx.fillStyle = down(ctx, h - 40, h, fade('#a98a52', 0), fade('#a98a52', 0.4)) as unknown as string;
      ctx.fillRect(0, 0, w, h);
      // The filter stays on the context until it is reset; without 'none' whatever is drawn next
      // would be blurred too.
      ctx.filter = 'blur(3px)';
      box(ctx, 4, 4, w - 8, h - 8, 42, undefined, fade('#ffffff', 0.95), 6);
      ctx.filter = 'none';
    },
  );
  // a band of gloss over the left shoulder
  ctx.filter = 'blur(2px)';
  shape(ctx, 'M17 96C17 44 38 19 82 17', undefined, fade('#ffffff', 0.95), 9);
  ctx.filter = 'none';
  // the dragon, cut into the tile: a dark upper edge, a lit lower one
  at(ctx, w / 2, 246, () => {
    // The order matters: the red sign on top leaves slivers of the white one, 2.5 lower, and of
    // the dark one, 1.5 higher.
    word(ctx, '中', 0, 2.5, { size: 162, family: 'brush', fill: '#ffffff' });
    word(ctx, '中', 0, -1.5, { size: 162, family: 'brush', fill: '#8d1414' });
    word(ctx, '中', 0, 0, { size: 162, family: 'brush', fill: down(ctx, -60, 60, '#e8402f', '#b51d1d') });
  });
});

/**
 * Shared by the open, sad and angry eyes. All five eye pictures are 46 by 58, so a change of look
 * does not shift the eye.
 */
const eyeShape = (ctx: Ctx) => oval(ctx, 23, 29, 17, 23, down(ctx, 6, 52, '#141c2c', '#2a3550', '#4a5f8a'));
export const eye = picture('eye', 46, 58, ctx => {
  eyeShape(ctx);
  // The end angle 7 is more than a full turn (about 6.28), which canvas draws as the whole
  // ellipse.
  clipped(
    ctx,
    () => ctx.ellipse(23, 29, 17, 23, 0, 0, 7),
    () => oval(ctx, 23, 50, 13, 12, fade('#7fb4ff', 0.5)),
  );
  disc(ctx, 29, 18, 7, '#ffffff');
  disc(ctx, 17, 38, 3.4, fade('#ffffff', 0.85));
});
/** closed in joy */
export const eyeHappy = picture('eye_happy', 46, 58, ctx => shape(ctx, 'M7 35Q23 11 39 35', undefined, ink, 7));
export const eyeShut = picture('eye_shut', 46, 58, ctx => shape(ctx, 'M7 30Q23 41 39 30', undefined, ink, 6.5));
export const eyeSad = picture('eye_sad', 46, 58, ctx => {
  eyeShape(ctx);
  disc(ctx, 28, 20, 6.5, '#ffffff');
  disc(ctx, 17, 34, 4.5, '#ffffff');
  oval(ctx, 23, 48, 15, 6, fade('#a9dcff', 0.95));
});
export const eyeAngry = picture('eye_angry', 46, 58, ctx => {
  // The clip cuts the eye off along a slanting line, and the brow is drawn over that cut
  // afterwards. The slant falls towards the right, the inner side of the left eye; addHost mirrors
  // the picture for the other one.
  clipped(
    ctx,
    () => {
      ctx.moveTo(0, 12);
      ctx.lineTo(46, 27);
      ctx.lineTo(46, 58);
      ctx.lineTo(0, 58);
    },
    () => {
      eyeShape(ctx);
      disc(ctx, 26, 30, 4.5, '#ffffff');
    },
  );
  shape(ctx, 'M3 12L43 26', undefined, ink, 8);
});

export const cheek = picture('cheek', 56, 36, ctx => {
  // Squeezes a circle of 56 into a height of 36, so the round gradient becomes an oval one that
  // still fades out at its edge.
  ctx.scale(1, 36 / 56);
  disc(ctx, 28, 28, 28, radial(ctx, 28, 28, 28, '#ff8f82dd', [0.5, '#ff9c8eaa'], '#ffb0a000'));
});

export const mouthSmile = picture('mouth_smile', 60, 40, ctx => {
  shape(ctx, 'M11 12Q30 34 49 12', undefined, ink, 6.5);
  shape(ctx, 'M7 13q3 -4 7 -4M53 13q-3 -4 -7 -4', undefined, ink, 4.5);
});
const openMouth = 'M9 7Q30 14 51 7Q49 39 30 39Q11 39 9 7Z';
/**
 * Six higher than the smile, which is why addHost lowers it by 3: the upper edges of both pictures
 * then lie level. The outline is stroked last, over the tongue and the teeth.
 */
export const mouthOpen = picture('mouth_open', 60, 46, ctx => {
  shape(ctx, openMouth, '#8c2029');
  clipped(
    ctx,
    () => ctx.ellipse(30, 16, 22, 25, 0, 0, 7),
    () => {
      oval(ctx, 30, 38, 15, 10, '#ff7d7d');
      oval(ctx, 30, 5, 18, 8, '#ffffff');
    },
  );
  shape(ctx, openMouth, undefined, ink, 5);
});
export const mouthSad = picture('mouth_sad', 60, 40, ctx => shape(ctx, 'M13 28Q20 14 28 22T47 24', undefined, ink, 6.5));
export const mouthAngry = picture('mouth_angry', 60, 40, ctx => {
  box(ctx, 8, 8, 44, 22, 8, '#ffffff', ink, 5.5);
  shape(ctx, 'M8 19H52M22 9V29M37 9V29', undefined, ink, 3.5);
});

export const hat = picture('hat', 216, 104, ctx => {
  // dome in two silks, gold seam and button
  const dome = 'M26 78C30 26 66 16 108 16S186 26 190 78Q108 52 26 78Z';
  // The dome is painted before the brim, which covers its lower edge.
  shape(ctx, dome, down(ctx, 14, 80, '#f0503c', [0.45, '#d5382d'], '#9f1f22'));
  shape(ctx, 'M108 16C88 24 80 44 80 64M108 16C128 24 136 44 136 64', undefined, fade('#8c181c', 0.55), 3);
  ctx.filter = 'blur(2px)';
  shape(ctx, 'M47 54C52 35 66 27 84 24', undefined, fade('#ffc9a8', 0.85), 7);
  ctx.filter = 'none';
  const brim = 'M12 84Q108 44 204 84L199 102Q108 66 17 102Z';
  shape(ctx, brim, down(ctx, 60, 102, '#fff0b8', [0.4, '#ffd166'], '#d98a22'), '#b86a17', 2);
  // a jade stone at the front
  disc(ctx, 108, 73, 11.5, '#a8661a');
  disc(ctx, 108, 72, 10, radial(ctx, 105, 68, 12, '#c9ffe9', [0.4, '#3fd0a3'], '#0b7557'));
  disc(ctx, 104.5, 67.5, 2.8, fade('#ffffff', 0.95));
  disc(ctx, 108, 15, 12, radial(ctx, 104, 10, 15, '#fff6cf', [0.45, '#ffcf5c'], '#cf7f1d'));
});
export const tassel = picture('tassel', 76, 18, ctx => {
  // runs along x from its knot, so that it bends with its bones
  shape(ctx, 'M2 9H30', undefined, '#e0a032', 4);
  disc(ctx, 31, 9, 6, radial(ctx, 29, 7, 8, '#ffe9a8', '#d98a22'));
  // The threads start at x 36, just before the joint that addHost sets at 38, so the knot stays
  // stiff while they swing. They fan out from 1.5 apart to 3 apart, the middle one longest and
  // brightest.
  for (const [y, end] of [
    [3, 70],
    [6, 74],
    [9, 75],
    [12, 74],
    [15, 70],
  ])
    shape(ctx, `M36 ${6 + (y - 3) / 2}Q52 ${y} ${end} ${y}`, undefined, y === 9 ? '#ff7355' : '#d5382d', 3.4);
});

export const arm = picture('arm', 116, 34, ctx => {
  // runs along x from the shoulder
  box(ctx, 1, 4, 114, 26, 13, down(ctx, 4, 30, '#fffdf5', [0.5, '#f5ead1'], '#d9c79e'));
  // the cuff
  box(ctx, 92, 1, 22, 32, 8, down(ctx, 1, 33, '#f2604a', [0.5, '#d5382d'], '#9f1f22'));
  box(ctx, 92, 1, 7, 32, 3.5, down(ctx, 1, 33, '#ffe39a', '#d98a22'));
});
const glove = (ctx: Ctx) => radial(ctx, 24, 20, 36, '#ffffff', [0.6, '#fffaf0'], '#e4d6b5');
/** open hand, fingers along x */
export const hand = picture('hand', 58, 56, ctx => {
  const line = fade('#a98a52', 0.65);
  // A finger starts at the middle of the palm and turns about it; the palm's disc, drawn later,
  // hides the roots. The longest reaches x 20 + 37 = 57 in a picture 58 wide.
  const finger = (angle: number, length: number, width: number) =>
    at(ctx, 20, 28, () => box(ctx, 0, -width / 2, length, width, width / 2, glove(ctx), line, 1.6), { angle });
  finger(-62, 27, 13);
  finger(-22, 35, 13);
  finger(2, 37, 13.5);
  finger(26, 34, 13);
  disc(ctx, 20, 28, 16.5, glove(ctx));
  // Outlines just the wrist side of the palm, so no line separates it from the fingers.
  shape(ctx, 'M12 42A16.5 16.5 0 0 1 12 14', undefined, line, 1.6);
});
export const fist = picture('fist', 42, 42, ctx => {
  disc(ctx, 21, 21, 18, glove(ctx), fade('#a98a52', 0.65), 1.6);
  shape(ctx, 'M33 14q-7 -1 -9 3M35 21q-8 -1 -10 2M33 28q-7 0 -9 1', undefined, fade('#a98a52', 0.75), 2);
});

export const leg = picture('leg', 78, 66, ctx => {
  // a short trouser leg and a cloth shoe that points outwards to the left
  shape(ctx, 'M30 0H66L68 38Q48 47 27 38Z', down(ctx, 0, 40, '#8f1b20', '#e04434'));
  shape(ctx, 'M28 35Q46 45 67 35Q72 60 60 61H14Q1 61 6 50Q10 43 28 35Z', down(ctx, 33, 62, '#42526b', '#1b2435'));
  shape(ctx, 'M5 55Q30 61 66 55Q66 65 58 65H14Q4 65 5 55Z', '#fff6e0');
  shape(ctx, 'M29 36Q46 45 66 36', undefined, '#ffd166', 4);
});

export const shadow = picture('shadow', 140, 30, ctx => {
  // The same squeeze as for the cheek. The soft edge lets addHost stretch the shadow to 330 by 50.
  ctx.scale(1, 30 / 140);
  disc(ctx, 70, 70, 70, radial(ctx, 70, 70, 70, '#00000088', [0.55, '#00000066'], '#00000000'));
});

export const lantern = picture('lantern', 76, 124, ctx => {
  shape(ctx, 'M38 0V22', undefined, '#5c2e16', 3);
  // The outer threads bow outwards by their distance from x 38; the middle one hangs straight and
  // is 28 long instead of 22.
  for (const x of [30, 38, 46]) shape(ctx, `M${x} 92q${(x - 38) / 4} 12 0 ${x === 38 ? 28 : 22}`, undefined, '#f0b146', 3.2);
  oval(ctx, 38, 56, 34, 30, radial(ctx, 32, 50, 42, '#ffd98a', [0.35, '#ff7a45'], [0.75, '#e2402c'], '#b32424'));
  for (const bulge of [12, 25])
    shape(
      ctx,
      `M${38 - bulge * 0.55} 29Q${38 - bulge * 1.25} 56 ${38 - bulge * 0.55} 83M${38 + bulge * 0.55} 29Q${38 + bulge * 1.25} 56 ${38 + bulge * 0.55} 83`,
      undefined,
      fade('#ffb070', 0.6),
      2,
    );
  word(ctx, '福', 38, 56, { size: 30, fill: '#fff0b8', lines: [[fade('#8c181c', 0.6), 3]] });
  // The gold caps come last to cover the top and bottom of the red body, which spans y 26 to 86.
  for (const y of [22, 82]) box(ctx, 22, y, 32, 9, 4, down(ctx, y, y + 9, '#ffe39a', '#d98a22'));
});
/**
 * Fades to nothing exactly at the rim, so no edge shows when it is enlarged to 230 and added to
 * the light behind it.
 */
export const glow = picture('glow', 64, 64, ctx =>
  disc(ctx, 32, 32, 32, radial(ctx, 32, 32, 32, '#ffc37acc', [0.4, '#ff9a4a55'], '#ff8a3a00')),
);

export const tear = picture('tear', 18, 26, ctx =>
  shape(ctx, 'M9 1Q18 13 16 18A7.5 7.5 0 0 1 2 18Q0 13 9 1Z', down(ctx, 0, 26, '#d8f3ff', '#5ab4f0'), '#ffffff', 1.5),
);
export const steam = picture('steam', 44, 40, ctx => {
  // The four discs use one gradient from y 4 to 38, so they read as a single cloud.
  for (const [x, y, r] of [
    [14, 25, 11],
    [28, 26, 12],
    [22, 15, 12],
    [33, 17, 8],
  ])
    disc(ctx, x, y, r, down(ctx, 4, 38, '#ffffff', '#ffd5c8'));
});
