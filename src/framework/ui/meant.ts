import { Component, director, type Node, type Point } from '../../engine';
import { sdkconst } from '../sdkconst';

/** ms that pass at least before a player has seen something new and puts his finger on it */
const SEEN = 250;
/** Taps that follow each other within so many ms at one place come in one go. */
const ONE_GO = 600;
/** Within so many ms nobody looks and answers between two taps: those come in one rush. */
const ONE_RUSH = 350;
/** How far apart the taps of one go may fall, in design units. */
const ONE_PLACE = 80;
/** ms after which even a player who taps on and on means what he sees */
const LONGEST_GO = 2000;
/** From this opacity on a part can be made out. */
const VISIBLE = 50;
/** Whoever waits longer for an answer taps again, in ms. */
const PATIENCE = 600;

/** Something that the player has to see before his finger can mean it. */
export class Sight {
  /** When he could first see it. */
  since = -Infinity;

  /** It has changed, and shows so with the next picture. */
  renew(): void {
    const note = () => void (this.since = Date.now());
    note();
    director.afterDraw(note);
  }

  /** The last finger was on its way before he could see it. */
  get isUnseen(): boolean {
    return sdkconst.uiManager.taps.cameWithin(SEEN, this.since);
  }
}

/**
 * Knows which taps were meant for what they hit: those before which the player could see it. Who taps a place a second time has looked
 * before the first tap. The view manager has the one that counts. It is asked
 * - `isMeant` for what costs something or undoes what a tap has just done, which has to be seen itself, and happens once a go;
 * - `mayClose` for what closes a window, which he has to have seen, unless he closes several in a row;
 * - `isEcho` for everything else, which hears all taps but the second of two on what the first has brought.
 */
export class TapGuard {
  /** What lies where on the screen. */
  readonly screen = new Sight();
  /** What he is asked while he goes on with what lies there. */
  readonly offer = new Sight();
  /** When the finger left after the last tap that was meant. */
  private spentAt = -Infinity;
  /** The last finger that came down, `late` ms before the device told of it. */
  private touch = { at: -Infinity, late: 0, place: { x: 0, y: 0 } };
  /** The first fingers of the same go and of the same rush. */
  private goBegan = -Infinity;
  private rushBegan = 0;
  /** The finger before which he looked last. */
  private looked = 0;
  /** How many fingers this go has by now. */
  private fingers = 0;
  /** The last go that has changed the screen had two. */
  private tapsTwice = false;
  /** The last finger belongs to the one before: both came in one rush, or he taps everything twice. Who taps on and on means each. */
  private isSecond = false;
  /** The last finger has closed a window. */
  private hasClosed = false;
  /** It came soon after one that had: he closes several in a row, and needs to look at none. */
  private closesOn = false;

  /** The finger came down `late` ms ago: a busy device tells of it later. */
  touched(place: Point, late: number): void {
    const at = Date.now() - late;
    const { touch } = this;
    const isElsewhere = Math.hypot(place.x - touch.place.x, place.y - touch.place.y) > ONE_PLACE;
    const pause = isElsewhere ? Infinity : Math.abs(at - touch.at);
    if (pause >= ONE_GO) {
      // a key or a stepper is tapped as often as he needs it
      if (this.screen.since >= this.goBegan) this.tapsTwice = this.fingers === 2;
      this.goBegan = at;
      this.fingers = 0;
    }
    this.fingers++;
    if (pause > ONE_RUSH) this.rushBegan = at;
    const isRush = at > this.rushBegan && at - this.rushBegan < ONE_RUSH;
    this.isSecond = isRush || (this.tapsTwice && this.fingers === 2);
    // many older players tap everything twice, and take their time
    this.looked = pause > ONE_RUSH && pause < ONE_GO ? touch.at : this.rushBegan;
    this.closesOn = this.hasClosed && Math.abs(at - touch.at) < ONE_GO;
    this.hasClosed = false;
    this.touch = { at, late, place };
  }

  /** The finger came down before `moment`, or less than `ms` after it. A clock that was set back has nothing under way. */
  cameWithin(ms: number, moment: number): boolean {
    const passed = this.touch.at - moment;
    return passed < ms && passed > -LONGEST_GO;
  }

  /** Who taps everything twice hasn't touched yet what the first of two taps has brought. */
  cameAfter(moment: number): boolean {
    return this.goBegan > moment;
  }

