import { sdkconst } from '../../../framework/sdkconst';
import { GameMsgEvents } from '../../model/def/GameMsgEvents';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEventDef } from '../../model/def/MahjongEventDef';
import { tell } from '../../model/msg/TableMessages';

const SCORE_EVENTS = [MahjongEventDef.MJE_SCORE_CHANGE, MahjongEventDef.MJE_PLAYER_REFRESH_SCORE];

/** Keeps the table's next message back until the bit is let go of. */
export const hold = (bit: number): void => tell(GameMsgEvents.GAME_LOCK_MSG, bit);
export const letGo = (bit: number): void => tell(GameMsgEvents.GAME_UNLOCK_MSG, bit);

let areScoresPaused = false;

/** Scores wait for the effect that explains them. */
export function pauseScores(): void {
  if (areScoresPaused) return;
  areScoresPaused = true;
  for (const event of SCORE_EVENTS) sdkconst.msgCenter.pause(event);
}

export function resumeScores(): void {
  if (!areScoresPaused) return;
  areScoresPaused = false;
  for (const event of SCORE_EVENTS) sdkconst.msgCenter.resume(event);
}

/** Runs a function at its first call only. */
export function once(fn: () => void): () => void {
  let isOver = false;
  return () => {
    if (isOver) return;
    isOver = true;
    fn();
  };
}

/** Holds messages and scores; gives back what lets go of both, which works once. */
export function holdForWin(): () => void {
  const { HOLD_BIT_WIN } = MahjongDef.HoldMsg;
  hold(HOLD_BIT_WIN);
  pauseScores();
  return once(() => {
    resumeScores();
    letGo(HOLD_BIT_WIN);
  });
}
