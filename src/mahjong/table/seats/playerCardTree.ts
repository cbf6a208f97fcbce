import { BlockInput, Button, comp, node } from '../../../engine';
import { ClickSound } from '../../../framework/components/ClickSound';
import { picture, sprite, text } from '../../../framework/ui/kit';
import { fontSize, palette } from '../../../framework/ui/palette';

const WIDTH = 350;
const EMOTION_STEP = 82;

export const EMOTION_BUTTONS = [1, 2, 3, 4] as const;

/** A button whose price stands below its picture. */
const emotion = (kind: 'own' | 'other', n: number, face: string) =>
  node(`${kind}${n}`, { size: [78, 92], x: (n - 2.5) * EMOTION_STEP, comps: [comp(Button, { transition: 'scale' }), comp(ClickSound)] }, [
    picture('face', `btn_emotion_${face}.png`, { y: 8, scale: 0.86 }),
    node('cost', { y: -36 }, [
      picture('coin', 'icon_coin.png', { x: -20, size: [20, 20] }),
      text('num', '', { font: 'num_white.fnt', fontSize: 17, align: 'left', x: -6, color: palette.gold }),
    ]),
  ]);

const emotions = <const N extends string>(name: N, kind: 'own' | 'other', faces: readonly string[]) =>
  node(name, { y: -42 }, faces.map((face, i) => emotion(kind, i + 1, face)) as []);

/** Who a player is, and what one can feel or throw at him. */
export const playerCardTree = () =>
  node('playerCard', { size: [WIDTH, 216], active: false, comps: [comp(BlockInput)] }, [
    picture('bg', 'table_panel.png', { size: [WIDTH, 216] }),
    sprite('head', { sizeMode: 'custom', round: true }, { size: [72, 72], x: -122, y: 58 }),
    text('nick', '', { align: 'left', bold: true, fontSize: fontSize.body, x: -74, y: 74 }),
    sprite('levelLabel', {}, { x: -42, y: 42, scale: 0.62 }),
    sprite('levelStars', {}, { x: 30, y: 42, scale: 0.6 }),
    sprite('levelBadge', {}, { x: 126, y: 60, scale: 0.6 }),
    emotions('emoji', 'own', ['victory', 'cold_sweat', 'angry', 'shaoxiang']),
    emotions('emojiother', 'other', ['kiss', 'sling', 'cheer', 'boxing']),
    picture('cover', 'white.png', { size: [WIDTH - 12, 100], y: -46, color: '#06221e', opacity: 205, comps: [comp(BlockInput)] }),
    text('wait', '敬请期待', { family: 'title', fontSize: fontSize.lead, y: -46, color: palette.soft }),
    text('countdown', '', { family: 'title', fontSize: fontSize.heading, y: -46, color: palette.gold }),
  ]);
