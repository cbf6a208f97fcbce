import { Button, comp, type Node, node, part, seal } from '../engine';
import { ClickSound } from '../framework/components/ClickSound';
import { picture, pictureButton, redDot, text, THUMB, type NodeProps } from '../framework/ui/kit';
import { fontSize } from '../framework/ui/palette';

/* What the hall and the guide over it share. */

/** The games and the button below them, in design units before they are fitted to the screen. */
export const COLUMN: [number, number] = [738, 562];
export const GAMES: [number, number] = [738, 454];
/** Middle of the games in the column. */
export const GAMES_Y = (COLUMN[1] - GAMES[1]) / 2;

export const gameTile = <const N extends string>(name: N, file: string, size: [number, number], x = 0, y = 0) =>
  pictureButton(name, file, { size, x, y });

/** Place of the largest tile among the games. */
export const LARGE_TILE = { x: -197, y: 67 };
export const largeTile = (x = 0, y = 0) => gameTile('BtnLarge', 'hallscene_hzxl_large.png', [344, 320], x, y);

/** A little picture with its name below, and a red dot when something waits. */
export const entry = <const N extends string>(name: N, icon: string, caption: string, props: NodeProps = {}) =>
  seal(
    node(name, { size: [80, 96], ...props, comps: [comp(Button, { transition: 'scale' }), ...(props.comps ?? [])] }, [
      picture('icon', icon, { y: 13 }),
      text('des', caption, { y: -34, fontSize: fontSize.body, bold: true, outline: { color: '#05231e', width: 4 } }),
      redDot({ x: 28, y: 40 }, 'redflag'),
    ]),
  );

export function setRedDot(of: Node, waits: boolean): void {
  of.getChildByName('redflag')!.active = waits;
}

/** Middle of the plus sign, from the right end of its pill. */
const PLUS = 22;

/** What the player owns of one currency, and the way to more, for which the whole pill takes taps. */
export const amount = <const N extends string, const L extends string, const A extends string>(
  name: N,
  icon: string,
  label: L,
  add: A,
  width: number,
  x: number,
  y = 0,
) =>
  picture(name, 'panel_pill.png', { size: [width, 46], x, y }, [
    picture('icon', icon, { x: -width / 2 + 16 }),
    text(label, '0', { bold: true, align: 'left', size: [width - 92, 30], shrink: true, color: '#fff3cf', x: -width / 2 + 46 }),
    seal(
      part(
        Button,
        node(
          add,
          {
            size: [width, THUMB],
            anchor: [1 - PLUS / width, 0.5],
            x: width / 2 - PLUS,
            y: -1,
            comps: [comp(Button, { transition: 'scale' }), comp(ClickSound)],
          },
          [picture('plus', 'btn_add.png')],
        ),
      ),
    ),
  ]);
