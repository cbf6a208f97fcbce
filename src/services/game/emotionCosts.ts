import { Base642Json } from '../../framework/utils/StringUtil';
import { type EmotionCostInfo, type EmotionCosts, noEmotionCosts } from '../data/GameData';

const record = (value: unknown): EmotionCosts => (typeof value === 'object' && value !== null ? (value as EmotionCosts) : {});

/** The prices of a table's emotions, from their Base64 JSON. What can't be read makes them free of charge. */
export function readEmotionCosts(text: string | undefined): EmotionCostInfo {
  const parsed = text ? Base642Json<{ enabled?: unknown; self?: unknown; other?: unknown }>(text) : null;
  if (typeof parsed !== 'object' || parsed === null) return noEmotionCosts();
  const self = record(parsed.self);
  const other = record(parsed.other);
  return { enabled: parsed.enabled === true, self, other, flat: { ...self, ...other } };
}
