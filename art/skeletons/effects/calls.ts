import { Rig } from '../rig';
import type { Makers } from '../load';
import { call, type Call } from './shows';

const actions: [animation: string, call: Call][] = [
  ['chi', { word: '吃', tone: 'blue' }],
  ['peng', { word: '碰', tone: 'jade' }],
  ['gang', { word: '杠', tone: 'gold' }],
  ['hu', { word: '胡', tone: 'red' }],
  ['zimo', { word: '自摸', tone: 'red' }],
  ['qiangganghu', { word: '抢杠胡', tone: 'red' }],
];

function calls(): Rig {
  const rig = new Rig('gangpenghuzimo', 1.2);
  for (const [animation, row] of actions) call(rig, animation, row);
  return rig;
}

export default { gangpenghuzimo: calls } satisfies Makers;
