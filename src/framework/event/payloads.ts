import type { GameBusyCheckManager } from '../asset/GameBusyCheckManager';
import type { UIStateData, UIStateType } from '../ui/UIEnum';

/**
 * What the events of the bus carry, by their names. The file that defines an event adds its row:
 * `declare module '../framework/event/payloads' { interface EventPayloads { [MY_EVENT]: { seat: number } } }`.
 * void stands for nothing; a tuple reaches the listeners as separate arguments.
 */
export interface EventPayloads {
  [UIStateType.Open]: UIStateData;
  [UIStateType.Close]: UIStateData;
  [GameBusyCheckManager.IS_BUSSY]: void;
  [GameBusyCheckManager.IS_NOT_BUSSY]: void;
}

/** A name that is put together while the game runs; the compiler knows nothing of its payload. */
type IsDynamic<E> = string extends E ? true : false;

/** The compiler names it where an event has no row above, nor, for what the server says, in `network/def/payloads.ts`. */
interface HasNoRowInEventPayloads {
  row: never;
}

/** `E` itself when the event has a row, else nothing that fits. */
export type Known<E> = IsDynamic<E> extends true ? E : E extends keyof EventPayloads ? E : HasNoRowInEventPayloads;

type PayloadOf<E> = IsDynamic<E> extends true ? any : E extends keyof EventPayloads ? EventPayloads[E] : never;

/** What `notify` is given after the event's name. */
export type PayloadArgs<E> =
  void extends PayloadOf<E>
    ? [payload?: PayloadOf<E>]
    : undefined extends PayloadOf<E>
      ? [payload?: PayloadOf<E>]
      : [payload: PayloadOf<E>];

type ArgsOf<P> = P extends readonly unknown[] ? P : [payload: P];

/** A listener of an event; it may leave out what it doesn't need. */
export type Listener<E> = (...args: ArgsOf<PayloadOf<E>>) => unknown;
