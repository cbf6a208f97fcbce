import type { Sprite } from '../../engine';
import { sdkconst } from '../sdkconst';
import { settings } from '../settings';
import { isOwnUser } from '../utils/users';

/** Remote pictures that carry no file ending are loaded as this kind. */
const HEAD_PICTURE = '.head';

/** A picture's address as pages and mini-games may load it; some servers leave the scheme out. */
export const toHttps = (url: string): string => url.replace(/^(http:)?\/\//, 'https://');

/** The number of a player's built-in avatar, 1 to 83. */
export const mapHeadId = (id: number | string | null | undefined): number => {
  const number = Math.floor(Number(id));
  return number > 0 ? number % 84 || 1 : 1;
};

const localHead = (id: number | string | null | undefined): string => `head_${mapHeadId(id)}.png`;

/** Opponents come and go: so many of the built-in heads seen last stay in memory. */
const HEADS_KEPT = 12;
const lastSeen = new Set<string>();

/** Shows the built-in avatar of a figure's or a player's number. */
export function setLocalHead(id: number | string | null | undefined, sprite: Sprite): void {
  const file = localHead(id);
  sprite.setSFAsyncEx(file, () => keepHead(file));
}

function keepHead(file: string): void {
  lastSeen.delete(file);
  lastSeen.add(file);
  if (lastSeen.size <= HEADS_KEPT) return;
  const [oldest] = lastSeen;
  lastSeen.delete(oldest!);
  sdkconst.assetManager.release(oldest!);
}

/** A player's own picture when he has one that can be had, else the built-in avatar of his figure or his id. */
export function setPlayerFigure(
  userId: number | string,
  figureId: number,
  player: { figureURL?: string } | null | undefined,
  sprite: Sprite | null | undefined,
): void {
  if (!sprite) return;
  const url = player?.figureURL || (isOwnUser(userId) && sdkconst.userinfo.avatarUrl);
  const showBuiltIn = () => setLocalHead(figureId > 0 ? figureId : userId, sprite);
  if (url && /^https?:/.test(url)) sprite.setRemoteSFAsync(toHttps(url), HEAD_PICTURE, showBuiltIn);
  else showBuiltIn();
}

/** The public address of an avatar given as address or number. */
export function resolveAvatarPublicUrl(value: unknown): string {
  const text = String(value ?? '').trim();
  if (!text || /^https?:\/\//.test(text) || !(Number(text) > 0)) return text;
  return settings.avatarHost + localHead(text);
}
