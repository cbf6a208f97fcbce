import type { Label, Sprite } from '../../engine';
import { sdkconst } from '../sdkconst';
import { settings } from '../settings';
import { isOwnUser } from '../utils/users';
import { strClamp } from './texts';

/** Remote pictures that carry no file ending are loaded as this kind. */
const HEAD_PICTURE = '.head';

interface ShownPlayer {
  name?: string;
  figureURL?: string;
}

const toHttps = (url: string): string => url.replace(/^http:\/\//, 'https://');

/** The number of a player's built-in avatar, 1 to 83. */
export const mapHeadId = (id: number | string | null | undefined): number => {
  const number = Math.floor(Number(id));
  return number > 0 ? number % 84 || 1 : 1;
};

const localHead = (id: number | string | null | undefined): string => `head_${mapHeadId(id)}.png`;

function getWxFigure(_userId: unknown, url: string, sprite: Sprite | null | undefined): void {
  if (url) sprite?.setRemoteSFAsync(toHttps(url), HEAD_PICTURE);
}

/** A player's own picture when he has one, else the built-in avatar of his figure or his id. */
export function setPlayerFigure(
  userId: number | string,
  figureId: number,
  player: ShownPlayer | null | undefined,
  sprite: Sprite | null | undefined,
): void {
  if (!sprite) return;
  const url = player?.figureURL || (isOwnUser(userId) && sdkconst.userinfo.avatarUrl);
  if (url && /^https?:/.test(url)) getWxFigure(userId, url, sprite);
  else sprite.setSFAsyncEx(localHead(figureId > 0 ? figureId : userId));
}

/** The public address of an avatar given as address or number. */
export function resolveAvatarPublicUrl(value: unknown): string {
  const text = String(value ?? '').trim();
  if (!text || /^https?:\/\//.test(text) || !(Number(text) > 0)) return text;
  return settings.avatarHost + localHead(text);
}

export const getNickName = (): string => sdkconst.userinfo?.nickName || '';

const getPlayerNickName = (name: string, player?: ShownPlayer | null, maxLen = 11, suffix = '...'): string =>
  strClamp(player?.name || name, maxLen, suffix);

export function setPlayerNickname(
  name: string,
  player: ShownPlayer | null | undefined,
  label: Label | null,
  maxLen = 11,
  suffix = '...',
): void {
  if (label?.isValid) label.string = getPlayerNickName(name, player, maxLen, suffix);
}
