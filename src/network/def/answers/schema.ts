/** Describes one member of an answer: its kind and what stands in for it when the server leaves it out. `T` is its type once normalised. */
export interface SchemaNode<T = unknown> {
  readonly type: 'object' | 'array' | 'string' | 'number' | 'boolean';
  /** Declared fields of an object. */
  readonly properties?: Record<string, SchemaNode>;
  /** What stands under every other key; makes the object a map. */
  readonly additionalProperties?: SchemaNode;
  readonly element?: SchemaNode;
  readonly default?: unknown;
  /** Carries `T` for the compiler; never set. */
  readonly shape?: T;
}

type Fields = Record<string, SchemaNode>;

/** The normalised form of what a node describes. */
export type Normalised<N> = N extends SchemaNode<infer T> ? T : never;
export type RecordOf<F extends Fields> = { -readonly [K in keyof F]: Normalised<F[K]> };

export const text: SchemaNode<string> = { type: 'string', default: '' };
export const number: SchemaNode<number> = { type: 'number', default: 0 };
export const flag: SchemaNode<boolean> = { type: 'boolean', default: false };
/** An object that stays exactly as received. */
export const freeObject: SchemaNode<Record<string, unknown>> = { type: 'object', default: {} };

export const list = <T>(element: SchemaNode<T>): SchemaNode<T[]> => ({ type: 'array', element, default: [] });

/** Keys are ids as decimal text unless said otherwise. */
export const map = <T>(value: SchemaNode<T>): SchemaNode<Record<string, T>> => ({
  type: 'object',
  additionalProperties: value,
  default: {},
});

export const record = <F extends Fields>(properties: F): SchemaNode<RecordOf<F>> => ({ type: 'object', properties, default: {} });

/** Stays absent when the server leaves it out. */
export function noDefault<T>(node: SchemaNode<T>): SchemaNode<T | undefined> {
  return { ...node, default: undefined };
}

/** A whole answer: a record that keeps its "@type". */
export const answer = <F extends Fields>(properties: F) => record({ '@type': text, ...properties });
