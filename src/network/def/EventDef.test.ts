import { expect, it } from 'vitest';
import { EventId } from './EventDef';

it('tells every event of the app by a name of its own', () => {
  expect(new Set(Object.values(EventId)).size).toBe(Object.keys(EventId).length);
});
