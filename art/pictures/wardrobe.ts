import { atlas, centred, type Picture } from '../pipeline/atlas';
import { at, clipped } from '../pipeline/draw';
import { clothPreviews } from './cloths';
import { entryPictures, signPictures } from './entries';
import { frames } from './frames';
import { honourPictures, vipPictures } from './honour';
import { itemPictures } from './items';
import { bodies } from './tiles/bodies';
import { backs } from './tiles/sets';

const items = (): Picture[] => Object.entries(itemPictures).map(([id, draw]) => centred(id, 96, 96, draw));

/** What hall, table and windows show alike. */
export const drawCommonIcons = () => atlas('common_icons', [...entryPictures(), ...signPictures(), ...vipPictures()]);
export const drawItems = () => atlas('items', items(), { scale: 1.25 });
export const drawFrames = () => atlas('head_frames', frames(), { scale: 1.25 });
export const drawHonours = () => atlas('honours', honourPictures(), { scale: 1.25, colours: 256 });

/** Small pictures of cloths and tile backs for the dress-up pages. */
export function drawWardrobe() {
  const tileBacks = Object.entries(backs).map(([key, back]): Picture => {
    const tile = bodies(back).find(({ name }) => name === 'bottom_cover_9')!;
    return {
      name: `zb_${key}bottom_cover_9`,
      size: [100, 136],
      draw: ctx =>
        clipped(
          ctx,
          () => ctx.rect(0, 0, 100, 136),
          () => at(ctx, 7, 6, () => tile.draw(ctx)),
        ),
    };
  });
  return atlas('wardrobe', [...clothPreviews(), ...tileBacks], { scale: 1.25 });
}
