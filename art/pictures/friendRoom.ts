import { palette, ramps, type RampName } from '../palette';
import { atlas, type Picture } from '../pipeline/atlas';
import { at, box, disc, down, line, shadowed, shape, word } from '../pipeline/draw';

/* What friends see at their own table: who is ready, how a vote stands, who won most. */

const vote = (name: string, ramp: RampName, sign: string): Picture => ({
  name: `vote_${name}`,
  size: [44, 44],
  draw: ctx => {
    const { light, mid, deep } = ramps[ramp];
    shadowed(ctx, 'rgba(0,0,0,.4)', 3, 1.5, () => disc(ctx, 22, 22, 19, '#ffffff'));
    disc(ctx, 22, 22, 16.8, down(ctx, 4, 40, light, mid, deep));
    line(ctx, sign, '#ffffff', 5);
  },
});

const seal = (name: string, text: string, ramp: RampName): Picture => {
  const width = 44 + text.length * 24;
  return {
    name,
    size: [width, 42],
    draw: ctx => {
      const { light, mid, deep, lip } = ramps[ramp];
      shadowed(ctx, 'rgba(0,0,0,.4)', 4, 2, () => box(ctx, 2, 5, width - 4, 34, 17, lip));
      box(ctx, 2, 2, width - 4, 34, 17, down(ctx, 2, 36, light, mid, deep), 'rgba(255,255,255,.85)', 1.6);
      line(ctx, 'M13 20L18.500 25.500L28 14', '#ffffff', 4.4);
      word(ctx, text, (width + 24) / 2, 19, { size: 23, fill: '#ffffff', lines: [[lip, 4]] });
    },
  };
};

const pictures: Picture[] = [
  vote('yes', 'jade', 'M13 23L20 30L32 15'),
  vote('no', 'red', 'M15 15L29 29M29 15L15 29'),
  vote('wait', 'quiet', 'M12.500 22H12.600M22 22H22.100M31.500 22H31.600'),
  seal('room_ready', '已准备', 'jade'),
  {
    // stands where a friend may still sit down
    name: 'room_empty_seat',
    size: [104, 104],
    draw: ctx => {
      disc(ctx, 52, 52, 48, 'rgba(4,26,24,.6)');
      ctx.setLineDash([11, 9]);
      disc(ctx, 52, 52, 48, undefined, 'rgba(255,216,122,.75)', 3);
      ctx.setLineDash([]);
      line(ctx, 'M36 52H68M52 36V68', palette.gold, 7);
    },
  },
  {
    name: 'big_winner',
    size: [132, 60],
    draw: ctx => {
      const { light, mid, deep, lip } = ramps.gold;
      shadowed(ctx, 'rgba(60,20,0,.45)', 4, 2, () => shape(ctx, 'M4 22H128L118 39L128 56H4L14 39Z', lip));
      shape(ctx, 'M4 20H128L118 37L128 54H4L14 37Z', down(ctx, 20, 54, light, mid, deep), '#ffffff', 1.6);
      at(ctx, 66, 12, () =>
        shape(ctx, 'M-17 9L-20-7L-9 0L0-11L9 0L20-7L17 9Z', down(ctx, -11, 9, '#ff9d74', ramps.red.deep), '#ffffff', 1.6),
      );
      word(ctx, '大赢家', 66, 38, { size: 25, fill: '#a8231f' });
    },
  },
];

export const drawFriendRoom = () => atlas('friend_room', pictures);
