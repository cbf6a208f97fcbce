import { beforeEach, expect, it } from 'vitest';
import { type Asker, Turns } from './Turns';

let turns: Turns;
/** Work in the order in which it was begun; calling one ends it. */
let begun: string[];
let finish: (() => void)[];

beforeEach(() => {
  turns = new Turns(1);
  begun = [];
  finish = [];
});

const asker = (address: string): Asker => ({ address, isOpen: true });
const ask = (who: Asker, what: string) =>
  turns.take(who, () => {
    begun.push(what);
    return new Promise<string>(resolve => finish.push(() => resolve(what)));
  });
async function workOff(): Promise<string[]> {
  for (let done = 0; done < finish.length; done++) {
    finish[done]!();
    await new Promise(setImmediate);
  }
  return begun;
}

it('lets addresses take turns, and behind one address whoever has had the fewest', async () => {
  const [flood, pupil, other] = [asker('school'), asker('school'), asker('home')];
  for (const guess of ['guess 1', 'guess 2', 'guess 3', 'guess 4']) void ask(flood, guess);
  void ask(pupil, 'pupil');
  void ask(other, 'other');
  void ask(other, 'other again');
  expect(await workOff()).toEqual(['guess 1', 'pupil', 'other', 'guess 2', 'other again', 'guess 3', 'guess 4']);
});

it('takes nobody’s turn who has gone, and goes on after a failure', async () => {
  const [gone, there] = [asker('a'), asker('a')];
  const failing = turns.take(there, () => Promise.reject(new Error('failed')));
  const answers = [ask(gone, 'gone'), ask(there, 'there')];
  gone.isOpen = false;
  await expect(failing).rejects.toThrow('failed');
  await new Promise(setImmediate);
  expect(await workOff()).toEqual(['there']);
  expect(await Promise.all(answers)).toEqual([undefined, 'there']);
  void ask(there, 'later');
  expect(begun).toEqual(['there', 'later']);
});
