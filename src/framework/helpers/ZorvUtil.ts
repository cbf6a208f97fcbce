import { Utils } from '../utils/dateFormat';
import * as amounts from './amounts';
import * as avatars from './avatars';
import * as data from './data';
import * as hold from './holdMessages';
import * as nodes from './nodes';
import * as pictures from './pictures';
import * as platform from './platform';
import * as texts from './texts';
import { showToast } from './toast';

/** The small helpers that views share, under one name. */
export const ZorvUtil = {
  ...texts,
  ...amounts,
  ...avatars,
  ...data,
  ...hold,
  ...nodes,
  ...pictures,
  ...platform,
  showToast,

  /** Set by a sign-up: the next table shows the table-forming view. */
  isSingUp: false,

  log: (...values: unknown[]): void => console.log(`【${Utils.dateFormat('HH:MM:SS', new Date())}】`, ...values),

  // Switches that a server could drive; here they are fixed.
  getChargeOpen: (): boolean => true,
  getRemoteValueStr: (_key: string, fallback = ''): string => fallback,
  isNewFD: (): boolean => false,

  /** Prefabs of the table-forming view, which result windows leave open when they close the others. */
  getZuzhuoView: (): string[] => ['zuZhuo.prefab'],
};
