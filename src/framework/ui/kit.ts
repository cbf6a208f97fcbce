import {
  BlockInput,
  Button,
  comp,
  EditBox,
  Label,
  type Named,
  type NamesOf,
  type Node,
  node,
  part,
  ProgressBar,
  RichText,
  seal,
  Skeleton,
  Sprite,
  type Tree,
  Widget,
} from '../../engine';
import { ClickSound } from '../components/ClickSound';
import { fontSize, palette } from './palette';

/*
 * Builders for what windows share. Each returns a plain node that a prefab places among its own;
 * `props` takes whatever `node()` takes, and components given there are added after the builder's.
 */

export type NodeProps = NonNullable<Parameters<typeof node>[1]>;

/** As high as a thumb needs it on a phone. */
export const THUMB = 82;

const withComps = (props: NodeProps, ...own: NonNullable<NodeProps['comps']>): NodeProps => ({
  ...props,
  comps: [...own, ...(props.comps ?? [])],
});

/** A picture by file name: at its own size, or stretched to `size` (nine-slice pictures keep their borders). */
export function picture<const N extends string, C extends readonly Node[] | [] = []>(
  name: N,
  file: string,
  props: NodeProps = {},
  children?: C,
): Tree<N, Sprite, NamesOf<C>> {
  const look: Partial<Sprite> = props.size ? { file, sizeMode: 'custom', type: 'sliced' } : { file };
  return part(Sprite, node(name, withComps(props, comp(Sprite, look)), children));
}

/** A place for a picture that the program chooses. */
export const sprite = <const N extends string, C extends readonly Node[] | [] = []>(
  name: N,
  look: Partial<Sprite> = {},
  props: NodeProps = {},
  children?: C,
): Tree<N, Sprite, NamesOf<C>> => part(Sprite, node(name, withComps(props, comp(Sprite, look)), children));

export interface TextProps extends NodeProps {
  fontSize?: number;
  /** 'title' for headings and buttons; running text leaves it out. */
  family?: 'sans' | 'title' | 'serif' | 'brush';
  /** File name of a bitmap font, for digits that change often. */
  font?: string;
  align?: 'left' | 'center' | 'right';
  bold?: boolean;
  /** Wraps at the node's width; the height follows the text. */
  wrap?: boolean;
  /** Keeps the text inside the node's size by making it smaller. */
  shrink?: boolean;
  lineHeight?: number;
  outline?: { color: string; width: number };
}

/** A text. The node's anchor follows `align`, so that x is the edge the text starts from. */
export function text<const N extends string>(name: N, string: string, props: TextProps = {}): Tree<N, Label, never> {
  const {
    fontSize: size = fontSize.body,
    family = 'sans',
    font,
    align = 'center',
    bold = false,
    wrap = false,
    shrink = false,
    lineHeight,
    outline,
    ...rest
  } = props;
  const anchorX = align === 'left' ? 0 : align === 'right' ? 1 : 0.5;
  const look: Partial<Label> = {
    fontSize: size,
    lineHeight: lineHeight ?? Math.round(size * 1.35),
    fontFamily: family,
    horizontalAlign: align,
    bold,
  };
  if (wrap) Object.assign(look, { overflow: 'resizeHeight', enableWrap: true });
  if (shrink) look.overflow = 'shrink';
  if (outline) look.outline = outline;
  if (font) look.font = font;
  look.string = string;
  return part(Label, node(name, withComps({ color: palette.white, anchor: [anchorX, 0.5], ...rest }, comp(Label, look))));
}

/** A text in several styles; see `RichText`. */
export const richText = <const N extends string>(name: N, look: Partial<RichText> = {}, props: NodeProps = {}): Tree<N, RichText, never> =>
  part(RichText, node(name, withComps(props, comp(RichText, { fontSize: fontSize.body, ...look }))));

export type ButtonKind = 'red' | 'jade' | 'gold' | 'quiet';
/** Letters that can be read on a surface in this colour. */
export const buttonInk: Record<ButtonKind, { color: string; outline?: { color: string; width: number } }> = {
  red: { color: palette.white, outline: { color: '#a92a1f', width: 3 } },
  jade: { color: palette.white, outline: { color: '#0b6a4e', width: 3 } },
  gold: { color: palette.goldInk },
  quiet: { color: palette.white, outline: { color: '#2c4650', width: 3 } },
};

/** Letters on a button that has no use at the moment, whatever colour it has otherwise. */
const restingInk: (typeof buttonInk)[ButtonKind] = { color: palette.white, outline: { color: palette.restingEdge, width: 3 } };

