import { createCanvas } from '@napi-rs/canvas';
import { png } from '../pipeline/atlas';
import { down, textWidth, word, type Family } from '../pipeline/draw';
import type { OutFile } from '../pipeline/job';

interface DigitFont {
  size: number;
  family?: Family;
  /** from the top of the letters to their foot */
  fill: string[];
  lines: [color: string, width: number][];
  /** how much the strokes are thickened */
  weight?: number;
  /** between two letters, for thick edges */
  gap?: number;
  /** what stands for a character in the picture, when it isn't the character itself */
  glyphs: string;
  instead?: Record<string, string>;
}

const gold = ['#ffffff', '#fff0b0', '#ffc94a', '#f08f24'];
const blue = ['#ffffff', '#d6ebff', '#7fbcff', '#3f7fe0'];
const numbers = '0123456789';

/** Letters as pictures, for numbers that change often or shine. */
const digitFonts: Record<string, DigitFont> = {
  num_gold: {
    size: 56,
    fill: gold,
    lines: [
      ['#7a2413', 13],
      ['#fff8e2', 6.5],
    ],
    gap: 6,
    glyphs: `${numbers}+-.,/:%x×=万亿倍`,
  },
  num_blue: {
    size: 56,
    fill: blue,
    lines: [
      ['#1c3a82', 13],
      ['#f2f8ff', 6.5],
    ],
    gap: 6,
    glyphs: `${numbers}+-.,/:%x×=万亿倍`,
  },
  // what a hand brought, over the whole width of a result
  num_sum: { size: 112, fill: ['#fff0b8', '#ffe08a', '#ffd06a'], lines: [['#3a2408', 13]], glyphs: `${numbers}+.,亿` },
  num_white: { size: 40, fill: ['#ffffff', '#ffffff'], lines: [['#23303a', 9]], glyphs: `${numbers}+-.,/:%x×=万亿倍` },
  num_clock: { size: 46, family: 'sans', fill: ['#d8fff0', '#7dffd0', '#37d8a2'], lines: [['#0a4a3a', 5]], glyphs: numbers },
  num_clock_red: { size: 46, family: 'sans', fill: ['#ffe2da', '#ff8a70', '#ff4a35'], lines: [['#5a1410', 5]], glyphs: numbers },
  // the program writes "3=5" and means three of five
  num_award: { size: 30, fill: ['#ffffff', '#fff3c4'], lines: [['#7a3d10', 7]], glyphs: `${numbers}=x+`, instead: { '=': '/' } },
  // amounts end in letters that stand for what is counted
  num_coin: {
    size: 44,
    fill: gold,
    lines: [
      ['#8a3a10', 11],
      ['#fff8e2', 5.5],
    ],
    gap: 9,
    glyphs: `${numbers}.,x+jt`,
    instead: { j: '金币', t: '天' },
  },
  num_member: {
    size: 44,
    fill: gold,
    lines: [
      ['#8a3a10', 11],
      ['#fff8e2', 5.5],
    ],
    gap: 9,
    glyphs: `${numbers}.,x+jb`,
    instead: { j: '金', b: '币' },
  },
  num_price: { size: 36, fill: ['#ffffff', '#fff3d8'], lines: [['#9c3a14', 8]], glyphs: `${numbers}.y`, instead: { y: '¥' } },
};

const GAP = 2;

export function drawDigitFont(name: string): OutFile[] {
  const { size, family = 'title', fill, lines, weight = size * 0.015, gap = 1, glyphs, instead = {} } = digitFonts[name];
  const edge = Math.ceil(Math.max(...lines.map(([, width]) => width)) / 2) + 1;
  const height = Math.ceil(size * 1.06) + edge * 2;
  const probe = createCanvas(8, 8).getContext('2d');
  const cells = [...glyphs].map(glyph => {
    const text = instead[glyph] ?? glyph;
    const advance = textWidth(probe, text, size, family);
    return { glyph, text, advance, width: Math.ceil(advance) + edge * 2, x: 0, y: 0 };
  });

  const sheetWidth = 512;
  let [x, y] = [GAP, GAP];
  for (const cell of cells) {
    if (x + cell.width + GAP > sheetWidth) [x, y] = [GAP, y + height + GAP];
    Object.assign(cell, { x, y });
    x += cell.width + GAP;
  }
  const sheetHeight = y + height + GAP;
  const canvas = createCanvas(sheetWidth, sheetHeight);
  const ctx = canvas.getContext('2d');
  for (const { text, width, x: left, y: top } of cells) {
    const middle = top + height / 2;
    const paint = down(ctx, middle - size * 0.42, middle + size * 0.42, ...fill);
    word(ctx, text, left + width / 2, middle, {
      size,
      family,
      fill: paint,
      lines: [...lines, [paint, /[一-鿿]/.test(text) ? 1 : weight]],
    });
  }

  const fnt = [
    `info face="${name}" size=${size} bold=0 italic=0 charset="" unicode=1 stretchH=100 smooth=1 aa=1 padding=0,0,0,0 spacing=${GAP},${GAP}`,
    `common lineHeight=${height} base=${Math.round(height * 0.8)} scaleW=${sheetWidth} scaleH=${sheetHeight} pages=1 packed=0`,
    `page id=0 file="${name}.png"`,
    `chars count=${cells.length}`,
    ...cells.map(
      cell =>
        `char id=${cell.glyph.codePointAt(0)} x=${cell.x} y=${cell.y} width=${cell.width} height=${height} xoffset=${-edge} yoffset=0 xadvance=${Math.round(cell.advance + gap)} page=0 chnl=15`,
    ),
  ];
  return [
    { path: `${name}.fnt`, data: `${fnt.join('\n')}\n` },
    { path: `${name}.png`, data: png(canvas, 128) },
  ];
}
