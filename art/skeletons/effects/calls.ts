import { Rig } from '../rig';
import type { Makers } from '../load';
import { call, type Call } from './shows';

type Row<T> = [animation: string, show: T];
const rig = <T>(name: string, show: (rig: Rig, animation: string, row: T) => void, rows: Row<T>[]) => {
  const made = new Rig(name, 1.2);
  for (const [animation, row] of rows) show(made, animation, row);
  return made;
};

const actions: Row<Call>[] = [
  ['chi', { word: '吃', tone: 'blue' }],
  ['peng', { word: '碰', tone: 'jade' }],
  ['gang', { word: '杠', tone: 'gold' }],
  ['hu', { word: '胡', tone: 'red' }],
  ['zimo', { word: '自摸', tone: 'red' }],
  ['qiangganghu', { word: '抢杠胡', tone: 'red' }],
];

export default {
  gangpenghuzimo: () => rig('gangpenghuzimo', call, actions),
} satisfies Makers;
