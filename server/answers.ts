import type { Answers } from '../src/network/def/answers';

type Loose<T> = T extends readonly (infer E)[] ? readonly Loose<E>[] : T extends object ? { readonly [K in keyof T]?: Loose<T[K]> } : T;

/** What an answer may carry. The client has a default for whatever is left out. A name that is only known at run time may carry anything. */
export type Sent<N extends string> = N extends keyof Answers
  ? Loose<Omit<Answers[N], '@type'>>
  : string extends N
    ? Record<string, unknown>
    : never;

/** Sends a player an answer by its full name, such as "cproto.EnterGameAck". Fields in `beside` stand next to it, not inside. */
export type Send = <N extends string>(uid: string, name: N, fields: Sent<N>, beside?: Record<string, unknown>) => void;
