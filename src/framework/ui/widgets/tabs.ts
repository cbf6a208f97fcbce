import { comp, Component, Label, type Node, node, part, seal, Sprite, type Tree } from '../../../engine';
import { type NodeProps, pictureButton, redDot, text } from '../kit';
import { fontSize, palette } from '../palette';

/** One of several pages, chosen by its tab. Emits 'choose' (key) on its node for the player's own taps. */
export class Tabs<K extends string = string> extends Component {
  private _chosen: K | null = null;
  /** Where the tabs stand when all are shown. */
  private places: [number, number][] | null = null;

  get chosen(): K | null {
    return this._chosen;
  }
  /** Nobody is told. */
  set chosen(key: K | null) {
    this._chosen = key;
    for (const tab of this.node.children) {
      const isOn = tab.name === key;
      tab.getComponent(Sprite)!.file = isOn ? 'tab_on.png' : 'tab_off.png';
      tab.getChildByName('des')!.color = isOn ? palette.goldInk : palette.soft;
    }
  }

  /** The node of a tab: to hide it, or to put a red dot on it. */
  tab(key: K): Node {
    return this.node.getChildByName(key)!;
  }

  /** The tabs after one that is out of sight close up. */
  setShown(key: K, isShown: boolean): void {
    const { children } = this.node;
    this.places ??= children.map(({ x, y }) => [x, y]);
    this.tab(key).active = isShown;
    children.filter(({ active }) => active).forEach((tab, i) => tab.setPosition(...this.places![i]));
  }

  /** A red dot on a tab tells that something waits behind it. */
  setRedDot(key: K, waits: boolean): void {
    this.tab(key).getChildByName('redDot')!.active = waits;
  }

  setCaption(key: K, caption: string): void {
    this.tab(key).getChildByName('des')!.getComponent(Label)!.string = caption;
  }

  override onLoad(): void {
    for (const tab of this.node.children) {
      tab.on('click', () => {
        if (tab.name === this._chosen) return;
        this.chosen = tab.name as K;
        this.node.emit('choose', tab.name);
      });
    }
  }
}

export interface TabsProps extends NodeProps {
  /** Of one tab. */
  tabSize?: [number, number];
  /** Below each other instead of side by side. */
  isColumn?: boolean;
  gap?: number;
}

/** Tabs by their keys and captions; the first one is chosen. */
export function tabs<const N extends string, const K extends string>(
  name: N,
  captions: Record<K, string>,
  props: TabsProps = {},
): Tree<N, Tabs<K>, never> {
  const { tabSize = [180, 60], isColumn = false, gap = 8, ...rest } = props;
  const [width, height] = tabSize;
  const keys = Object.keys(captions) as K[];
  const place = (i: number) => (i - (keys.length - 1) / 2) * ((isColumn ? height : width) + gap);
  const made = keys.map((key, i) =>
    pictureButton(key, 'tab_off.png', { size: tabSize, ...(isColumn ? { y: -place(i) } : { x: place(i) }) }, [
      text('des', captions[key], { family: 'title', fontSize: fontSize.lead, y: 3 }),
      redDot({ x: width / 2 - 12, y: height / 2 - 10 }),
    ]),
  );
  return seal(
    part(Tabs<K>, node(name, { ...rest, comps: [comp(Tabs<K>, bar => void (bar.chosen = keys[0])), ...(rest.comps ?? [])] }, made)),
  );
}
