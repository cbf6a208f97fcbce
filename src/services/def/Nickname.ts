export const NICKNAME_LENGTH = 12;

/** Nothing invisible but what joins several emoji into one. */
const NICKNAME = new RegExp(`^(?=.*[^\\u200d])(?:[^\\p{C}<>]|\\u200d){1,${NICKNAME_LENGTH}}$`, 'u');

export const isNickname = (text: string): boolean => NICKNAME.test(text);
