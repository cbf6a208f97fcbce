export function findChromium(): string;
export function ensureChromium(): Promise<void>;
export function ensureAssets(): Promise<void>;
