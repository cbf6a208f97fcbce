import { director, type Point } from '../../engine';
import { sdkconst } from '../sdkconst';

/** ms that pass at least before a player has seen something new and puts his finger on it */
const SEEN = 250;
/** Taps that follow each other within so many ms at one place come in one go. */
const ONE_GO = 600;
/** How far apart the taps of one go may fall, in design units. */
const ONE_PLACE = 80;
/** ms after which even a player who taps on and on means what he sees */
const LONGEST_GO = 2000;

/** Without a direction: a clock that was set back has nothing under way. */
const between = (moment: number, other: number): number => Math.abs(moment - other);

/** Knows which taps were meant for what they hit. The view manager has the one that counts. */
export class TapGuard {
  /** When the player could first see it. */
  private changedAt = -Infinity;
  /** The last finger that came down, and the first one of the same go. */
  private touch = { at: -Infinity, place: { x: 0, y: 0 } };
  private goBegan = 0;

  /** Something has come or gone: the finger may be on its way to what was there before. */
  screenChanged(): void {
    this.isSeen();
    director.afterDraw(this.isSeen);
  }

  /** The finger came down `late` ms ago: a busy device tells of it later. */
  touched(place: Point, late: number): void {
    const at = Date.now() - late;
    const { touch } = this;
    const goesOn = between(at, touch.at) < ONE_GO && Math.hypot(place.x - touch.place.x, place.y - touch.place.y) < ONE_PLACE;
    if (!goesOn) this.goBegan = at;
    this.touch = { at, place };
  }

  isMeant(): boolean {
    const { changedAt, goBegan, touch } = this;
    const shownFor = between(touch.at, changedAt);
    const isStray = shownFor < SEEN || (changedAt >= goBegan && shownFor < LONGEST_GO);
    if (!isStray) this.changedAt = touch.at;
    return !isStray;
  }

  private readonly isSeen = (): void => void (this.changedAt = Date.now());
}

/** For what comes and goes inside a view; views tell of themselves. */
export const screenChanged = (): void => sdkconst.uiManager.taps.screenChanged();

/**
 * For taps that cost coins, money or a seat. False for one that was meant for what stood here before, and for the second of two on the
 * same place; such a tap is to do nothing.
 */
export const isMeant = (): boolean => sdkconst.uiManager.taps.isMeant();
