import { sdkconst } from '../sdkconst';
import { isOwnUser } from '../utils/users';
import { strClamp } from './texts';

/** What a player's record calls him, else `name`, cut to its place. */
export const getPlayerNickName = (name: string, player: { name?: string } | null, maxLen?: number, suffix?: string): string =>
  strClamp(player?.name || name, maxLen, suffix);

/** The user's own name as it is now, another player's as told. */
export const getFormatNickName = (userId: number | string, name: string, maxLen?: number): string =>
  strClamp(isOwnUser(userId) ? sdkconst.userinfo.nickName : name, maxLen);
