import { png } from '../../pipeline/atlas';
import { at, clipped, darker, dice, disc, lighter, linear, oval, paint, shadowed, type Ctx } from '../../pipeline/draw';
import type { OutFile } from '../../pipeline/job';
import { host } from '../host';
import { animal, type Animal } from './animals';
import { extra, type Extra } from './features';
import { person, type Person } from './people';

const [black, brown, auburn, blond, grey, violet, pink, blue] = [
  '#2e2a34',
  '#5a3a26',
  '#a2492a',
  '#e0a84a',
  '#b9bcc4',
  '#7a55c0',
  '#f07aa6',
  '#3c7fd0',
];
const tan = '#e9b48c';
const deep = '#b97a52';

type Row = [who: Animal | Person | 'host', extra: Extra, extraColor: string];
// prettier-ignore
const rows: Row[] = [
  ['host', 'none', ''],
  [{ hair: 'fringe', tone: brown, shirt: '#ff8f6b', eyes: 'big' }, 'flower', '#ff7da3'],
  [{ ears: 'cat', fur: '#f6a24a', coat: 'tiger', eyes: 'big' }, 'none', ''],
  [{ hair: 'short', tone: black, shirt: '#3f9fe0', mouth: 'grin' }, 'none', ''],
  [{ ears: 'round', fur: '#fbf8f2', coat: 'panda' }, 'leaf', ''],
  [{ hair: 'bun', tone: grey, shirt: '#8d5bb5', eyes: 'happy' }, 'glasses', '#a2492a'],
  [{ ears: 'long', fur: '#fff3ee', eyes: 'big' }, 'bow', '#ff6f91'],
  [{ hair: 'quiff', tone: black, shirt: '#2f3b52', mouth: 'smile' }, 'shades', '#333333'],
  [{ ears: 'cat', fur: '#ef7f3a', coat: 'mask', light: '#fff1e0', eyes: 'happy' }, 'none', ''],
  [{ hair: 'tails', tone: black, shirt: '#ffd05c', eyes: 'wink', mouth: 'open' }, 'none', ''],
  [{ ears: 'pig', fur: '#ffb4bd', eyes: 'happy' }, 'none', ''],
  [{ hair: 'bald', tone: grey, shirt: '#4f8f6a', eyes: 'happy', beard: true }, 'none', ''],
  [{ ears: 'none', fur: '#74c95e', coat: 'frog' }, 'crown', ''],
  [{ hair: 'long', tone: auburn, shirt: '#37b5a0', eyes: 'big' }, 'headband', '#ff8f6b'],
  [{ ears: 'floppy', fur: '#e7b878', coat: 'blaze', light: '#fff4e2', mouth: 'tongue' }, 'none', ''],
  [{ hair: 'spiky', tone: blue, shirt: '#f5594e', mouth: 'grin' }, 'none', ''],
  [{ ears: 'none', fur: '#39455c', coat: 'penguin' }, 'scarf', '#f5594e'],
  [{ hair: 'curly', tone: brown, skin: tan, shirt: '#f0b03c', eyes: 'happy', mouth: 'open' }, 'none', ''],
  [{ ears: 'mouse', fur: '#b9bfd0', eyes: 'big' }, 'none', ''],
  [{ hair: 'side', tone: brown, shirt: '#5c6bd0' }, 'glasses', '#333333'],
  [{ ears: 'round', fur: '#a9714a', mouth: 'smile' }, 'straw', '#e2452f'],
  [{ hair: 'bob', tone: black, shirt: '#ff6f91', eyes: 'calm' }, 'none', ''],
  [{ ears: 'none', fur: '#ffd84e', coat: 'bird', eyes: 'big' }, 'none', ''],
  [{ hair: 'short', tone: grey, skin: tan, shirt: '#b5623a', eyes: 'happy', mouth: 'grin' }, 'cap', '#2f7d6a'],
  [{ ears: 'round', fur: '#f2b04a', coat: 'mane', eyes: 'open' }, 'none', ''],
  [{ hair: 'braids', tone: auburn, shirt: '#63b04f', eyes: 'open', mouth: 'open' }, 'straw', '#63b04f'],
  [{ ears: 'cat', fur: '#59606f', coat: 'mask', light: '#eef1f6', eyes: 'open' }, 'none', ''],
  [{ hair: 'quiff', tone: blond, shirt: '#1f9e8a', eyes: 'wink' }, 'phones', '#f5594e'],
  [{ ears: 'tuft', fur: '#9c7a5c', coat: 'owl', eyes: 'big' }, 'monocle', ''],
  [{ hair: 'fringe', tone: pink, shirt: '#9a7be0', eyes: 'big', mouth: 'cat' }, 'none', ''],
  [{ ears: 'horns', fur: '#f7efe6', coat: 'patch' }, 'none', ''],
  [{ hair: 'bald', tone: brown, skin: deep, shirt: '#e08a2e', mouth: 'grin' }, 'none', ''],
  [{ ears: 'side', fur: '#9c6b46', coat: 'mask', light: '#ffdcb5', mouth: 'open' }, 'none', ''],
  [{ hair: 'long', tone: black, shirt: '#e2452f', eyes: 'calm' }, 'flower', '#ffd05c'],
  [{ ears: 'round', fur: '#a8b3c4', mouth: 'smile', eyes: 'calm' }, 'leaf', ''],
  [{ hair: 'short', tone: brown, shirt: '#ffb23e', eyes: 'big', mouth: 'tongue' }, 'beanie', '#3f9fe0'],
  [{ ears: 'cat', fur: '#f4f1ee', coat: 'patch', eyes: 'wink' }, 'bow', '#3f9fe0'],
  [{ hair: 'bun', tone: black, shirt: '#f0b03c', eyes: 'happy' }, 'none', ''],
  [{ ears: 'floppy', fur: '#c98a52', eyes: 'big', mouth: 'tongue' }, 'cap', '#f5594e'],
  [{ hair: 'side', tone: grey, shirt: '#39455c', eyes: 'open', beard: true }, 'glasses', '#7a5a2a'],
  [{ ears: 'long', fur: '#c9a27c', eyes: 'happy' }, 'straw', '#ff8f6b'],
  [{ hair: 'tails', tone: pink, shirt: '#ffffff', eyes: 'big', mouth: 'open' }, 'bow', '#9a7be0'],
  [{ ears: 'round', fur: '#fbf8f2', coat: 'panda' }, 'phones', '#ff8f6b'],
  [{ hair: 'spiky', tone: black, skin: tan, shirt: '#2f7d6a', mouth: 'grin' }, 'headband', '#e2452f'],
  [{ ears: 'pig', fur: '#ff9fae', eyes: 'open' }, 'crown', ''],
  [{ hair: 'curly', tone: grey, shirt: '#d05c86', eyes: 'happy', mouth: 'smile' }, 'glasses', '#8d5bb5'],
  [{ ears: 'none', fur: '#8fd06a', coat: 'frog' }, 'party', '#f5594e'],
  [{ hair: 'bob', tone: violet, shirt: '#2f3b52', eyes: 'wink' }, 'none', ''],
  [{ ears: 'cat', fur: '#ef7f3a', coat: 'mask', light: '#fff1e0' }, 'shades', ''],
  [{ hair: 'quiff', tone: auburn, shirt: '#5aa6ff', mouth: 'open' }, 'none', ''],
  [{ ears: 'mouse', fur: '#e8c9a8', eyes: 'happy' }, 'flower', '#ff6f91'],
  [{ hair: 'fringe', tone: blond, shirt: '#ff8f6b', eyes: 'happy' }, 'headband', '#37b5a0'],
  [{ ears: 'cat', fur: '#f6a24a', coat: 'tiger', mouth: 'open' }, 'headband', '#e2452f'],
  [{ hair: 'short', tone: black, skin: deep, shirt: '#ffd05c', mouth: 'grin' }, 'phones', '#37b5a0'],
  [{ ears: 'none', fur: '#39455c', coat: 'penguin' }, 'beanie', '#ffb23e'],
  [{ hair: 'braids', tone: black, shirt: '#f07aa6', eyes: 'big' }, 'none', ''],
  [{ ears: 'horns', fur: '#c98a52', coat: 'blaze', light: '#fff4e2' }, 'none', ''],
  [{ hair: 'side', tone: black, shirt: '#8d5bb5', eyes: 'calm' }, 'straw', '#8d5bb5'],
  [{ ears: 'long', fur: '#d9def0', eyes: 'open' }, 'glasses', '#5c6bd0'],
  [{ hair: 'long', tone: blond, shirt: '#ff6f91', eyes: 'big', mouth: 'open' }, 'crown', ''],
  [{ ears: 'round', fur: '#8c5a3a', coat: 'mask', light: '#f0d0a8' }, 'scarf', '#37b5a0'],
  [{ hair: 'bald', tone: grey, shirt: '#e2452f', eyes: 'calm' }, 'none', ''],
  [{ ears: 'none', fur: '#7fc8f0', coat: 'bird', eyes: 'open' }, 'cap', '#ffb23e'],
  [{ hair: 'bun', tone: auburn, shirt: '#37b5a0', eyes: 'big' }, 'glasses', '#e2452f'],
  [{ ears: 'floppy', fur: '#f6f0e6', coat: 'patch', mouth: 'tongue', eyes: 'happy' }, 'none', ''],
  [{ hair: 'spiky', tone: auburn, shirt: '#39455c', eyes: 'wink', mouth: 'open' }, 'none', ''],
  [{ ears: 'tuft', fur: '#c9b8a2', coat: 'owl', eyes: 'open' }, 'none', ''],
  [{ hair: 'bob', tone: brown, skin: tan, shirt: '#63b04f', eyes: 'happy', mouth: 'open' }, 'beanie', '#ff6f91'],
  [{ ears: 'cat', fur: '#6d5b8f', coat: 'mask', light: '#ece2ff', eyes: 'big' }, 'none', ''],
  [{ hair: 'short', tone: blond, shirt: '#e08a2e', eyes: 'open' }, 'cap', '#5c6bd0'],
  [{ ears: 'pig', fur: '#ffc6a8', eyes: 'wink' }, 'straw', '#3f9fe0'],
  [{ hair: 'curly', tone: black, skin: deep, shirt: '#f5594e', eyes: 'big', mouth: 'grin' }, 'none', ''],
  [{ ears: 'round', fur: '#f2b04a', coat: 'mane', eyes: 'happy', mouth: 'open' }, 'crown', ''],
  [{ hair: 'tails', tone: brown, shirt: '#5aa6ff', eyes: 'happy' }, 'flower', '#ffffff'],
  [{ ears: 'side', fur: '#7d5a44', coat: 'mask', light: '#ffdcb5', eyes: 'wink' }, 'party', '#37b5a0'],
  [{ hair: 'quiff', tone: grey, shirt: '#2f3b52', eyes: 'open' }, 'monocle', ''],
  [{ ears: 'round', fur: '#a8d8c8', eyes: 'big' }, 'none', ''],
  [{ hair: 'long', tone: violet, shirt: '#ffd05c', eyes: 'open' }, 'glasses', '#333333'],
  [{ ears: 'horns', fur: '#ffffff', eyes: 'happy' }, 'scarf', '#e2452f'],
  [{ hair: 'fringe', tone: black, shirt: '#37b5a0', eyes: 'big', mouth: 'cat' }, 'beanie', '#ffd05c'],
  [{ ears: 'cat', fur: '#3f414c', eyes: 'big' }, 'bow', '#ffd05c'],
  [{ hair: 'side', tone: auburn, shirt: '#f07aa6', mouth: 'open' }, 'shades', ''],
  ['host', 'crown', ''],
];

