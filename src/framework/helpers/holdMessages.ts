import { callFunc, delayTime, sequence, type Node } from '../../engine';
import { GameMsgEvents } from '../../mahjong/model/def/GameMsgEvents';
import { sdkconst } from '../sdkconst';

const lock = (bit: number) => sdkconst.msgCenter.notify(GameMsgEvents.GAME_LOCK_MSG, bit);
const unlock = (bit: number) => sdkconst.msgCenter.notify(GameMsgEvents.GAME_UNLOCK_MSG, bit);

/** Holds the game-message queue for some seconds. */
export function pauseDelayResumeMsg(bit: number, seconds: number, onDone?: () => void): void {
  lock(bit);
  sdkconst.timer.once(seconds * 1000, null, () => {
    unlock(bit);
    onDone?.();
  });
}

/** Holds the queue for some ms of a node's life; a node that is destroyed first leaves the release to the table's watchdog. */
export function pauseDelayResumeMsgByNode(bit: number, ms: number, node: Node, onDone?: () => void): void {
  node.stopAllActions();
  lock(bit);
  const release = callFunc(() => {
    unlock(bit);
    onDone?.();
  });
  node.runAction(sequence(delayTime(ms / 1000), release));
}
