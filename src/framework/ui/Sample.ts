import type { Node } from '../../engine';

/** What a view is opened with when it is looked at alone. Lies beside its prefab as "<prefab name>.sample.ts". */
export interface Sample {
  data?: object | (() => object);
  /** Fills the services that the view reads. */
  prepare?(): void;
  /** Does with the view, once it shows, what others do with it in the game. */
  play?(view: Node): void;
  /** The same window with other data, by a short name: `?view=landResult&state=empty`. */
  states?: Record<string, Omit<Sample, 'states'>>;
}