const buttonPictures: Record<ButtonKind, string> = {
  red: 'btn_red.png',
  jade: 'btn_jade.png',
  gold: 'btn_gold.png',
  quiet: 'btn_quiet.png',
};

export interface ButtonProps extends NodeProps {
  kind?: ButtonKind;
  fontSize?: number;
  /** A small picture before the caption. */
  icon?: string;
}

const pressable = <const N extends string, C extends readonly Node[] | [] = []>(
  name: N,
  file: string,
  transition: Button['transition'],
  props: NodeProps,
  children?: C,
): Tree<N, Button, NamesOf<C>> =>
  part(Button, picture(name, file, { leastTouch: THUMB, ...withComps(props, comp(Button, { transition }), comp(ClickSound)) }, children));

/** Height that the capsule buttons are drawn for; others are scaled from it, so that their ends stay round. */
const BUTTON_HEIGHT = 72;

/** A capsule button with a caption node "des". `red` is the one main action of a screen, `quiet` steps back. */
export function button<const N extends string, C extends readonly Node[] | [] = []>(
  name: N,
  caption: string,
  props: ButtonProps = {},
  children?: C,
): Tree<N, Button, NamesOf<C>> {
  const { kind = 'jade', fontSize: captionSize = 30, icon, size = [220, BUTTON_HEIGHT], ...rest } = props;
  const scale = size[1] / BUTTON_HEIGHT;
  const letters = captionSize / scale;
  const face: NodeProps = { ...rest, size: [size[0] / scale, BUTTON_HEIGHT], scale };
  const captionNode = text('des', caption, { family: 'title', fontSize: letters, y: 4, x: icon ? 18 : 0, ...buttonInk[kind] });
  const inner = icon ? [picture('icon', icon, { x: -(caption.length * letters) / 2 - 6, y: 4 }), captionNode] : [captionNode];
  return pressable(name, buttonPictures[kind], 'sink', face, [...inner, ...(children ?? [])]) as Tree<N, Button, NamesOf<C>>;
}

/** Changes what stands on a button. */
export function setCaption(of: Button, caption: string): void {
  of.node.getChildByName('des')!.getComponent(Label)!.string = caption;
}

/** Gives a button another colour. */
export function setKind(of: Button, kind: ButtonKind): void {
  of.node.getComponent(Sprite)!.file = buttonPictures[kind];
  inkCaption(of);
}

function inkCaption(of: Button): void {
  const caption = of.node.getChildByName('des')?.getComponent(Label);
  const file = of.node.getComponent(Sprite)!.file;
  const kind = (Object.keys(buttonPictures) as ButtonKind[]).find(each => buttonPictures[each] === file);
  if (!caption || !kind) return;
  const { color, outline } = of.interactable ? buttonInk[kind] : restingInk;
  caption.node.color = color;
  caption.outline = outline;
}

/** A button that has no use at the moment is pale and can't be pressed. */
export function setUsable(of: Button, isUsable: boolean): void {
  of.interactable = isUsable;
  of.node.opacity = isUsable ? 255 : 190;
  of.node.getComponent(Sprite)!.grey = !isUsable;
  inkCaption(of);
}

/** A picture that can be pressed: icons, links, cells. */
export const pictureButton = <const N extends string, C extends readonly Node[] | [] = []>(
  name: N,
  file: string,
  props: NodeProps = {},
  children?: C,
): Tree<N, Button, NamesOf<C>> => pressable(name, file, 'scale', props, children);

/** Words that lead to something to read; a finger finds them on a phone. */
export function link<const N extends string>(
  name: N,
  caption: string,
  props: NodeProps & { fontSize?: number } = {},
): Tree<N, Button, never> {
  const { fontSize: size = fontSize.body, ...rest } = props;
  const width = caption.length * size;
  const comps = [comp(Button, { transition: 'scale' }), comp(ClickSound)];
  return seal(
    part(
      Button,
      node(name, withComps({ size: [width, THUMB], ...rest }, ...comps), [
        text('des', caption, { fontSize: size, color: palette.jadeDeep }),
        picture('line', 'white.png', { size: [width - size, 2], y: -size * 0.7, color: palette.jadeDeep }),
      ]),
    ),
  );
}

/** The way out of a window. A finger finds it on a phone: it is larger than its picture. */
export const wayOut = (file: string, props: NodeProps = {}): Tree<'closeBtn', Button, never> => {
  const comps = [comp(Button, { transition: 'scale' }), comp(ClickSound)];
  return seal(part(Button, node('closeBtn', withComps({ size: [96, 96], ...props }, ...comps), [picture('sign', file)])));
};

