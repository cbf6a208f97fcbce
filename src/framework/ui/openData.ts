import type { Prefab } from '../../engine';
import type { prefabs } from '../../generated/prefabs';
import type { commonPrefabs, OpenOptions } from './UIEnum';

type PrefabName = keyof typeof prefabs;

/** A window's file name without its ending. */
export type WindowName = PrefabName extends `${infer Name}.prefab` ? Name : never;

type ViewOf<N extends PrefabName> = Awaited<ReturnType<(typeof prefabs)[N]>>['default'] extends Prefab<infer V> ? V : never;
type NameOf<N> = N extends keyof typeof commonPrefabs ? (typeof commonPrefabs)[N] : N;
type DataOf<N> = N extends PrefabName ? (ViewOf<N> extends { show(data: infer D): void } ? D : any) : any;

/** The compiler names it where a file name belongs to no window. A new one is known as soon as `npm run dev`, `types` or a test has listed it. */
interface NamesNoWindow {
  file: never;
}

/** `N` itself, unless it is a literal that names no window. */
export type Openable<N> = string extends N ? N : N extends PrefabName ? N : NamesNoWindow;

/** What a view wants to be opened with, by its file name or common id; `any` for a name that is only known while the game runs. */
export type OpenData<N> = DataOf<NameOf<N>>;

type NeedsData<N> = undefined extends OpenData<N> ? false : void extends OpenData<N> ? false : true;

/** The data of an open and what else it may say; a view that needs none is opened by its name alone. */
export type OpenArgs<N> =
  NeedsData<N> extends true ? [data: OpenData<N>, options?: OpenOptions<never>] : [data?: OpenData<N>, options?: OpenOptions<never>];

/** The same as one record. */
export type OptionArgs<N> =
  NeedsData<N> extends true ? [options: OpenOptions<OpenData<N>> & { data: OpenData<N> }] : [options?: OpenOptions<OpenData<N>>];
