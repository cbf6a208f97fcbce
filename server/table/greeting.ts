import type { TableMessage } from './Announcer';
import type { Fields, TablePlayer } from './GameTable';

const EMOTES_FREE = Buffer.from(JSON.stringify({ enabled: true, self: {}, other: {} })).toString('base64');

/** What somebody hears who comes to a table: what is played there, and who sits where. Places may still be free. */
export function greeting(table: Fields, players: readonly (Omit<TablePlayer, 'coins'> | undefined)[]): TableMessage[] {
  const entered = { game_count: 1, creator: '', desn: '', fdproperty: {}, emote_conf: EMOTES_FREE, ...table };
  return [{ name: 'cproto.EnterGameAck', fields: entered }, ...players.flatMap((player, seat) => (player ? [seated(player, seat)] : []))];
}

export function seated({ uid, nickname, avatar, items = {}, equipped = {} }: Omit<TablePlayer, 'coins'>, seat: number): TableMessage {
  return { name: 'cproto.TablePlayerAck', fields: { uid, nickname, avatar, seat, ready: false, items, equipped } };
}
