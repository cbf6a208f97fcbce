import { sdkconst } from '../sdkconst';

/** Longest wait for an answer that something else depends on, in ms. */
const ANSWER_TIMEOUT = 5000;

/** Waits for an event whose payload is what is looked for. `done` runs once, with null when it doesn't come in time. The result ends the wait. */
export function waitFor<T>(event: string, isWanted: (payload: T) => boolean, done: (payload: T | null) => void): () => void {
  const listener = {};
  const stop = () => {
    sdkconst.msgCenter.offAll(listener);
    sdkconst.timer.clearAll(listener);
  };
  const end = (payload: T | null) => {
    stop();
    done(payload);
  };
  sdkconst.msgCenter.on(event, listener, (payload: T) => isWanted(payload) && end(payload));
  sdkconst.timer.once(ANSWER_TIMEOUT, listener, () => end(null));
  return stop;
}
