import { createServer, type IncomingMessage } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { WebSocketServer } from 'ws';
import { Activities } from './activity/Activities';
import { readNotices } from './activity/notices';
import { type Clock, systemClock, withoutThrows } from './clock';
import { staticFiles } from './http/staticFiles';
import { Accounts } from './lobby/Accounts';
import { CoinTables } from './lobby/CoinTables';
import type { EndedRoom } from './lobby/EndedRooms';
import { FriendRooms } from './lobby/FriendRooms';
import { handleRequest } from './lobby/dispatch';
import { Lobby } from './lobby/Lobby';
import { consoleLog, type Log } from './log';
import { Tournaments } from './matches/Tournaments';
import { GAMES } from './rules/games';
import { Shop } from './shop/Shop';
import { type PaymentStore, TestStore } from './shop/TestStore';
import { Database } from './store/Database';
import type { ScriptedDeal } from './table/GameTable';
import { secretRandom } from './table/random';
import { type ClientRequest, Connection } from './transport/Connection';
import { Faults } from './transport/Faults';

export interface ServerOptions {
  /** 0 takes any free port. */
  port: number;
  /** Where the accounts are kept. */
  dataDir: string;
  /** The built client; without it only the socket is served. */
  staticDir?: string;
  clock?: Clock;
  random?: () => number;
  botDelay?: () => number;
  /** The course of the hands at coin tables, by the player's seat. */
  deal?: (seat: number) => ScriptedDeal;
  /** Who takes the money. */
  store?: PaymentStore;
  log?: Log;
}

export interface RunningServer {
  port: number;
  lobby: Lobby;
  faults: Faults;
  close(): Promise<void>;
}

/** Longer frames than any client sends are refused before they are read. */
const MAX_FRAME_BYTES = 32 * 1024;
/** How often every client has to give a sign of life, in ms. Real time: a clock that a test drives moves the tables, not the network. */
const BEAT_MS = 10_000;
/** How long a web request may take to arrive, in ms. */
const REQUEST_LIMIT = 10_000;

export async function startServer(options: ServerOptions): Promise<RunningServer> {
  const database = await Database.open(join(options.dataDir, 'accounts'));
  try {
    return await serve(options, database);
  } catch (error) {
    await database.close();
    throw error;
  }
}

async function serve(options: ServerOptions, database: Database): Promise<RunningServer> {
  const { random = secretRandom, log = consoleLog, botDelay, deal } = options;
  const clock = withoutThrows(options.clock ?? systemClock, error => log('fault', String(error.stack)));
  const accounts = await Accounts.read(database.records(), options.dataDir, clock);
  const faults = new Faults();
  const firstTableId = 100001;
  let lastTableId = firstTableId - 1;
  const hasOpened = (id: number) => id >= firstTableId && id <= lastTableId;
  const tableOptions = { clock, random, botDelay, deal, games: new Set(Object.keys(GAMES)), nextTableId: () => ++lastTableId, hasOpened };
  const tables = new CoinTables(tableOptions);
  const roomRecords = database.records<EndedRoom>('room');
  const rooms = new FriendRooms(tableOptions, roomRecords);
  const tournaments = new Tournaments(tableOptions);
  const activities = new Activities({ clock, random });
  const shop = new Shop(clock, options.store ?? new TestStore(), database.records('order'));
  const lobby = new Lobby(accounts, tables, rooms, tournaments, activities, shop, await readNotices(options.dataDir), faults, log);
  tables.attach(lobby);
  rooms.attach(lobby, await roomRecords.all());
  tournaments.attach(lobby);

  const limits = { headersTimeout: REQUEST_LIMIT, requestTimeout: REQUEST_LIMIT, connectionsCheckingInterval: REQUEST_LIMIT / 2 };
  const http = createServer(
    limits,
    options.staticDir ? staticFiles(options.staticDir, log) : (_, response) => void response.writeHead(404).end(),
  );
  const sockets = new WebSocketServer({ server: http, path: '/ws', maxPayload: MAX_FRAME_BYTES, perMessageDeflate: false });
  const connections = new Set<Connection>();
  sockets.on('connection', (socket, request) => {
    if (faults.closed) return socket.terminate();
    const events = {
      request: (connection: Connection, request: ClientRequest) => void handleRequest(lobby, connection, request),
      closed(connection: Connection) {
        connections.delete(connection);
        lobby.disconnected(connection);
      },
    };
    connections.add(new Connection(socket, events, clock, faults, log, addressOf(request)));
  });

  // A failed listen is reported by both; the promise below tells it.
  sockets.on('error', () => {});
  await new Promise<void>((resolve, reject) => {
    http.once('error', reject);
    http.listen(options.port, () => resolve());
  });
  activities.attach(lobby);
  shop.attach(lobby);
  const beats = setInterval(() => {
    for (const connection of connections) connection.beat();
  }, BEAT_MS);

  return {
    port: (http.address() as AddressInfo).port,
    lobby,
    faults,
    async close() {
      clearInterval(beats);
      tables.close();
      rooms.close();
      tournaments.close();
      activities.close();
      shop.close();
      for (const socket of sockets.clients) socket.terminate();
      sockets.close();
      http.closeAllConnections();
      await new Promise(resolve => http.close(resolve));
      await database.close();
    },
  };
}

/** Where a client comes from. A proxy on the same machine says it last: without that all its players would count as one. */
function addressOf({ headers, socket: { remoteAddress = '' } }: IncomingMessage): string {
  const told = /^(::1$|(::ffff:)?127\.)/.test(remoteAddress) && headers['x-forwarded-for'];
  return String(told || remoteAddress).replace(/^.*, */, '');
}
