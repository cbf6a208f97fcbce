import { expect, test } from 'vitest';
import { MahjongDef } from '../../../src/mahjong/model/def/MahjongDef';
import { TestTable } from '../../testing/TestTable';
import { tile } from '../../testing/tiles';
import type { RoomOptions } from '../values';

const { REQUEST_TYPE_WIN: WIN, REQUEST_TYPE_GANG: KONG, REQUEST_TYPE_DISCARD_TILE: DISCARD } = MahjongDef;

interface Course {
  hands: string[];
  missing: number[];
  draws: string;
  wallCount?: number;
  rules?: RoomOptions;
  /** Seat, what it does, and with which tile. */
  acts: [seat: number, type: number, tile?: string][];
  /** Reason and change by seat, in score bases. */
  paid: [reason: number, scores: number[]][];
}

const COURSES: Record<string, Course> = {
  'who has won pays for no later win': {
    hands: ['1379w 2468w 1379t 5t 9t', '123456789w 11t 34t', '123456789b 22b 78t', '2468b 13579b 2468t'],
    missing: [2, 2, 0, 0],
    draws: '9t',
    acts: [
      [0, DISCARD, '5t'],
      [1, WIN],
      [2, WIN],
    ],
    paid: [
      [0, [-1, 1, 0, 0]],
      [0, [-2, 0, 4, -2]],
    ],
  },
  'who gives the tile of a kong pays alone for the win after it, and the others a part of the kong, where the room has it so': {
    hands: ['1379t 2468t 13579w 6w', '1379w 2468w 24579b', '111t 234567b 99b 78t', '13579w 2468w 1368b'],
    missing: [2, 1, 0, 1],
    draws: '9t',
    rules: { liangmen: 0, chagua: 1, diankhsdp: 1 },
    acts: [
      [0, DISCARD, '1t'],
      [2, KONG, '1t'],
      [2, WIN],
    ],
    paid: [
      [3, [-2, -1, 4, -1]],
      [0, [-4, 0, 4, 0]],
    ],
  },
  'who deals in right after a kong hands its money over': {
    hands: ['1111w 456789w 1t 3t 7t 9t', '123456789b 66t 34t', '234567b 888b 99t 1t 8t', '444w 555w 666w 77t 88t'],
    missing: [2, 0, 0, 2],
    draws: '5t',
    acts: [
      [0, KONG, '1w'],
      [0, DISCARD, '5t'],
      [1, WIN],
    ],
    paid: [
      [1, [6, -2, -2, -2]],
      [0, [-2, 2, 0, 0]],
      [6, [-6, 6, 0, 0]],
    ],
  },
  'with an empty wall who isn’t ready gives back his kong’s money and pays who is': {
    hands: ['1111w 2468w 1379t 57t', '123456789b 66t 34t', '13579b 13579t 24b 8t', '2468w 2468t 33579w'],
    missing: [2, 0, 0, 2],
    draws: '9t',
    wallCount: 1,
    acts: [
      [0, KONG, '1w'],
      [0, DISCARD, '9t'],
    ],
    paid: [
      [1, [6, -2, -2, -2]],
      [4, [-6, 2, 2, 2]],
      [5, [-1, 3, -1, -1]],
    ],
  },
};

test.each(Object.entries(COURSES))('blood-battle: %s', (_name, { hands, missing, draws, wallCount, rules, acts, paid }) => {
  const table = TestTable.inPlay(hands, missing, draws, { gameType: 'mjsc', wallCount, rules });
  for (const [seat, type, named] of acts) table.act(seat, type, named ? tile(named) : undefined);
  const changes = table.heard[0]!.filter(({ name }) => name === 'pbmj.MJScoreChangeAck').map(({ fields }) => fields);
  expect(changes.map(({ score_reason, scores }) => [score_reason, (scores as number[]).map(score => score / 100)])).toEqual(paid);
});
