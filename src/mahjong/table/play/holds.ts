import { callFunc, delayTime, type Node, sequence } from '../../../engine';
import { sdkconst } from '../../../framework/sdkconst';
import { GameMsgEvents } from '../../model/def/GameMsgEvents';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEventDef } from '../../model/def/MahjongEventDef';
import { tell } from '../../model/msg/TableMessages';

const SCORE_EVENTS = [MahjongEventDef.MJE_SCORE_CHANGE, MahjongEventDef.MJE_PLAYER_REFRESH_SCORE];

/** Keeps the table's next message back until the bit is let go of. */
export const hold = (bit: number): void => tell(GameMsgEvents.GAME_LOCK_MSG, bit);
export const letGo = (bit: number): void => tell(GameMsgEvents.GAME_UNLOCK_MSG, bit);

/** Gives back what ends the waiting. */
function holdUntilDone(bit: number, onDone?: () => void): () => void {
  hold(bit);
  return () => {
    letGo(bit);
    onDone?.();
  };
}

/** Keeps the next message back for some seconds. A `caller` whose timers are cleared meanwhile leaves the rest to the table's watchdog. */
export function pauseDelayResumeMsg(bit: number, seconds: number, onDone?: () => void, caller: unknown = null): void {
  sdkconst.timer.once(seconds * 1000, caller, holdUntilDone(bit, onDone));
}

/** The same in ms and in the time of a node, which does nothing else meanwhile. */
export function pauseDelayResumeMsgByNode(bit: number, ms: number, node: Node, onDone?: () => void): void {
  node.stopAllActions();
  node.runAction(sequence(delayTime(ms / 1000), callFunc(holdUntilDone(bit, onDone))));
}

/** One entry for each effect that the scores wait for. */
const explained = new Set<object>();

/** Scores wait for the effect that explains them. Gives back what ends the waiting for this one. */
export function pauseScores(): () => void {
  const effect = {};
  if (explained.size === 0) for (const event of SCORE_EVENTS) sdkconst.msgCenter.pause(event);
  explained.add(effect);
  return () => {
    if (explained.delete(effect) && explained.size === 0) tellScores();
  };
}

/** Scores wait for nothing any more. */
export function resumeScores(): void {
  if (explained.size === 0) return;
  explained.clear();
  tellScores();
}

function tellScores(): void {
  for (const event of SCORE_EVENTS) sdkconst.msgCenter.resume(event);
}

/** Runs a function at its first call only. */
function once(fn: () => void): () => void {
  let isOver = false;
  return () => {
    if (isOver) return;
    isOver = true;
    fn();
  };
}

/**
 * The money of a win waits, and so do the messages after it; gives back what ends the waiting, which works once. A game that shows
 * something between a win and its money calls it with a bit of its own, as soon as it is told: money then waits for both.
 */
export function holdMoney(bit: number = MahjongDef.HoldMsg.HOLD_BIT_WIN): () => void {
  hold(bit);
  const showScores = pauseScores();
  return once(() => {
    showScores();
    letGo(bit);
  });
}