export const closeButton = (props: NodeProps = {}) => wayOut('btn_close.png', props);

/** Keeps a node's edges at these distances from its parent's. */
export const stretch = (edges: Partial<Widget> = { left: 0, right: 0, top: 0, bottom: 0 }) => comp(Widget, edges);

/** The dimmed cover behind a window. It takes every touch. */
export const dim = (opacity = 165) =>
  picture('mask', 'white.png', { size: [1280, 720], color: '#021512', opacity, comps: [comp(Button, { transition: 'none' }), stretch()] });

export interface SheetProps extends NodeProps {
  title?: string;
  /** False leaves out the close button in the upper right corner. */
  close?: boolean;
}

/** The words on the title band of a sheet that is `height` high. */
export const sheetTitle = <const N extends string>(name: N, title: string, height: number) =>
  text(name, title, { family: 'title', fontSize: fontSize.heading, y: height / 2 - 37, outline: { color: palette.jadeDeep, width: 3 } });

/** The ivory sheet of a dialog, with a jade band for its title. Its parts "title" and "closeBtn" come with it. */
export function sheet<const N extends string, C extends readonly Node[] | [] = []>(
  name: N,
  props: SheetProps,
  children?: C,
): Tree<N, Sprite, NamesOf<C> | Named<'title', Label> | Named<'closeBtn', Button>> {
  const { title, close = true, ...rest } = props;
  const [width, height] = rest.size ?? [720, 460];
  const band = [
    picture('titleBand', 'sheet_title_jade.png', { size: [width, 76], y: height / 2 - 38 }),
    sheetTitle('title', title ?? '', height),
  ];
  // a tap on the sheet isn't one beside the window
  return picture(name, 'sheet_ivory.png', withComps({ ...rest, size: [width, height] }, comp(BlockInput)), [
    ...(title === undefined ? [] : band),
    ...(children ?? []),
    ...(close ? [closeButton({ x: width / 2 - 18, y: height / 2 - 16 })] : []),
  ]) as ReturnType<typeof sheet<N, C>>;
}

/** Makes a sheet higher or lower; its title and its way out stay in their places. */
export function setSheetHeight(of: Node, height: number): void {
  const rise = (height - of.height) / 2;
  for (const name of ['titleBand', 'title', 'closeBtn']) {
    const child = of.getChildByName(name);
    if (child) child.y += rise;
  }
  of.height = height;
}

/** A quiet dark surface over the picture. */
export const panel = <const N extends string, C extends readonly Node[] | [] = []>(name: N, props: NodeProps, children?: C) =>
  picture(name, 'panel_dark.png', props, children);

/** Marks something to collect. */
export const redDot = <const N extends string = 'redDot'>(props: NodeProps = {}, name = 'redDot' as N) =>
  picture(name, 'red_dot.png', { active: false, ...props });

/** A hand that taps, where the player is led. */
export const pointingHand = <const N extends string>(name: N, props: NodeProps = {}) =>
  node(name, withComps(props, comp(Skeleton, { defaultAnimation: 'animation', file: 'finger.json' })));

export interface InputProps extends NodeProps {
  inputType?: 'text' | 'password' | 'number';
  maxLength?: number;
  multiline?: boolean;
  fontSize?: number;
}

/** A text field on its own surface. */
export function input<const N extends string>(name: N, placeholder: string, props: InputProps = {}): Tree<N, EditBox, never> {
  const { inputType = 'text', maxLength = 20, multiline = false, fontSize: size = fontSize.lead, ...rest } = props;
  const field = comp(EditBox, { placeholder, inputType, maxLength, multiline, fontSize: size });
  return part(EditBox, picture(name, 'input_bg.png', { leastTouch: THUMB, ...withComps({ size: [420, 64], ...rest }, field) }));
}

/** A progress bar; its filling is the child "bar". */
export function progress<const N extends string>(name: N, props: NodeProps & { value?: number } = {}): Tree<N, ProgressBar, never> {
  const { value = 0, ...rest } = props;
  const [width, height] = rest.size ?? [420, 22];
  const bar = picture('bar', 'bar_fill.png', { size: [width - 6, height - 6], anchor: [0, 0.5], x: -width / 2 + 3 });
  const fill = comp(ProgressBar, { barSprite: bar as Node, totalLength: width - 6, progress: value });
  return seal(part(ProgressBar, picture(name, 'bar_bg.png', withComps({ ...rest, size: [width, height] }, fill), [bar])));
}
