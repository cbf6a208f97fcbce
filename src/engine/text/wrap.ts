/** A word keeps together; Chinese breaks anywhere, but not before closing or after opening marks. */
const NOT_FIRST = '，。、；：？！）》」』】〉…—％,.;:?!)]}%';
const NOT_LAST = '（《「『【〈([{';
const WORD = /[\u0021-\u024f]/;

/** Cuts a text into the pieces between which a line may end. */
export function breakable(text: string): string[] {
  const pieces: string[] = [];
  for (const letter of text) {
    const last = pieces.at(-1);
    const before = last?.at(-1);
    const joins =
      before !== undefined &&
      (NOT_FIRST.includes(letter) ||
        NOT_LAST.includes(before) ||
        (WORD.test(letter) && WORD.test(before)) ||
        (letter === ' ' && before !== ' '));
    if (joins) pieces[pieces.length - 1] += letter;
    else pieces.push(letter);
  }
  return pieces;
}

/** Fills lines up to `maxWidth`. A piece that is wider than a line is cut between its letters. */
export function wrapLine(text: string, maxWidth: number, widthOf: (text: string) => number): string[] {
  // most texts fit, and to measure each of their beginnings would take long
  if (widthOf(text.trimEnd()) <= maxWidth) return [text.trimEnd()];
  const lines: string[] = [];
  let line = '';
  const add = (piece: string): void => {
    if (!line || widthOf((line + piece).trimEnd()) <= maxWidth) {
      line += piece;
      return;
    }
    lines.push(line.trimEnd());
    line = piece.trimStart();
  };
  for (const piece of breakable(text)) {
    if (widthOf(piece.trimEnd()) <= maxWidth) add(piece);
    else for (const letter of piece) add(letter);
  }
  lines.push(line.trimEnd());
  return lines;
}
