import { assets, comp, director, Label, node, Sprite } from '../../src/engine';

const TILES = 144;
const TEXTS = 15;
const FRAMES = 300;

/** A table's worth of tiles, each a body with a face and a mark, and the texts around them. */
export async function run(): Promise<Record<string, number>> {
  await assets.loadAsync('face_1_tiles.plist');
  director.canvas.destroyAllChildren();
  const tiles = Array.from({ length: TILES }, (_, i) => {
    const place = { x: -560 + (i % 24) * 48, y: 200 - Math.floor(i / 24) * 72 };
    return node('tile', { ...place, scale: 0.5, comps: [comp(Sprite, { file: 'face_1_bottom_stand.png' })] }, [
      node('face', { comps: [comp(Sprite, { file: `face_1_mahjong_${1 + (i % 9)}.png` })] }),
      node('mark', { y: 40, comps: [comp(Sprite, { file: 'face_1_ting_mark.png' })] }),
    ]);
  });
  const texts = Array.from({ length: TEXTS }, (_, i) =>
    node('text', { x: -560 + i * 78, y: 320, comps: [comp(Label, { string: `${i * 1234}`, fontSize: 24 })] }),
  );
  director.canvas.addChild(node('table', {}, [...tiles, ...texts]));
  director.tick(1 / 60);

  let spent = 0;
  for (let frame = 0; frame < FRAMES; frame++) {
    for (const tile of tiles) tile.y += frame % 2 ? 1 : -1;
    const start = performance.now();
    director.tick(1 / 60);
    spent += performance.now() - start;
  }
  return { drawCalls: director.stats.drawCalls, milliseconds: spent / FRAMES };
}
