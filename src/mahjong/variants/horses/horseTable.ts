import { COMMON_FITTINGS } from '../../table/fittings';
import type { TableSetup } from '../../table/TableSetup';
import { HandEnd } from '../../table/play/HandEnd';
import { OneSuitLight } from '../../table/play/OneSuitLight';
import { view } from '../../../framework/ui/view';
import { HorseHandView } from './HorseHandView';
import { HorseReveal, revealTree } from './HorseReveal';
import type { PlayPart } from '../../table/play/PlayPart';
import type { Ctor } from '../../../engine';
import { HorseWins } from './HorseWins';

/** A table with horses: the animation that opens the reveal, and the parts that only this game has. */
export const horseTable = (title: string, ...own: Ctor<PlayPart>[]): TableSetup => ({
  // nothing is exchanged
  widgets: { ...COMMON_FITTINGS, exchangeAnim: undefined },
  extras: [view('horseReveal', HorseReveal, () => revealTree(title))],
  parts: [HorseWins, HandEnd, OneSuitLight, ...own],
  ownHand: HorseHandView,
});
