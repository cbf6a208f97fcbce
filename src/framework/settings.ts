/**
 * What a deployment decides, given when the client is built as VITE_<NAME> in the environment or an .env file.
 * Everything here ships to players: no server secrets.
 */
const env: Record<string, string | undefined> = import.meta.env ?? {};

export const settings = {
  /** Socket address of the game server; a path stands for the server that the page came from. */
  serverAddress: env.VITE_SERVER_ADDRESS || '/ws',
  /** Chat-bot webhook that takes error reports, with its access token; empty sends none. */
  errorReportHook: env.VITE_ERROR_REPORT_HOOK || '',
};
