import { sdkconst } from '../../../framework/sdkconst';
import type { Answers } from '../../../network/def/answers';
import { BaseMsgController, type TableMsgHandler } from '../../../services/system/BaseMsgController';
import { AIDiscardMgr } from '../AIDiscardMgr';
import { GameMsgEvents } from '../def/GameMsgEvents';
import { MahjongMsgDef as Msg } from '../def/MahjongMsgDef';
import type { MahjongData } from '../state/MahjongData';
import { HoldWatchdog } from './HoldWatchdog';
import { MahjongAckDao } from './MahjongAckDao';
import { MahjongReq } from './MahjongReq';

export type TableAnswerName = keyof Answers & string;

/** Connects one table with the message queue: answers come in, requests go out, animating views hold the queue. */
export class MahjongBaseMsgController<D extends MahjongData = MahjongData> extends BaseMsgController {
  protected readonly ackDao: MahjongAckDao<D> = this.initAckDao();
  private readonly request = this.initMahjongReq();
  private readonly names: string[] = [];
  private readonly watchdog = new HoldWatchdog(bit => this.resumeMsg(bit));

  initAckDao(): MahjongAckDao<D> {
    return new MahjongAckDao<D>();
  }

  initMahjongReq(): MahjongReq {
    return new MahjongReq();
  }

  getGameReq(): MahjongReq {
    return this.request;
  }

  override Start(): void {
    sdkconst.msgQueue.startSchedule();
    this.watchdog.start();
  }

  override Stop(): void {
    this.watchdog.stop();
    sdkconst.msgQueue.reset();
  }

  override registerMsgHandle(): void {
    const dao = this.ackDao;
    this.hear(Msg.AnimationAck, (data, { requestid }) => {
      if (!data.isInHistory) this.request.sendMahjongAnimationReq(data.selfSeat, requestid);
    });
    this.hear(Msg.MJGameStartAck, (data, answer) => dao.handleGameBeginData(data, answer));
    this.hear(Msg.MJOpenDoorAck, (data, answer) => dao.handleOpenDoorData(data, answer));
    this.hear(Msg.MJDrawAck, (data, answer) => dao.handleDrawTileData(data, answer));
    this.hear(Msg.MJDiscardAck, (data, answer) => dao.handleDiscardTileData(data, answer));
    this.hear(Msg.MJRequestAck, (data, answer) => {
      dao.handleActionData(data, answer);
      if (!data.isInHistory) AIDiscardMgr.Instance.onOffer(answer);
    });
    this.hear(Msg.MJChowAck, (data, answer) => dao.handleChiData(data, answer));
    this.hear(Msg.MJPonAck, (data, answer) => dao.handlePengData(data, answer));
    this.hear(Msg.MJKonAck, (data, answer) => dao.handleGangData(data, answer));
    this.hear(Msg.MJTingAck, (data, answer) => dao.handleCallTileData(data, answer));
    this.hear(Msg.MJHuAck, (data, answer) => dao.handleWinData(data, answer));
    this.hear(Msg.MJScoreChangeAck, (data, answer) => dao.handleScoreChangeData(data, answer));
    this.hear(Msg.MJResultAck, (data, answer) => dao.handleResultData(data, answer));
    this.hear(Msg.MJCallDataAck, (data, answer) => dao.handleCallData(data, answer));
    this.hear(Msg.TrustAck, (data, answer) => dao.handlePlayTrustData(data, answer));
    this.hear(Msg.QEL_MAHJONG_BANKRUPT_ACK, (data, answer) => dao.handBankRuptData(data, answer));
    this.hear(Msg.MJRcmdFanAck, (data, { fans }) => {
      data.suggestFan = fans;
    });
    // only their view events matter
    this.hear(Msg.MJTipAck, () => {});
    this.addMsgHandle(Msg.QEL_MAHJONG_MESSAGE_ACK, () => {});
  }

  /** Applies one kind of answer to the table's state. */
  protected hear<N extends TableAnswerName>(name: N, apply: (data: D, answer: Answers[N]) => void): void {
    this.addMsgHandle(name, apply);
  }

  override addMsgHandle(name: string, handler: TableMsgHandler): void {
    super.addMsgHandle(name, handler);
    this.names.push(name);
  }

  override unRegisterMsgHandle(): void {
    for (const name of this.names.splice(0)) this.removeMsgHandle(name);
  }

  override addEvent(): void {
    sdkconst.msgCenter.on(GameMsgEvents.GAME_LOCK_MSG, this, this.lock);
    sdkconst.msgCenter.on(GameMsgEvents.GAME_UNLOCK_MSG, this, this.unlock);
  }

  override removeEvent(): void {
    sdkconst.msgCenter.offAll(this);
    this.watchdog.stop();
  }

  private lock(bit: number): void {
    if (!bit) return console.warn('a view holds the message queue without naming its bit');
    this.watchdog.taken(bit);
    this.pauseMsg(bit);
  }

  private unlock(bit: number): void {
    if (!bit) return console.warn('a view lets go of the message queue without naming its bit');
    this.watchdog.released(bit);
    this.resumeMsg(bit);
  }
}
