import { expect, it } from 'vitest';
import { host } from '../../host';
import { roomHistory, type RoomResult } from './RoomResult';

const room = (tableId: number, endedAt: number): RoomResult => ({ tableId, endedAt, gameType: 1, hands: 4, ownerId: '1', players: [] });

it('remembers each room once, the latest first, beside what an earlier client has left', () => {
  host.storage.set('fdtable_history', JSON.stringify([null, { tableid: 7 }, room(100001, 0)]));
  for (let told = 0; told < 2; told++) roomHistory.add(room(100002, 1000));
  expect(roomHistory.get()).toEqual([room(100002, 1000), room(100001, 0)]);
});