  /** The finger hasn't been down long enough for him to see what it does. */
  get isBrief(): boolean {
    return Math.abs(Date.now() - this.touch.at) < SEEN;
  }

  /** `sight` is that of the tapped part. */
  isMeant(sight?: Sight): boolean {
    const { screen, offer, spentAt } = this;
    const places = [screen.since, sight?.since ?? -Infinity];
    const questions = [screen.since, offer.since];
    // who tapped too soon after a change has not seen it by a quick second tap either; from the third on he means it
    const isHasty = places.some(since => this.looked - since < SEEN && this.cameWithin(2 * SEEN, since));
    // who has just spent something, and isn't asked anything new, doesn't mean to do so again
    const isAgain = questions.every(since => since < spentAt) && this.isUnseen(spentAt, this.goBegan);
    const isStray = isHasty || isAgain || [...places, ...questions].some(since => this.isUnseen(since, this.looked));
    if (!isStray) this.spentAt = Date.now() - this.touch.late;
    return !isStray;
  }

  /** The tap is the second of two, of which the first has changed the screen. */
  get isEcho(): boolean {
    return this.isSecond && this.screen.since >= this.looked;
  }

  /** `window` is the sight of one that the tap would close. */
  mayClose(window: Sight): boolean {
    const isSeen = this.closesOn || !this.isUnseen(window.since, this.looked);
    return (this.hasClosed = isSeen && !this.isEcho);
  }

  /** He looked before `moment`, or the finger was on its way then. */
  private isUnseen(moment: number, looked: number): boolean {
    return this.cameWithin(moment < looked ? SEEN : LONGEST_GO, moment);
  }
}

/** Lies on a part that spends something, and sees when that comes or moves: a tap has to be meant for the place where it stands. */
export class Spending extends Component {
  private readonly sight = new Sight();
  private place!: Point;

  override onEnable(): void {
    this.place = this.node.convertToWorldSpaceAR();
    this.sight.renew();
  }

  override lateUpdate(): void {
    const { node, place } = this;
    const { x, y } = node.convertToWorldSpaceAR();
    if (Math.abs(x - place.x) > node.width / 2 || Math.abs(y - place.y) > node.height / 2) this.onEnable();
  }

  /** While it fades in nothing else stands there: it counts as soon as it can be made out. */
  get isMeant(): boolean {
    this.lateUpdate();
    return this.node.opacity >= VISIBLE && sdkconst.uiManager.taps.isMeant(this.sight);
  }

  static on(part: Node): Spending {
    return part.getComponent(Spending) ?? part.addComponent(Spending);
  }
}

/** For what one tap sets and the next one takes back, such as a switch: the second of two is to leave it as it is. */
export class SecondTap<T> {
  private tapped: T | null = null;
  private at = -Infinity;

  /** Hears of every tap, and tells whether it is the second of two on the same thing. */
  isOn(thing: T): boolean {
    if (thing === this.tapped && sdkconst.uiManager.taps.cameWithin(ONE_GO, this.at)) return true;
    this.tapped = thing;
    this.at = Date.now();
    return false;
  }
}

/**
 * For a button that takes back with the next tap what the server has just done for the last one. Over a slow line a player taps it again
 * and again, and what he taps right after the answer is still meant for what he has asked for.
 */
export class TurningButton {
  private askedAt = Infinity;
  private turnedAt = -Infinity;

  /** The answer is still to come. */
  get isAsking(): boolean {
    return this.askedAt < Infinity;
  }

  /** Hears of every tap, and tells whether it counts. */
  isMeant(): boolean {
    if (sdkconst.uiManager.taps.cameWithin(LONGEST_GO, this.turnedAt)) return false;
    this.askedAt = Math.min(this.askedAt, Date.now());
    return true;
  }

  /** The answer has come. */
  turn(): void {
    const now = Date.now();
    if (now - this.askedAt > PATIENCE) this.turnedAt = now;
    this.askedAt = Infinity;
  }
}

/** For what comes and goes inside a view; views tell of themselves, and so do the parts of `spend`. */
export const screenChanged = (): void => sdkconst.uiManager.taps.screen.renew();

/**
 * For taps that cost something or undo what a tap has just done. False for one that was meant for what stood here before, and for the
 * second of two on the same place; such a tap is to do nothing.
 */
export const isMeant = (): boolean => sdkconst.uiManager.taps.isMeant();
