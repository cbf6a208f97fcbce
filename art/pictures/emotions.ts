import { atlas, type Picture } from '../pipeline/atlas';
import { at, box, disc, down, lighter, line, linear, oval, radial, shadowed, shape, type Ctx } from '../pipeline/draw';
import { rose } from '../skeletons/effects/lights';
import * as parts from '../skeletons/host/pictures';
import { put } from './host';

/* Buttons of the player card: what one can feel, and what one can throw at another. */

/** The host's face alone, 200 wide around the origin. */
function face(ctx: Ctx, eye: Picture, mouth: Picture, tone = '#ffffff') {
  shadowed(ctx, 'rgba(0,20,16,.45)', 8, 5, () => box(ctx, -92, -70, 184, 168, 50, '#0c7657'));
  box(ctx, -92, -66, 184, 166, 50, down(ctx, 60, 100, '#27b48a', '#0c7657'));
  box(ctx, -92, -78, 184, 168, 50, down(ctx, -78, 90, lighter(tone, 0.5), tone, '#f0e2c4'));
  for (const x of [-62, 62]) put(ctx, parts.cheek, x, 36);
  put(ctx, eye, -40, 4);
  at(ctx, 40, 4, () => {
    if (eye === parts.eyeAngry) ctx.scale(-1, 1);
    put(ctx, eye, 0, 0);
  });
  put(ctx, mouth, 0, 50);
  put(ctx, parts.hat, 0, -82, -3);
}

const feelings: Record<string, (ctx: Ctx) => void> = {
  victory: ctx => {
    face(ctx, parts.eyeHappy, parts.mouthOpen);
    for (const [x, y, color] of [
      [-96, -50, '#ffd062'],
      [98, -40, '#ff6a45'],
      [-104, 40, '#5aa6ff'],
      [104, 50, '#27b48a'],
    ] as const)
      at(ctx, x, y, () => box(ctx, -7, -7, 14, 14, 3, color), { angle: x });
  },
  cold_sweat: ctx => {
    face(ctx, parts.eyeSad, parts.mouthSad, '#e6f2ff');
    at(ctx, 84, -34, () => put(ctx, parts.tear, 0, 0), { scale: 2 });
  },
  angry: ctx => {
    face(ctx, parts.eyeAngry, parts.mouthAngry, '#ffcdbb');
    at(ctx, 74, -72, () => put(ctx, parts.steam, 0, 0), { scale: 1.3 });
  },
  shaoxiang: ctx => {
    for (const [x, lean] of [
      [-34, -5],
      [0, 0],
      [34, 5],
    ]) {
      line(ctx, `M${x} 20L${x + lean}-46`, '#b8762c', 9);
      disc(ctx, x + lean, -48, 7, radial(ctx, x + lean, -48, 9, '#fff3b0', '#ff5a32'));
      line(ctx, `M${x + lean}-58q12-12 0-26t0-24`, 'rgba(255,255,255,.75)', 6);
    }
    shape(ctx, 'M-78 6H78Q76 74 40 82H-40Q-76 74-78 6Z', linear(ctx, -78, 0, 78, 0, '#c27715', '#ffdf8a', '#c27715'), '#8a4a10', 3);
    for (const side of [-1, 1]) line(ctx, `M${side * 74} 20q${side * 30}-6 ${side * 22}-34`, '#c27715', 10);
    for (const x of [-38, 38]) line(ctx, `M${x} 82V98`, '#8a4a10', 12);
  },
  zhaxin: ctx => {
    shape(
      ctx,
      'M0 84C-70 34-96-4-80-44C-66-76-22-74 0-40C22-74 66-76 80-44C96-4 70 34 0 84Z',
      radial(ctx, -24, -30, 130, '#ffb3bd', '#f5455c', '#b01f3a'),
      '#ffffff',
      5,
    );
    line(ctx, 'M-96 40L92-56', '#a2672c', 9);
    shape(ctx, 'M110-66L76-66L92-38Z', '#dfe6ee', '#8796a8', 2);
    for (const step of [0, 13]) line(ctx, `M${-92 + step} ${36 - step * 0.5}l-16-4M${-92 + step} ${40 - step * 0.5}l-8 16`, '#ff8f6b', 6);
  },
  kiss: ctx => {
    const lips = 'M-86 0C-58-44-24-52 0-30C24-52 58-44 86 0C58 58-58 58-86 0Z';
    shape(ctx, lips, down(ctx, -48, 46, '#ff8ba4', '#ee3a62', '#b81f45'), '#ffffff', 6);
    line(ctx, 'M-72 0Q-30-8 0 2Q30-8 72 0', '#8f1634', 7);
    oval(ctx, -26, -22, 17, 6, 'rgba(255,255,255,.7)', undefined, 0, -0.3);
  },
  sling: ctx => {
    line(ctx, 'M0 92V20M0 24Q-8-10-48-52M0 24Q8-10 48-52', '#7a4320', 22);
    line(ctx, 'M0 92V20M0 24Q-8-10-48-52M0 24Q8-10 48-52', '#c0803f', 15);
    line(ctx, 'M-50-50Q-20 14 0 14Q20 14 50-50', '#e2452f', 6);
    disc(ctx, 0, 12, 15, radial(ctx, -4, 6, 18, '#e8eef4', '#7d8a99'));
  },
  cheer: ctx => at(ctx, 0, 0, () => put(ctx, rose, 0, 0, 12), { scale: 1.35 }),
  boxing: ctx => {
    shape(
      ctx,
      'M-62 62V8C-84-2-84-44-58-58C-30-78 34-78 60-50C82-26 74 14 52 28V62Z',
      radial(ctx, -16, -30, 120, '#ff9a80', '#e8392c', '#a01a20'),
      '#ffffff',
      5,
    );
    line(ctx, 'M-52 8Q-20 22-18-8Q-18-30-44-28', '#a01a20', 7);
    box(ctx, -68, 52, 126, 36, 9, down(ctx, 52, 88, '#ffffff', '#e3d8c2'));
    line(ctx, 'M-60 70H50', '#ffb23e', 7);
  },
  lash: ctx => {
    line(ctx, 'M-74 80L-30 22', '#5a3018', 22);
    line(ctx, 'M-70 75L-34 28', '#a2672c', 12);
    line(ctx, 'M-30 22C10-40 74-20 50 20C30 50-6 20 20-10C40-34 84-50 92-86', '#7a4320', 9);
    line(ctx, 'M-30 22C10-40 74-20 50 20C30 50-6 20 20-10C40-34 84-50 92-86', '#d99a55', 4);
  },
};

export const drawEmotions = () =>
  atlas(
    'emotion_buttons',
    Object.entries(feelings).map(([name, draw]): Picture => ({
      name: `btn_emotion_${name}`,
      size: [84, 84],
      draw: ctx => at(ctx, 42, 44, () => draw(ctx), { scale: 0.36 }),
    })),
    { colours: 256 },
  );
