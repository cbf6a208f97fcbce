import type { Lobby } from '../lobby/Lobby';
import type { Player } from '../lobby/Player';
import { Refusal, RefusalCode } from '../lobby/Refusal';

type Items = Record<string, number>;

function add(player: Player, items: Items, sign: 1 | -1): void {
  // what he got may be spent before it has to be taken back
  for (const [id, count] of Object.entries(items)) player.items[id] = Math.max(0, (player.items[id] ?? 0) + sign * count);
}

/** Takes the price and gives the goods: both, and they are on disk, or nothing happens. */
export async function trade(lobby: Pick<Lobby, 'saved' | 'send'>, player: Player, price: Items, goods: Items = {}): Promise<void> {
  const lacks = Object.entries(price).some(([id, count]) => (player.items[id] ?? 0) < count);
  if (lacks) throw new Refusal(RefusalCode.badRequest, '道具数量不足');
  add(player, price, -1);
  add(player, goods, 1);
  try {
    await lobby.saved(player);
  } catch (error) {
    add(player, goods, -1);
    add(player, price, 1);
    throw error;
  }
  lobby.send(player.uid, 'cproto.ItemsAck', { items: player.items });
}
