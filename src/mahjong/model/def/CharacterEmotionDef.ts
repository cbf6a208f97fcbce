/** Ids of the emotions that players send at the table; they travel as `emote_id`. */
const id = {
  EMOTION_ID_VICTORY: 1,
  EMOTION_ID_COLD_SWEAT: 2,
  EMOTION_ID_ANGRY: 3,
  EMOTION_ID_SNICKER: 4,
  EMOTION_ID_ZHAXIN: 5,
  EMOTION_ID_SHAOXIANG: 6,
  MAGIC_EMOTION_ID_KISS: 101,
  MAGIC_EMOTION_ID_SLING: 102,
  MAGIC_EMOTION_ID_CHEER: 103,
  PAYMENT_EMOTION_ID_BOXING: 104,
} as const;

/** A magic emotion flies to another seat; its id names the view that plays it. */
const SRC_LIST: Readonly<Record<number, string | undefined>> = {
  [id.MAGIC_EMOTION_ID_KISS]: 'emotionEffectKissView_v2',
  [id.MAGIC_EMOTION_ID_SLING]: 'emotionEffectSlingView_v2',
  [id.MAGIC_EMOTION_ID_CHEER]: 'emotionEffectCheerView',
  [id.PAYMENT_EMOTION_ID_BOXING]: 'emotionEffectBoxingView_v2',
};

export const CharacterEmotionDef = {
  ...id,
  SRC_LIST,
  /** Offered in every game, in the order of the buttons on the player's own card. */
  EMOTION_IDS_CHAT0: [id.EMOTION_ID_VICTORY, id.EMOTION_ID_COLD_SWEAT, id.EMOTION_ID_ANGRY, id.EMOTION_ID_SHAOXIANG],
} as const;

export function isMagicEmotion(emotion: number): boolean {
  return SRC_LIST[emotion] !== undefined;
}

/** A normal emotion plays on its sender's own seat. */
export function isNormalEmotion(emotion: number): boolean {
  return emotion >= id.EMOTION_ID_VICTORY && emotion <= id.EMOTION_ID_SHAOXIANG && emotion !== id.EMOTION_ID_SNICKER;
}
