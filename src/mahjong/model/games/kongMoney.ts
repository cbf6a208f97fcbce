import { ScoreReason } from '../def/TableNumbers';

const { CONCEALED_KONG, ADDED_KONG, EXPOSED_KONG } = ScoreReason;

/** What the money for a kong is called, by its `ScoreReason`: for who gets it and for who pays it. */
export type KongMoneyNames = Readonly<Record<number, readonly [gained: string, lost: string]>>;

export const BY_KONG: KongMoneyNames = {
  [CONCEALED_KONG]: ['暗杠', '被暗杠'],
  [ADDED_KONG]: ['补杠', '被补杠'],
  [EXPOSED_KONG]: ['直杠', '点杠'],
};

/** In games where it rains and blows at a kong. */
export const RAIN_AND_WIND: KongMoneyNames = {
  [CONCEALED_KONG]: ['下雨', '被下雨'],
  [ADDED_KONG]: ['刮风', '被刮风'],
  [EXPOSED_KONG]: ['刮风', '被刮风'],
};
