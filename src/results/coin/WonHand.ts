import { comp, director, Label, Layout, type Node, node, Sprite, tween } from '../../engine';
import { signed } from '../../framework/helpers/amounts';
import { BaseComponent } from '../../framework/ui/BaseView';
import { buttonInk, panel, picture, sprite, stretch, text } from '../../framework/ui/kit';
import { fontSize, motion } from '../../framework/ui/palette';
import { alive } from '../../framework/ui/view';
import type { MahjongPlayerInfo } from '../../mahjong/model/state/MahjongPlayerInfo';
import { smallTile } from '../../mahjong/table/panels/SmallTile';
import { showFigure } from '../../mahjong/table/seats/CharacterInfo';
import { OWN } from '../../mahjong/table/tableGeometry';
import { scoreColour } from '../parts/amounts';
import type { ShownHand } from './winningHand';

/** Free space at the panel's sides. */
const SIDE = 18;
/** Of the line that names the win. */
const LINE = 40;
const HEAD = 40;
const GAIN = 170;
/** A tile isn't drawn wider than this. */
const WIDEST = 74;
/** Nor than this on wide phones with a bar for going home, where the list of sums would reach the buttons. */
const WIDEST_ABOVE_BAR = 60;
/** Between two groups of tiles, and before the winning one, in tile widths. */
const GAP = 0.2;
const LAST_GAP = 0.28;
/** How far a kong's fourth tile stands above the others. */
const STACKED = 22;
/** Seconds from one tile's coming to the next one's. */
const STEP = 0.02;

const tree = () =>
  panel('hand', { size: [854, 186], comps: [stretch({ left: 0, right: 0 })] }, [
    node('line', { size: [854, LINE], anchor: [0, 0.5], comps: [stretch({ left: SIDE, right: SIDE, top: 14 })] }, [
      sprite('winner', { sizeMode: 'custom', round: true }, { size: [HEAD, HEAD], x: HEAD / 2 }),
      text('title', '', { align: 'left', family: 'title', fontSize: fontSize.lead }),
      node('fans', {
        anchor: [0, 1],
        y: LINE / 2,
        comps: [comp(Layout, { type: 'grid', resizeMode: 'container', spacingX: 8, spacingY: 6 })],
      }),
      text('gain', '', {
        align: 'right',
        size: [GAIN, LINE],
        shrink: true,
        family: 'title',
        fontSize: fontSize.heading,
        comps: [stretch({ right: 0 })],
      }),
    ]),
    node('tiles', { anchor: [0, 0.5], size: [10, OWN.height] }),
  ]);

/** The name of a fan, or how often a win counts. */
const fan = (words: string): Node => {
  const isMultiple = /\d/.test(words);
  const ink = text('words', words, { family: 'title', fontSize: 22, y: 3, ...buttonInk[isMultiple ? 'red' : 'gold'] });
  const look = { file: `fan_${isMultiple ? 'red' : 'gold'}.png`, sizeMode: 'custom', type: 'sliced' } as const;
  const { width } = ink.getComponent(Label)!.getPicture();
  return node('fan', { size: [width + 30, LINE], comps: [comp(Sprite, look)] }, [ink]);
};

export interface ToldWin {
  title: string;
  /** Names of the fans, each with the others' multiple last. */
  fans: readonly string[];
  /** Left out for a hand that hasn't won. */
  score?: number;
  hand: ShownHand;
  /** Whoever won, unless it was the user. */
  winner: MahjongPlayerInfo | null;
}

/** A hand that was won with, its tiles as large as the width allows. */
export class WonHand extends BaseComponent<typeof tree> {
  override addEvent(): void {
    super.addEvent();
    this.onPart(this.node, 'size-changed', this.arrange);
    this.onPart(this.parts.fans, 'size-changed', this.arrange);
  }

  tell({ title, fans, score, hand, winner }: ToldWin): void {
    const { parts } = this;
    const headRoom = winner ? HEAD + 12 : 0;
    parts.winner.node.active = winner !== null;
    if (winner) showFigure(winner, parts.winner);
    parts.title.string = title;
    parts.title.node.x = headRoom;
    parts.fans.x = headRoom + parts.title.getPicture().width + 14;
    parts.fans.destroyAllChildren();
    for (const words of fans) parts.fans.addChild(fan(words));
    parts.gain.string = score === undefined ? '' : signed(score);
    parts.gain.node.color = scoreColour(score ?? 0);
    director.whenFree(() => {
      if (!this.isValid) return;
      this.lay(hand);
      this.arrange();
    });
  }

  /** Puts the tiles beside each other in the size of their pictures. */
  private lay({ melds, standing, won }: ShownHand): void {
    const { tiles } = this.parts;
    tiles.destroyAllChildren();
    let x = 0;
    const add = (tileId: number, place: { x: number; y?: number }): void => {
      const tile = smallTile('tile', OWN.width, { tileId, ...place });
      const at = place.x + OWN.width / 2;
      Object.assign(tile, { x: at - 30, opacity: 0 });
      tween<Node>(tile)
        .delay(tiles.children.length * STEP)
        .to(motion.quick, { x: at, opacity: 255 }, { easing: 'cubicOut' })
        .start();
      tiles.addChild(tile);
    };
    for (const meld of melds) {
      // the fourth tile of a kong lies on the others, as on the table
      meld.slice(0, 3).forEach((id, i) => add(id, { x: x + i * OWN.width }));
      if (meld[3] !== undefined) add(meld[3], { x: x + OWN.width, y: STACKED });
      x += (3 + GAP) * OWN.width;
    }
    for (const id of standing) {
      add(id, { x });
      x += OWN.width;
    }
    if (won === undefined) {
      tiles.width = x;
      return;
    }
    x += LAST_GAP * OWN.width;
    tiles.addChild(this.wonTile(won, x + OWN.width / 2, tiles.children.length * STEP));
    tiles.width = x + OWN.width;
  }

  /** It comes last, with a ring of gold. */
  private wonTile(tileId: number, x: number, delay: number): Node {
    // the ring's picture has 16 units of light around it
    const scale = 1.5;
    const around = (length: number) => (length + 6) / scale + 32;
    const ring = picture('ring', 'won_ring.png', { size: [around(OWN.width), around(OWN.height)], scale });
    const won: Node = node('won', { x, y: 8, scale: 0.5, opacity: 0 }, [smallTile('tile', OWN.width, { tileId }), ring]);
    tween(won).delay(delay).to(motion.normal, { scale: 1, opacity: 255 }, { easing: 'backOut' }).start();
    return won;
  }

  private arrange(): void {
    const { node: panelNode } = this;
    const { fans, tiles } = this.parts;
    const room = panelNode.width - 2 * SIDE;
    fans.width = room - fans.x - GAIN;
    const { view } = director;
    const hasBar = view.safeArea().y > -view.visibleHeight / 2;
    tiles.scale = Math.min((hasBar ? WIDEST_ABOVE_BAR : WIDEST) / OWN.width, room / tiles.width);
    const lineHeight = Math.max(LINE, fans.height);
    const tileHeight = tiles.scale * OWN.height;
    panelNode.height = 14 + lineHeight + 20 + tileHeight + 16;
    tiles.setPosition(-room / 2 + (room - tiles.scale * tiles.width) / 2, -panelNode.height / 2 + 16 + tileHeight / 2);
  }
}

export const wonHand = () => alive(WonHand, tree());
