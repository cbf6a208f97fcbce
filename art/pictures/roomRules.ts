import { palette, ramps } from '../palette';
import { atlas, type Picture } from '../pipeline/atlas';
import { at, box, disc, down, line, shadowed, word, type Ctx } from '../pipeline/draw';
import { block } from './surfaces';

/* With what friends set up the rules of their room, and the ticket that tells them. */

/** A little tile that stands for a hand of the room. */
const hand = (name: string, face: string[], lip: string): Picture => ({
  name: `ticket_hand_${name}`,
  size: [32, 48],
  draw: ctx => {
    shadowed(ctx, 'rgba(60,20,0,.5)', 4, 2, () => box(ctx, 2, 7, 28, 37, 6, lip));
    box(ctx, 2, 3, 28, 37, 6, down(ctx, 3, 40, ...face));
    word(ctx, '中', 16, 21, { size: 25, family: 'brush', fill: '#c62d28' });
  },
});

function digitTile(ctx: Ctx) {
  shadowed(ctx, 'rgba(40,28,8,.4)', 8, 5, () => box(ctx, 5, 14, 74, 92, 12, palette.jadeDeep));
  box(ctx, 5, 10, 74, 95, 12, palette.jadeDeep);
  box(ctx, 5, 8, 74, 95, 12, palette.jade);
  box(ctx, 5, 2, 74, 95, 12, down(ctx, 2, 97, '#ffffff', palette.ivory, '#f0e5cb'), 'rgba(120,95,50,.25)', 1);
}

const pictures: Picture[] = [
  {
    // all answers to one question lie in it
    name: 'choice_track',
    size: [64, 64],
    border: [24, 24, 24, 24],
    draw: ctx => {
      box(ctx, 0.5, 0.5, 63, 63, 20, palette.ivoryDeep);
      box(ctx, 1.5, 1.5, 61, 61, 19, undefined, down(ctx, 0, 64, 'rgba(107,60,8,.28)', 'rgba(107,60,8,.08)'), 2.5);
    },
  },
  { name: 'choice_on', size: [64, 74], border: [24, 28, 24, 30], draw: ctx => block(ctx, 64, 74, ramps.jade, { r: 15, lip: 4 }) },
  { name: 'rule_off', size: [64, 64], border: [24, 24, 24, 24], draw: ctx => box(ctx, 0, 0, 64, 64, 18, palette.ivoryDeep) },
  {
    name: 'rule_on',
    size: [64, 64],
    border: [24, 24, 24, 24],
    draw: ctx => box(ctx, 1.5, 1.5, 61, 61, 17, '#cfeee0', palette.jade, 3),
  },
  {
    name: 'rules_more',
    size: [64, 82],
    border: [24, 30, 24, 34],
    draw: ctx => {
      box(ctx, 0.5, 6, 63, 75.5, 20, '#d9a441');
      box(ctx, 1.5, 1.5, 61, 74, 19, down(ctx, 0, 76, '#fff6da', '#ffe7a8'), '#e9b95c', 2.5);
    },
  },
  { name: 'rule_chip', size: [44, 36], border: [18, 17, 18, 17], draw: ctx => box(ctx, 0, 0, 44, 36, 18, palette.ivory) },
  {
    name: 'game_chosen',
    size: [64, 64],
    border: [26, 26, 26, 26],
    draw: ctx => {
      shadowed(ctx, palette.gold, 8, 0, () => box(ctx, 6, 6, 52, 52, 18, undefined, palette.gold, 4));
      box(ctx, 6, 6, 52, 52, 18, undefined, palette.gold, 4);
    },
  },

  { name: 'ticket_digit', size: [84, 114], draw: digitTile },
  hand('played', ['#ffffff', palette.ivory, palette.ivoryDeep], palette.jadeDeep),
  hand('running', ['#fff6cf', palette.gold], '#a3641a'),
  {
    name: 'ticket_hand_open',
    size: [32, 48],
    draw: ctx => box(ctx, 3, 4, 26, 36, 6, 'rgba(90,40,0,.22)', 'rgba(255,240,200,.45)', 2),
  },
  { name: 'ticket_chip', size: [60, 50], border: [26, 24, 26, 24], draw: ctx => box(ctx, 0, 0, 60, 50, 25, palette.ivoryDeep) },
  {
    name: 'ticket_chip_main',
    size: [60, 50],
    border: [26, 24, 26, 24],
    draw: ctx => box(ctx, 0, 0, 60, 50, 25, down(ctx, 0, 50, '#6fe0b4', [0.55, palette.jade], [1, palette.jadeDeep])),
  },
  { name: 'ticket_tear', size: [6, 12], draw: ctx => disc(ctx, 3, 6, 2.6, 'rgba(107,60,8,.3)') },
  {
    name: 'ticket_clock',
    size: [36, 36],
    draw: ctx =>
      at(ctx, 18, 18, () => {
        disc(ctx, 0, 0, 14.5, '#ffffff', palette.goldDeep, 4);
        line(ctx, 'M0-8V0L6 4', palette.goldInk, 3.5);
      }),
  },
];

export const drawRoomRules = () => atlas('room_rules', pictures);
