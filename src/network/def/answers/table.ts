import { answer, flag, list, map, noDefault, number, record, text } from './schema';

/** What the user is asked: the id that his answer must name, and since when his seconds run, in ms of the server's clock. */
const asked = { requestid: number, start_time: noDefault(number) };

/** The winning tiles of a waiting hand, by tile id: fan and hu types of each win. */
const callData = record({ call_tiles: noDefault(map(record({ multi: number, hu_types: list(number) }))) });
/** By the tile whose discard leaves a waiting hand. */
const callDataByDiscard = map(callData);

const huData = record({ seat: number, gen: number, multi: number, hu_types: list(number), tiles: list(number) });
const playerResult = record({ seat: number, cur_score: text, win_score: text, tiles: list(number) });
const swapTiles = record({ from: number, to: number, tiles: list(number) });

/** What happens at a table. Every one of these arrives inside "cproto.TableMsgAck". */
export const tableAnswers = {
  'pbmj.MJGameStartAck': answer({ banker: number, tile_count: number, scores: list(number), property: text }),
  'pbmj.MJOpenDoorAck': answer({ seat: number, tiles: list(number), call_data: callDataByDiscard }),
  'pbmj.MJRequestAck': answer({
    seat: number,
    /** bits of the actions allowed */
    request_type: number,
    ...asked,
    hu_multi: number,
    tings: map(record({ call_tiles: noDefault(callDataByDiscard) })),
  }),
  /** `left_tile` is the first tile of the run. */
  'pbmj.MJChowAck': answer({ seat: number, from: number, tile: number, left_tile: number, ting: flag, call_data: callDataByDiscard }),
  'pbmj.MJPonAck': answer({ seat: number, from: number, tile: number, ting: flag, call_data: callDataByDiscard }),
  'pbmj.MJKonAck': answer({ seat: number, from: number, tile: number, kon_type: number }),
  'pbmj.MJHuAck': answer({ pao_seat: number, tile: number, hu_data: list(huData) }),
  'pbmj.MJDrawAck': answer({ seat: number, tile: number, draw_type: number, call_data: callDataByDiscard }),
  'pbmj.MJDiscardAck': answer({ seat: number, tile: number }),
  'pbmj.MJTingAck': answer({ seat: number, tile: number, tian_ting: flag }),
  'pbmj.MJScoreChangeAck': answer({ score_reason: number, scores: list(number), tile: number, pao_seat: number, hu_data: list(huData) }),
  'pbmj.MJResultAck': answer({ liuju: flag, player_results: list(playerResult) }),
  'pbmj.MJCallDataAck': answer({ seat: number, call_data: callDataByDiscard }),
  'pbmj.MJRcmdFanAck': answer({ fans: list(number) }),
  'pbmj.MJTipAck': answer({ seat: number, tip: number }),
  'pbmj.MJSwapTilesAck': answer(asked),
  'pbmj.MJSwapFinishAck': answer({ seat: number, tiles: list(number) }),
  'pbmj.MJSwapTilesResultAck': answer({ swap_type: number, swap_tiles: list(swapTiles) }),
  'pbmj.MJDingQueAck': answer(asked),
  'pbmj.MJDingQueFinishAck': answer({ seat: number, color: number }),
  'pbmj.MJDingQueResultAck': answer({ colors: list(number) }),

  'pbbase.TrustAck': answer({ seat: number, trust: flag }),
  'pbbase.AnimationAck': answer({ requestid: number }),
  'pbbase.BankruptAck': answer({ seat: number, score: text }),

  'pbtdh.TDHPonAck': answer({ seat: number, from: number, tile: number, jiama: flag, call_data: callDataByDiscard }),
  'pbtdh.TDHBumaAck': answer({ seat: number }),
  'pbtdh.TDHMacntAck': answer({ seat: number, ma_cnt: number, cur_ma_cnt: number }),
  'pbtdh.TDHPaomaAck': answer({ ma_cnt: number, tiles: list(number), seat: number }),
  'pb.MjdzZhongCntAck': answer({ seat: number, zhong_cnt: number, cur_zhong_cnt: number }),
  'pb.MjdzZhongFanAck': answer({ seat: number, zhong_fan: number, tiles: list(number), hit_tiles: list(number) }),
  'pbhzxl.HZXLOutZhongAck': answer({ seat: number, count: number, multi: number }),
  'pbhaeb.HaebBaoAck': answer({ tile: number }),
};
