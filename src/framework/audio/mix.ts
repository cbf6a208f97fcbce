/**
 * How loud things sound together. The recordings are level with each other; voices lie above tiles and coins, these above music.
 * `npm run bench -- sound` measures the result.
 */
export const VOICE_VOLUME = 1;
export const MUSIC_VOLUME = 0.4;
const EFFECT_VOLUME = 0.55;
/** Fanfares and coins make room for a call. */
const UNDER_CALL = 0.4;
/** More than a hand ever needs at once; a device may have few players. */
export const MAX_EFFECTS = 6;

/** The more sound already, the less each new one adds. */
export const effectVolume = (sounding: number): number => EFFECT_VOLUME / Math.sqrt(1 + sounding);
export const roomForCall = (isCalling: boolean): number => (isCalling ? UNDER_CALL : 1);
