import { beforeEach, expect, it } from 'vitest';
import { MsgCenter } from '../event/MsgCenter';
import { sdkconst } from '../sdkconst';
import { GameBusyCheckManager } from './GameBusyCheckManager';
import { LazyLoadManager } from './LazyLoadManager';

let manager: LazyLoadManager;
/** Files that are being fetched, in order, with how each ends. */
let fetching: [string, (error: Error | null) => void][];
let fetched: string[];

const idle = () => sdkconst.msgCenter.notify(GameBusyCheckManager.IS_NOT_BUSSY);
const busy = () => sdkconst.msgCenter.notify(GameBusyCheckManager.IS_BUSSY);
const finish = (error: Error | null = null) => {
  const [file, done] = fetching.shift()!;
  fetched.push(file);
  done(error);
};

beforeEach(() => {
  fetching = [];
  fetched = [];
  const preload = (file: string, _type: unknown, _progress: unknown, done: (error: Error | null) => void) => fetching.push([file, done]);
  Object.assign(sdkconst, { msgCenter: new MsgCenter(), assetManager: { preload } });
  manager = new LazyLoadManager();
  manager.init();
});

it('fetches one file at a time, from the end, only while the app is idle', () => {
  const files = ['a', 'b', 'c'];
  manager.addLazyLoad('job', 1, files);
  expect(fetching).toHaveLength(0);
  idle();
  idle();
  expect(fetching).toHaveLength(1);
  busy();
  finish();
  expect(fetching).toHaveLength(0);
  idle();
  expect(manager.hasInWaitList('job')).toBe(true);
  finish();
  finish();
  expect([fetched, manager.hasInWaitList('job')]).toEqual([['c', 'b', 'a'], false]);
  expect(files).toHaveLength(3);
});

it('prefers the most urgent job, of equal ones the last', () => {
  idle();
  manager.addLazyLoad('low', 1, ['low1', 'low2']);
  manager.addLazyLoad('first', 5, ['first']);
  manager.addLazyLoad('last', 5, ['last']);
  manager.addLazyLoad('last', 5, ['replaced', 'last']);
  while (fetching.length > 0) finish();
  expect(fetched).toEqual(['low2', 'first', 'last', 'replaced', 'low1']);
});

it('gives a job up after five failures and goes on with the next', () => {
  manager.addLazyLoad('next', 1, ['next']);
  manager.addLazyLoad('broken', 2, ['never', 'broken', 'good']);
  idle();
  finish();
  for (let i = 0; i < 5; i++) finish(new Error('no file'));
  finish();
  expect(fetched).toEqual(['good', 'broken', 'broken', 'broken', 'broken', 'broken', 'next']);
  expect(fetching).toHaveLength(0);
});
