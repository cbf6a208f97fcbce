import { time } from '../../../../framework/timer/ZorvTime';
import type { HandTime } from '../HandTime';
import type { Meld } from '../../tiles/Meld';

/** What the server allows the user now: true under each `MahjongDef.Action` it offers. */
export type ActionPermissionMap = Readonly<Record<number, true | undefined>>;

/** Melds that the user may make now. */
export interface OfferedMelds {
  chi?: readonly Meld[];
  peng?: readonly Meld[];
  gang?: readonly Meld[];
}

/** Whose turn it is, and what the server asks of the user. */
export class Turn {
  private offerId = 0;
  private permissions: ActionPermissionMap = {};
  private requestTime = 0;
  private huTimes = -1;
  private activeSeat = -1;
  private melds: OfferedMelds = {};
  private gangsBefore: readonly Meld[] = [];
  private callDataChanged = false;
  readonly #handTime: HandTime;

  constructor(handTime: HandTime) {
    this.#handTime = handTime;
  }

  setActionRequest(offerId: number, permissions: ActionPermissionMap): void {
    this.offerId = offerId;
    this.permissions = permissions;
  }

  /** Nothing is asked of the user any more. */
  resetRequest(): void {
    this.setActionRequest(0, {});
  }

  getActionRequestId(): number {
    return this.offerId;
  }

  getRequestActions(): ActionPermissionMap {
    return this.permissions;
  }

  hasActionPermission(action: number): boolean {
    return this.permissions[action] === true;
  }

  /** Now, unless the server says when it asked. */
  setRequestStartTime(startTime = time.getCurrentServerTime()): void {
    this.requestTime = this.#handTime.at(startTime);
  }

  /** Since when the user's seconds run, in ms of the hand's time. */
  getRequestStartTime(): number {
    return this.requestTime;
  }

  setHuTimes(multiple: number): void {
    this.huTimes = multiple;
  }

  /** Multiple of the win on offer, -1 without one. */
  getHuTimes(): number {
    return this.huTimes;
  }

  setActiveSeat(seat: number): void {
    this.activeSeat = seat;
  }

  getActiveSeat(): number {
    return this.activeSeat;
  }

  // --- melds on offer

  /** Kinds that aren't named stay as they are. */
  offerSelfMelds(melds: OfferedMelds): void {
    this.melds = { ...this.melds, ...melds };
  }

  clearSelfMelds(): void {
    this.melds = {};
  }

  getSelfChiMelds(): readonly Meld[] {
    return this.melds.chi ?? [];
  }

  getSelfPengMelds(): readonly Meld[] {
    return this.melds.peng ?? [];
  }

  getSelfGangMelds(): readonly Meld[] {
    return this.melds.gang ?? [];
  }

  /** Remembers which kongs the user let pass with his discard. */
  updateLastGangMelds(): void {
    this.gangsBefore = this.getSelfGangMelds();
  }

  /** Every kong on offer has been let pass before. */
  checkMissGang(): boolean {
    const gangs = this.getSelfGangMelds();
    const passed = new Set(this.gangsBefore.map(meld => meld.getSpecialTileId()));
    return gangs.length > 0 && gangs.every(meld => passed.has(meld.getSpecialTileId()));
  }

  /** The waiting tiles have changed and their views must follow. */
  setNeedUpdateCallInfo(hasChanged: boolean): void {
    this.callDataChanged = hasChanged;
  }

  isNeedUpdateCallInfo(): boolean {
    return this.callDataChanged;
  }
}
