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

/** A standing tile that a player's score is written on; its back shows at the top. */
const podium = (name: string, back: RampName, top: string, foot: string, edge: string): Picture => ({
  name,
  size: [96, 130],
  border: [44, 50, 44, 50],
  draw: ctx => {
    const { light, mid, deep } = ramps[back];
    shadowed(ctx, 'rgba(0,0,0,.5)', 12, 6, () => box(ctx, 8, 18, 80, 100, 22, edge));
    box(ctx, 8, 4, 80, 100, 22, down(ctx, 4, 30, light, [0.3, mid], deep));
    box(ctx, 8, 18, 80, 100, 22, edge);
    box(ctx, 8, 16, 80, 92, 22, down(ctx, 16, 108, '#ffffff', [0.3, top], foot));
    box(ctx, 9.5, 17.5, 77, 89, 20.5, undefined, down(ctx, 16, 60, 'rgba(255,255,255,.9)', 'rgba(255,255,255,0)'), 2);
  },
});

const pictures: Picture[] = [
  podium('podium_first', 'red', '#ffefc0', palette.gold, '#d98a22'),
  podium('podium', 'jade', palette.ivory, '#f1e6cc', '#d9ceb0'),
  {
    // around the own seat
    name: 'podium_own',
    size: [104, 138],
    border: [46, 52, 46, 52],
    draw: ctx => {
      shadowed(ctx, 'rgba(255,216,122,.9)', 10, 0, () => box(ctx, 10, 6, 84, 118, 25, undefined, palette.gold, 5));
      box(ctx, 10, 6, 84, 118, 25, undefined, down(ctx, 6, 124, '#fff6d8', palette.gold), 5);
    },
  },
  vote('yes', 'jade', 'M13 23L20 30L32 15'),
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
    name: 'me_mark',
    size: [44, 44],
    draw: ctx => {
      const { light, mid, deep, lip } = ramps.jade;
      shadowed(ctx, 'rgba(0,0,0,.4)', 3, 1.5, () => disc(ctx, 22, 22, 19, lip));
      disc(ctx, 22, 21, 19, down(ctx, 2, 40, light, [0.4, mid], deep), '#ffffff', 1.8);
      word(ctx, '我', 22, 22, { size: 25, fill: '#ffffff', lines: [[lip, 3]] });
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
