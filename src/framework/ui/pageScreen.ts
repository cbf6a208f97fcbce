import { Button, comp, type Node, node, SafeArea, Widget } from '../../engine';
import { AdaptBgComp } from '../components/AdaptBgComp';
import { picture, stretch, text, wayOut, type NodeProps } from './kit';
import { fontSize, palette } from './palette';
import { screen } from './view';
import { tabs } from './widgets/tabs';

/* A window that fills the screen: the way back and a title above, tabs at the left, and the page that they choose beside them. */

/** Room of a page. */
export const PAGE: [number, number] = [1010, 600];
const TAB: [number, number] = [188, 66];
export const BAR_HEIGHT = 84;
/** From the screen's edge, or from where its notch ends. */
const TABS_LEFT = 20;

/** The hall from afar, or another picture. It keeps touches from what lies below. */
export const ground = (shade = 190, file = 'bg_hall.webp') =>
  picture('ground', file, { size: [1600, 720], comps: [comp(AdaptBgComp), comp(Button, { transition: 'none' })] }, [
    picture('shade', 'white.png', { size: [1600, 720], color: '#03201c', opacity: shade }),
  ]);

/** The line at the top with the way back and a title. */
export const titleLine = <const N extends string>(name: N, title = '') =>
  [
    picture('titleBar', 'white.png', {
      size: [1280, BAR_HEIGHT],
      color: '#04261f',
      opacity: 150,
      comps: [comp(Widget, { left: -200, right: -200, top: 0 })],
    }),
    wayOut('btn_back.png', { size: [96, BAR_HEIGHT], comps: [comp(Widget, { left: 0, top: 0 })] }),
    text(name, title, {
      family: 'title',
      align: 'left',
      fontSize: fontSize.title,
      color: palette.gold,
      comps: [comp(Widget, { left: 92, top: 11 })],
    }),
  ] as const;

/** `bar` stands at the right end of the title's line; `pages` lie over each other, and `showPage` chooses one. */
export const pageScreen = <const K extends string, const B extends readonly Node[] | [], const P extends readonly Node[] | []>(
  title: string,
  captions: Record<K, string>,
  bar: B,
  pages: P,
) =>
  screen([
    ground(),
    node('frame', { size: [1280, 720], comps: [comp(SafeArea)] }, [
      ...titleLine('title', title),
      node('bar', { size: [600, BAR_HEIGHT], comps: [comp(Widget, { right: 20, top: 0 })] }, bar),
      node('body', { size: [1280, PAGE[1]], y: -42, comps: [stretch({ left: 0, right: 0 })] }, [
        tabs('tabs', captions, {
          size: [TAB[0], 0],
          tabSize: TAB,
          isColumn: true,
          y: PAGE[1] / 2 - columnHeight(Object.keys(captions).length) / 2,
          comps: [stretch({ left: TABS_LEFT })],
        }),
        node('pages', { size: PAGE, comps: [stretch({ horizontalCenter: (TABS_LEFT + TAB[0]) / 2 })] }, pages),
      ]),
    ]),
  ]);

const GAP = 12;
const columnHeight = (count: number) => count * TAB[1] + (count - 1) * GAP;

/** Shows one of the pages; what the others hear and ask for ends. */
export function showPage(pages: Node, name: string): void {
  for (const page of pages.children) page.active = page.name === name;
}

/** A friendly word where a list has nothing to show. */
export const emptyNote = <const N extends string>(name: N, words: string, props: NodeProps = {}, ink: string = palette.soft) =>
  node(name, props, [
    picture('host', 'host.png', { scale: 0.5, y: 40 }),
    text('words', words, { y: -104, fontSize: fontSize.lead, color: ink }),
  ]);
