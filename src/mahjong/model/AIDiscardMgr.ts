import { sdkconst } from '../../framework/sdkconst';
import type { Answers } from '../../network/def/answers';
import { currentTable } from './currentTable';
import { MahjongDef } from './def/MahjongDef';
import { type DiscardRequestPayload, MahjongClientReqDef, MahjongEventDef } from './def/MahjongEventDef';

type Offer = Answers['pbmj.MJRequestAck'];

const { REQUEST_TYPE_DISCARD_TILE: DISCARD, REQUEST_TYPE_WIN: WIN } = MahjongDef;
const CLAIMS =
  MahjongDef.REQUEST_TYPE_GANG |
  MahjongDef.REQUEST_TYPE_PENG |
  MahjongDef.REQUEST_TYPE_CHI |
  MahjongDef.REQUEST_TYPE_CHITING |
  MahjongDef.REQUEST_TYPE_PENGTING;
const DISCARD_DELAY = 500;
/** Long enough to see the tile that wins. */
const WIN_DELAY = 1500;

/** Plays a ready hand for the user once he has asked for it: wins, throws back every other draw, and claims nothing. */
export class AIDiscardMgr {
  private static _instance: AIDiscardMgr | null = null;
  private isOn = false;
  private lastOffer: Offer | null = null;
  /** Waits for the end of a peek at the drawn tile. */
  private heldOffer: Offer | null = null;

  static get Instance(): AIDiscardMgr {
    return (AIDiscardMgr._instance ??= new AIDiscardMgr());
  }

  /** Every table calls it when it opens: the mode never outlasts a hand. */
  init(): void {
    this.stopAutoDiscard();
    sdkconst.msgCenter.on(MahjongEventDef.MJE_GAME_BEGIN, this, this.stopAutoDiscard);
    sdkconst.msgCenter.on(MahjongEventDef.MJE_RESULT, this, this.stopAutoDiscard);
    sdkconst.msgCenter.on(MahjongEventDef.GAME_MIYAN_ACTION_END, this, this.takeHeldOffer);
  }

  get isAIDiscarding(): boolean {
    return this.isOn;
  }

  set isAIDiscarding(isOn: boolean) {
    if (!isOn) {
      this.stopAutoDiscard();
      return;
    }
    this.isOn = true;
    // the user may be asked something just now
    const { lastOffer } = this;
    if (lastOffer && lastOffer.requestid === currentTable()?.getActionRequestId()) this.onOffer(lastOffer);
  }

  stopAutoDiscard(): void {
    this.isOn = false;
    this.heldOffer = null;
    sdkconst.timer.clearAll(this);
  }

  onOffer(offer: Offer, mayHold = true): void {
    const data = currentTable();
    this.lastOffer = offer;
    if (!this.isOn || !data) return;
    if (mayHold && data.getMinpaiType() !== 0) {
      this.heldOffer = offer;
      return;
    }
    sdkconst.timer.clearAll(this);
    const { request_type: type, requestid } = offer;
    if (type & WIN) this.later(WIN_DELAY, requestid, () => this.win());
    else if (type & CLAIMS) {
      if (type & DISCARD) this.throwDrawn();
      else this.ask(MahjongClientReqDef.MJE_REQ_PASS_ACTION);
    } else if (type & DISCARD) this.later(DISCARD_DELAY, requestid, () => this.throwDrawn());
  }

  private takeHeldOffer(): void {
    const offer = this.heldOffer;
    this.heldOffer = null;
    if (offer) this.onOffer(offer, false);
  }

  /** Unless the offer is gone by then. */
  private later(ms: number, offerId: number, act: () => void): void {
    sdkconst.timer.once(ms, this, () => {
      if (currentTable()?.getActionRequestId() === offerId) act();
    });
  }

  private win(): void {
    this.ask(MahjongClientReqDef.MJE_REQ_HU);
    this.stopAutoDiscard();
  }

  private throwDrawn(): void {
    const drawn = currentTable()?.getSelfPlayerInfo()?.getDrawTile();
    if (!drawn) return;
    const payload: DiscardRequestPayload = { tileId: drawn.id, foeceId: drawn.id };
    sdkconst.msgCenter.notify(MahjongEventDef.GAME_REQUEST_DISCARD, payload);
  }

  private ask(requestId: string): void {
    sdkconst.msgCenter.notify(MahjongEventDef.MJE_CLIENT_REQUEST_ACTION, { requestId });
  }
}
