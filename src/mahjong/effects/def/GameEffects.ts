import type { EffectConfig } from './EffectConfig';

/** By effect id: the table's, the common ones, or the game's own numbers for fans and ways to win. */
type ByEffect<T> = Readonly<Record<number, T | undefined>>;

/** What a game's effects have of their own. */
export interface GameEffects {
  /** Effects that the game plays as another one. */
  readonly remap?: ByEffect<number>;
  /** The common effects that the game's own numbers stand for. */
  readonly toCommon?: ByEffect<number>;
  /** In place of the common look. */
  readonly looks?: ByEffect<EffectConfig>;
  /** In place of the common sound: one of the files. */
  readonly sounds?: ByEffect<readonly string[]>;
  /** Lines that the table's dialect has for them, in place of any sound. */
  readonly spoken?: ByEffect<string>;
  /** Pictures of names, for effects without a look: what their files begin with, and what follows. */
  readonly names?: { readonly prefix: string; readonly slots: ByEffect<string> };
}
