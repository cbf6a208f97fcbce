/** One line to the console for the person who runs the server. Never hand it a request body: it may hold a password. */
export type Log = (area: string, text: string) => void;

export const consoleLog: Log = (area, text) => console.log(`${new Date().toTimeString().slice(0, 8)} [${area}] ${text}`);
