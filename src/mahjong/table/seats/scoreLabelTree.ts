import { node } from '../../../engine';
import { text } from '../../../framework/ui/kit';
import { ScoreLabel } from './ScoreLabel';
import { alive } from '../../../framework/ui/view';
import { SIDES } from './seatPlaces';

const HEIGHT = 60;

/** A gain is golden, a loss blue. */
export const labelTree = () =>
  node('scoreLabel', {}, [
    text('plus', '', { font: 'num_gold.fnt', fontSize: 54, lineHeight: HEIGHT }),
    text('minus', '', { font: 'num_blue.fnt', fontSize: 48, lineHeight: HEIGHT }),
  ]);

/** A score for each side. */
export const scoreLabels = <const N extends string>(name: N) =>
  node(name, {}, SIDES.map(side => Object.assign(alive(ScoreLabel, labelTree(), { side }), { name: `score${side}` })) as []);
