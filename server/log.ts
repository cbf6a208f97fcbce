/** One line to the console for the person who runs the server. Never hand it a request body: it may hold a password. */
export type Log = (area: string, text: string) => void;

const LINES_A_SECOND = 50;
let second = 0;
let lines = 0;

/** Whoever sends refused requests on and on doesn't fill the disk with them. */
export const consoleLog: Log = (area, text) => {
  const now = Math.floor(Date.now() / 1000);
  if (now !== second) {
    if (lines > LINES_A_SECOND) console.log(`... and ${lines - LINES_A_SECOND} more lines`);
    [second, lines] = [now, 0];
  }
  if (++lines <= LINES_A_SECOND) console.log(`${new Date().toTimeString().slice(0, 8)} [${area}] ${text}`);
};
