export function findChromium(): string;
export const serverEnv: { UV_THREADPOOL_SIZE: string };
export function ensureChromium(): Promise<void>;
export function ensureAssets(): Promise<void>;
