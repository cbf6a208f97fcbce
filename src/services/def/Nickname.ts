export const NICKNAME_LENGTH = 12;

const LENGTH = new RegExp(`^.{1,${NICKNAME_LENGTH}}$`, 'u');
/** Nothing invisible but what joins several emoji into one. */
const LETTERS = /^(?=.*[^\u200d])(?:[^\p{C}<>]|\u200d)*$/u;

/** Why a nickname can't be taken, for the player; empty when it can. */
export function nicknameFault(text: string): string {
  if (!LENGTH.test(text)) return `昵称需为1到${NICKNAME_LENGTH}个字`;
  return LETTERS.test(text) ? '' : '昵称里有不能使用的符号';
}

/** A name from elsewhere, as far as it can be taken; empty when it can't. */
export function cutNickname(text: string): string {
  const cut = [...text.trim()].slice(0, NICKNAME_LENGTH).join('').trim();
  return nicknameFault(cut) ? '' : cut;
}
