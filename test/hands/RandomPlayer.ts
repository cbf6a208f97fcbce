import { mahjongReq } from '../../src/mahjong/model/msg/MahjongReq';
import { convertMsg2ViewMsg, sdkconst } from '../../src/framework/sdkconst';
import { MahjongDef, tileSuit } from '../../src/mahjong/model/def/MahjongDef';
import { MahjongEventDef } from '../../src/mahjong/model/def/MahjongEventDef';
import type { MahjongSystem } from '../../src/mahjong/model/MahjongSystem';
import { EventId } from '../../src/network/def/EventDef';

const { Action } = MahjongDef;

type Choice = () => void;

/** So many times as tempting as any other discard. */
const EAGER_TO_DECLARE = 10;

/** Does whatever the table allows, by chance, the way the table's views would: through the state and the request sender. */
export class RandomPlayer {
  /** Thinks about a choice for ever. */
  isStuck = false;
  /** Choices until he gets stuck. */
  protected choicesLeft = Infinity;

  constructor(
    protected readonly game: MahjongSystem,
    private readonly random: () => number,
  ) {
    this.listen();
  }

  /** He answers as soon as he is asked. */
  protected listen(): void {
    const { msgCenter } = sdkconst;
    msgCenter.on(MahjongEventDef.MJE_EXCHANGE_SELECTE, this, this.decide);
    msgCenter.on(MahjongEventDef.MJE_FIXMISSING, this, this.decide);
    msgCenter.on(MahjongEventDef.MJE_SERVER_REQUEST_ACTION, this, this.decide);
    msgCenter.on(convertMsg2ViewMsg(EventId.HISTORY_END_ACK), this, this.decide);
  }

  /** Answers what the table asks of the user now, if anything. */
  decide(): void {
    if (this.isStuck) return;
    const choices = this.choices();
    if (choices.length === 0) return;
    this.isStuck = this.choicesLeft-- <= 0;
    if (!this.isStuck) this.pick(choices)();
  }

  /** Makes some more choices and gets stuck at the next one. */
  playOn(choices = Infinity): void {
    this.choicesLeft = choices;
    this.isStuck = false;
    this.decide();
  }

  protected get table() {
    return this.game.gameData!;
  }

  protected get request() {
    return mahjongReq;
  }

  private pick<T>(from: readonly T[]): T {
    return from[Math.floor(this.random() * from.length)];
  }

  private choices(): Choice[] {
    const { table } = this;
    const player = table.getSelfPlayerInfo();
    if (!player) return [];
    if (table.isExchangeStage()) return player.isExchangeSelectOver() ? [] : this.exchanges();
    if (table.isFixmissingStage()) return player.isFixmissingConfirmed() ? [] : [0, 1, 2].map(suit => () => this.giveUpSuit(suit));
    return [...this.claims(), ...this.discards()];
  }

  /** Three tiles of each suit that has as many. */
  protected exchanges(): Choice[] {
    const ids = this.table.getSelfPlayerInfo()!.getHand().getTiles().map(tile => tile.id); // prettier-ignore
    const bySuit = [0, 1, 2].map(suit => ids.filter(id => tileSuit(id) === suit));
    return bySuit.filter(suited => suited.length >= 3).map(suited => () => this.exchange(suited.slice(0, 3)));
  }

  protected exchange(tiles: readonly number[]): void {
    this.request.sendMahjongExchangeSelect(this.table.requestid, tiles);
  }

  protected giveUpSuit(suit: number): void {
    this.request.sendMahjongFixmissing(this.table.requestid, suit);
  }

  /** A win or a claim is more tempting than to pass. */
  private claims(): Choice[] {
    const { table } = this;
    const may = (action: number) => table.hasActionPermission(action);
    const act = (type: number, tile?: number) => () => this.act(type, tile);
    const claims: Choice[] = [
      ...(may(Action.ACTION_TYPE_WIN) ? [act(MahjongDef.REQUEST_TYPE_WIN)] : []),
      // the table remembers them longer than they are on offer
      ...(may(Action.ACTION_TYPE_GANG) ? table.getSelfGangMelds() : []).map(meld =>
        act(MahjongDef.REQUEST_TYPE_GANG, meld.getSpecialTileId()),
      ),
      ...table
        .getSelfPengMelds()
        .flatMap(meld => [
          ...(may(Action.ACTION_TYPE_PENG) ? [act(MahjongDef.REQUEST_TYPE_PENG, meld.getSpecialTileId())] : []),
          ...(may(Action.ACTION_TYPE_PENGTING) ? [act(MahjongDef.REQUEST_TYPE_PENGTING, meld.getSpecialTileId())] : []),
        ]),
      ...(may(Action.ACTION_TYPE_CHI) ? table.getSelfChiMelds() : []).map(meld =>
        act(MahjongDef.REQUEST_TYPE_CHI, meld.getSpecialTileId()),
      ),
      ...table.getSelfChiTingMelds().map(meld => act(MahjongDef.REQUEST_TYPE_CHITING, meld.getSpecialTileId())),
    ];
    return claims.length > 0 ? [...claims, ...claims, ...claims, act(MahjongDef.REQUEST_TYPE_GIVEUP)] : [];
  }

  private discards(): Choice[] {
    const { table } = this;
    const tiles = table.getSelfPlayerInfo()!.getHand().getTiles().filter(tile => table.mayDiscard(tile.id)); // prettier-ignore
    const plain = tiles.map(tile => () => this.discard(tile.id));
    if (!table.hasActionPermission(Action.ACTION_TYPE_CALL) || table.mustDeclareTing()) return plain;
    const ready = tiles.filter(({ id }) => table.getMyCallData().isCanCallTile(id));
    return [...plain, ...ready.flatMap(({ id }) => Array.from({ length: EAGER_TO_DECLARE }, () => () => this.declare(id)))];
  }

  private declare(tile: number): void {
    this.table.setDeclaringTing(true);
    this.discard(tile);
  }

  protected discard(tile: number): void {
    const [requestId, type] = [this.table.getActionRequestId(), this.table.getDiscardType()];
    if (!this.table.takeOutTile(tile)) throw new Error(`the table refuses tile ${tile}`);
    this.request.sendMahjongRequest(this.table.selfSeat, requestId, type, tile);
    this.table.resetRequest();
  }

  protected act(type: number, tile?: number): void {
    this.request.sendMahjongRequest(this.table.selfSeat, this.table.getActionRequestId(), type, tile);
    this.table.resetRequest();
  }
}
