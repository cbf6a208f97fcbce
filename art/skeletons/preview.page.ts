/** The page of `preview.ts`: poses the skeleton once for every cell. */
import { Spine } from '@esotericsoftware/spine-pixi-v8';
import { Application, Assets, Container, Graphics } from 'pixi.js';

export interface Sheet {
  name: string;
  animation?: string;
  skin?: string;
  frames: number;
  columns?: number;
  from: number;
  to?: number;
  scale: number;
  cell: [width: number, height: number];
  origin: [x: number, y: number];
  ground: string;
}

async function draw(sheet: Sheet): Promise<[number, number]> {
  const { name, cell, origin, scale } = sheet;
  await Assets.load([`http://preview.test/${name}.json`, { src: `http://preview.test/${name}.atlas` }]);
  const make = () =>
    Spine.from({ skeleton: `http://preview.test/${name}.json`, atlas: `http://preview.test/${name}.atlas`, autoUpdate: false });
  const pose = (animation: string, time: number) => {
    const spine = make();
    if (sheet.skin) spine.skeleton.setSkin(sheet.skin);
    spine.state.setAnimation(0, animation, false);
    spine.update(0);
    spine.update(time);
    return spine;
  };
  const { data } = make().skeleton;
  const animations = sheet.animation ? [sheet.animation] : data.animations.map(({ name }) => name);
  const columns = sheet.columns ?? (sheet.animation ? Math.min(sheet.frames, 6) : sheet.frames);
  const rows = Math.ceil((animations.length * sheet.frames) / columns);
  const width = columns * cell[0];
  const height = rows * cell[1];
  const app = new Application();
  await app.init({ width, height, background: sheet.ground, antialias: true, preserveDrawingBuffer: true });
  app.ticker.stop();
  document.body.append(app.canvas);
  animations.forEach((animation, row) => {
    const end = sheet.to ?? data.findAnimation(animation)!.duration;
    for (let i = 0; i < sheet.frames; i++) {
      const at = row * sheet.frames + i;
      const box = new Container({ x: (at % columns) * cell[0], y: Math.floor(at / columns) * cell[1] });
      const edge = new Graphics().rect(0, 0, ...cell).stroke({ color: 0xffffff, alpha: 0.15, width: 1 });
      const clip = new Graphics().rect(0, 0, ...cell).fill(0);
      const spine = pose(animation, Math.max(0, sheet.from + ((end - sheet.from) * i) / Math.max(1, sheet.frames - 1) - 0.0001));
      spine.position.set(cell[0] * origin[0], cell[1] * origin[1]);
      spine.scale.set(scale);
      box.addChild(edge, clip, spine);
      spine.mask = clip;
      app.stage.addChild(box);
    }
  });
  app.render();
  return [width, height];
}
Object.assign(window, { draw });
