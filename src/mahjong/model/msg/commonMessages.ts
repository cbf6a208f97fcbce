import { AIDiscardMgr } from '../AIDiscardMgr';
import { MahjongEventDef as Event } from '../def/MahjongEventDef';
import type { MahjongData } from '../state/MahjongData';
import type { ExchangeAckDao } from './ExchangeAckDao';
import { type TableMessages, tell } from './TableMessages';

/** The answers of every mahjong table. */
export const COMMON_MESSAGES: TableMessages = {
  'pbmj.MJGameStartAck': {
    apply: (dao, data, answer) => dao.handleGameBeginData(data, answer),
    tell(_, data) {
      tell(Event.MJE_GAME_BEGIN);
      if (data.hasConfirmDealer()) tell(Event.MJE_INIT_DEALER);
    },
  },
  'pbmj.MJOpenDoorAck': {
    apply: (dao, data, answer) => dao.handleOpenDoorData(data, answer),
    tell: ({ seat, tiles }, data) => seat === data.selfSeat && tell(Event.MJE_TIDY_TILES, { tiles }),
  },
  'pbmj.MJRequestAck': {
    apply(dao, data, answer) {
      // what another seat is asked is none of the user's business
      if (answer.seat !== data.selfSeat) return;
      dao.handleActionData(data, answer);
      if (!data.isInHistory) AIDiscardMgr.Instance.onOffer(answer);
    },
    tell({ seat, requestid }, data) {
      // what the program has answered for the user at once is nothing for him to look at
      if (seat === data.selfSeat && data.getActionRequestId() === requestid) tell(Event.MJE_SERVER_REQUEST_ACTION);
    },
  },
  'pbmj.MJDrawAck': {
    apply: (dao, data, answer) => dao.handleDrawTileData(data, answer),
    tell({ seat, tile }, data) {
      if (seat === data.selfSeat) data.beginPeek();
      tell(Event.MJE_ACTION_DRAWING, { seat, tileId: tile });
    },
  },
  'pbmj.MJDiscardAck': {
    apply: (dao, data, answer) => dao.handleDiscardTileData(data, answer),
    tell: ({ seat, tile }, data) =>
      tell(Event.MJE_ACTION_DISCARD, { seat, tileId: tile, takenOutTileId: data.getAnsweredTakeOutTile(seat) }),
  },
  'pbmj.MJChowAck': {
    apply: (dao, data, answer) => dao.handleChiData(data, answer),
    tell: ({ seat, ting }) => tell(Event.MJE_ACTION_CHI, { seat, ting }),
  },
  'pbmj.MJPonAck': {
    apply: (dao, data, answer) => dao.handlePengData(data, answer),
    tell: ({ seat, from, tile, ting }) => tell(Event.MJE_ACTION_PENG, { seat, discardSeat: from, tileId: tile, ting }),
  },
  'pbmj.MJKonAck': {
    apply: (dao, data, answer) => dao.handleGangData(data, answer),
    tell: ({ seat, tile, kon_type }) => tell(Event.MJE_ACTION_GANG, { seat, tileId: tile, gangType: kon_type }),
  },
  'pbmj.MJTingAck': {
    apply: (dao, data, answer) => dao.handleCallTileData(data, answer),
    tell: ({ seat, tile }) => tell(Event.MJE_ACTION_TING, { seat, tileId: tile }),
  },
  'pbmj.MJHuAck': {
    apply: (dao, data, answer) => dao.handleWinData(data, answer),
    tell: answer => tell(Event.MJE_ACTION_WIN, answer),
  },
  'pbmj.MJScoreChangeAck': {
    apply: (dao, data, answer) => dao.handleScoreChangeData(data, answer),
    tell(answer) {
      tell(Event.MJE_SCORE_CHANGE, answer);
      tell(Event.MJE_PLAYER_REFRESH_SCORE);
    },
  },
  'pbmj.MJResultAck': {
    apply: (dao, data, answer) => dao.handleResultData(data, answer),
    tell: answer => tell(Event.MJE_RESULT, answer),
  },
  'pbmj.MJCallDataAck': {
    apply: (dao, data, answer) => dao.handleCallData(data, answer),
    tell: () => tell(Event.MJE_CALLDATA_NOTIFY),
  },
  'pbmj.MJRcmdFanAck': {
    apply(_, data, { fans }) {
      data.suggestFan = fans;
    },
    tell: () => tell(Event.REFRESH_SUGGEST_FAN),
  },
  'pbbase.TrustAck': {
    apply: (dao, data, answer) => dao.handlePlayTrustData(data, answer),
    tell: ({ seat, trust }, data) => tell(Event.MJE_TRUST_PLAY, { userId: data.getPlayerInfo(seat)?.userId, trust }),
  },
  'pbbase.BankruptAck': {
    apply: (dao, data, answer) => dao.handBankRuptData(data, answer),
    tell: answer => tell(Event.MJE_BANKRUPT_RESULT, answer),
  },
  'pbmj.MJTipAck': { tell: ({ seat, tip }, data) => seat === data.selfSeat && tell(Event.GAME_HINT_MSG, { hintType: tip }) },
  qelmahjongmessage_ack_msg: { tell: ({ messagetype }) => tell(Event.MJE_MESSAGE_NOTIFY, messagetype) },
};

/** Adds the choices before play: the tile exchange and the missing suit. */
export const EXCHANGE_MESSAGES: TableMessages<MahjongData, ExchangeAckDao> = {
  ...COMMON_MESSAGES,
  qelmahjongconfirmexchangecount_ack_msg: {
    apply: (_, data) => data.setExchangeCountStage(true),
    tell: () => tell(Event.MJE_EXCHANGECOUNT_CONFIRM),
  },
  qelmahjongexchangecount_ack_msg: {
    apply: (dao, data, { count }) => dao.handleExchangeCountData(data, count),
    tell: () => tell(Event.MJE_EXCHANGECOUNT_RESULT),
  },
  'pbmj.MJSwapTilesAck': {
    apply: (dao, data, answer) => dao.handleExchangeSelectData(data, answer),
    tell: () => tell(Event.MJE_EXCHANGE_SELECTE),
  },
  'pbmj.MJSwapFinishAck': {
    apply: (dao, data, answer) => dao.handleExchangeSelectOverData(data, answer),
    tell: ({ seat }) => tell(Event.MJE_EXCHANGE_SELECTE_OVER, { seat }),
  },
  'pbmj.MJSwapTilesResultAck': {
    apply: (dao, data, answer) => dao.handleExchangeResultData(data, answer),
    tell: ({ swap_type }) => tell(Event.MJE_EXCHANGE_RESULT, { exchangetype: swap_type }),
  },
  'pbmj.MJDingQueAck': {
    apply: (dao, data, answer) => dao.handleFixMissingStart(data, answer),
    tell: () => tell(Event.MJE_FIXMISSING),
  },
  'pbmj.MJDingQueFinishAck': { apply: (dao, data, answer) => dao.handleFixMissingConfirmData(data, answer) },
  'pbmj.MJDingQueResultAck': {
    apply: (dao, data, answer) => dao.handleFixMissingResultData(data, answer),
    tell: () => tell(Event.MJE_FIXMISSING_RESULT),
  },
};
