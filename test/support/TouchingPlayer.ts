import type { Page } from 'playwright-core';
import { ActionButton } from '../../src/mahjong/table/panels/actionButtons';
import { find, look, type Seen } from './screen';

const { BTN_HU, BTN_GANG, BTN_PENG, BTN_CHITING, BTN_CHI, BTN_TING, BTN_DISCARD, BTN_PASS } = ActionButton;
/** What he takes first, where it is offered. */
const WISHES = {
  win: BTN_HU,
  kong: BTN_GANG,
  peng: BTN_PENG,
  'run with ting': BTN_CHITING,
  run: BTN_CHI,
  ting: BTN_TING,
  declare: BTN_DISCARD,
  pass: BTN_PASS,
};
const SUITS = [0, 1, 2];
/** Longer than a tap takes to show, in ms. */
const PAUSE = 120;

interface OwnTile extends Seen {
  suit: number;
}

/** The standing tiles of the own hand, from the left; the drawn one is the last. */
function ownTiles(seen: readonly Seen[]): OwnTile[] {
  const tiles = seen.filter(({ path, picture }) => path.endsWith('/ownTiles/tile/tileTexture') && picture);
  const bodies = seen.filter(({ path, picture }) => path.endsWith('/ownTiles/tile/tileBase') && picture.endsWith('bottom_stand.png'));
  const isStanding = (tile: Seen) => bodies.some(body => Math.abs(body.x - tile.x) < 2 && Math.abs(body.y - tile.y) < 20);
  return tiles
    .filter(isStanding)
    .map(tile => ({ ...tile, suit: (Number(/mahjong_(\d+)/.exec(tile.picture)![1]) - 1) >> 4 }))
    .sort((a, b) => a.x - b.x);
}

/** The button that he would tap first, with its wish. */
function offered(seen: readonly Seen[]): [wish: string, button: Seen] | undefined {
  for (const [wish, button] of Object.entries(WISHES)) {
    const offer = find(seen, `actionPanel/corner/btns/${button}`);
    if (offer) return [wish, offer];
  }
  return undefined;
}

/** Plays at the table by touching what shows on the screen. */
export class TouchingPlayer {
  /** What he has done so far: "exchange", "missing", "discard", "win". */
  readonly done = new Set<string>();
  private missing = -1;

  constructor(private readonly page: Page) {}

  /** Plays on until something shows, or until the screen is as wanted. */
  async playUntil(wanted: string | ((seen: readonly Seen[]) => boolean)): Promise<void> {
    const isThere = typeof wanted === 'string' ? (seen: readonly Seen[]) => !!find(seen, wanted) : wanted;
    for (;;) {
      const seen = await look(this.page);
      if (isThere(seen)) return;
      const act = this.choose(seen);
      if (act) await act();
      await this.page.waitForTimeout(PAUSE);
    }
  }

  private choose(seen: readonly Seen[]): (() => Promise<void>) | undefined {
    const tiles = ownTiles(seen);
    const bySuit = SUITS.map(suit => tiles.filter(tile => tile.suit === suit));
    if (find(seen, 'exchangeview')) return () => this.exchange(seen, bySuit);
    if (find(seen, 'fixmissingview')) return () => this.giveUp(seen, bySuit);
    const option = seen.find(({ path }) => path.includes('/meldSelectView/'));
    if (option) return () => this.tap(option);
    const [wish, offer] = offered(seen) ?? [];
    if (offer) return () => this.tap(offer, wish);
    const isMyTurn = find(seen, 'clock/focus/light3') && tiles.length % 3 === 2;
    if (isMyTurn) return () => this.discard(bySuit[this.missing]?.[0] ?? tiles.at(-1)!);
    return undefined;
  }

  private async exchange(seen: readonly Seen[], bySuit: OwnTile[][]): Promise<void> {
    const isChosen = find(seen, 'exchangeview/band/count')!.text.includes('确认');
    if (isChosen) return this.tap(find(seen, 'exchangeview/band/okBtn')!, 'exchange');
    const [fewest] = bySuit.filter(suited => suited.length >= 3).sort((a, b) => a.length - b.length);
    for (const tile of fewest.slice(0, 3)) await this.tap(tile);
  }

  private async giveUp(seen: readonly Seen[], bySuit: OwnTile[][]): Promise<void> {
    if (find(seen, 'fixmissingview/band/hint')!.text.includes('等待')) return;
    const counts = bySuit.map(suited => suited.length);
    this.missing = counts.indexOf(Math.min(...counts));
    await this.tap(find(seen, `fixmissingview/band/suit${this.missing}`)!, 'missing');
  }

  /** One tap lifts the tile, the next one throws it, unless something better has been offered meanwhile. */
  private async discard(tile: Seen): Promise<void> {
    await this.tap(tile);
    await this.page.waitForTimeout(PAUSE);
    if (!offered(await look(this.page))) await this.tap(tile, 'discard');
  }

  private async tap({ x, y }: Seen, what?: string): Promise<void> {
    await this.page.mouse.click(x, y);
    if (what) this.done.add(what);
  }
}