const grounds = ['#ffb86b', '#7cc7f2', '#a4d977', '#f59ab2', '#b7a2f0', '#ffd25e', '#6fd3bd', '#f58a6f', '#9fb6f5', '#e6c48f'];

function drawHead(ctx: Ctx, [who, extraKind, extraColor]: Row, index: number) {
  const roll = dice(index + 11);
  const ground = grounds[(index * 7 + (index >> 3)) % grounds.length];
  ctx.fillStyle = linear(ctx, 0, 0, 100, 100, lighter(ground, 0.3), ground, darker(ground, 0.16)) as never;
  ctx.fillRect(0, 0, 100, 100);
  for (let i = 0; i < 4; i++) disc(ctx, roll() * 100, roll() * 70, 8 + roll() * 20, 'rgba(255,255,255,.13)');
  clipped(
    ctx,
    () => ctx.rect(0, 0, 100, 100),
    () => {
      if (who === 'host') {
        at(ctx, 50, 62, () => host(ctx, { leftArm: 'none', rightArm: 'none', legs: false }), { scale: 0.26 });
        if (extraKind !== 'none') at(ctx, 0, 0, () => extra(ctx, extraKind, extraColor, 15, 40));
        return;
      }
      const isPerson = 'hair' in who;
      shadowed(ctx, 'rgba(40,20,40,.3)', 6, 2, () => oval(ctx, 50, 58, 32, 30, darker(ground, 0.3)));
      if (isPerson) person(ctx, who);
      else animal(ctx, who);
      const tall = !isPerson && (who.ears === 'long' || who.coat === 'frog');
      extra(ctx, extraKind, extraColor || '#e2452f', isPerson ? 18 : tall ? 26 : 25, isPerson ? 54 : 52);
    },
  );
}

/** `head_1.png` and on: what players without a picture of their own look like. */
export function drawHeads(): OutFile[] {
  return rows.map((row, i) => ({
    path: `head_${i + 1}.png`,
    data: png(
      paint(100, 100, 1.4, ctx => drawHead(ctx, row, i)),
      128,
    ),
  }));
}
