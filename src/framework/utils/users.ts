import { sdkconst } from '../sdkconst';

/** User ids come as texts and as numbers, and long ones fit no number: they are kept and compared as this text. */
export const normalizeUid = (value: unknown): string => (value == null ? '' : String(value).trim());

/** Whether an id names anybody. */
export const isUser = (uid: unknown): boolean => !['', '0'].includes(normalizeUid(uid));

export const isSameUser = (a: unknown, b: unknown): boolean => isUser(a) && normalizeUid(a) === normalizeUid(b);

/** Whether an id is that of this client's player. */
export const isOwnUser = (uid: unknown): boolean => isSameUser(uid, sdkconst.userinfo?.userId);
