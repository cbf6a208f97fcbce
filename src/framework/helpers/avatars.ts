import type { Sprite } from '../../engine';
import { sdkconst } from '../sdkconst';
import { settings } from '../settings';
import { isOwnUser } from '../utils/users';

/** Remote pictures that carry no file ending are loaded as this kind. */
const HEAD_PICTURE = '.head';

const toHttps = (url: string): string => url.replace(/^http:\/\//, 'https://');

/** The number of a player's built-in avatar, 1 to 83. */
export const mapHeadId = (id: number | string | null | undefined): number => {
  const number = Math.floor(Number(id));
  return number > 0 ? number % 84 || 1 : 1;
};

const localHead = (id: number | string | null | undefined): string => `head_${mapHeadId(id)}.png`;

/** A player's own picture when he has one, else the built-in avatar of his figure or his id. */
export function setPlayerFigure(
  userId: number | string,
  figureId: number,
  player: { figureURL?: string } | null | undefined,
  sprite: Sprite | null | undefined,
): void {
  if (!sprite) return;
  const url = player?.figureURL || (isOwnUser(userId) && sdkconst.userinfo.avatarUrl);
  if (url && /^https?:/.test(url)) sprite.setRemoteSFAsync(toHttps(url), HEAD_PICTURE);
  else sprite.setSFAsyncEx(localHead(figureId > 0 ? figureId : userId));
}

/** The public address of an avatar given as address or number. */
export function resolveAvatarPublicUrl(value: unknown): string {
  const text = String(value ?? '').trim();
  if (!text || /^https?:\/\//.test(text) || !(Number(text) > 0)) return text;
  return settings.avatarHost + localHead(text);
}
