import { sdkconst } from '../../framework/sdkconst';
import { tileId } from '../../mahjong/model/def/MahjongDef';
import { KonType, ScoreReason } from '../../mahjong/model/def/TableNumbers';
import type { MahjongData } from '../../mahjong/model/state/MahjongData';
import { recordFlows } from '../../mahjong/model/state/scoreFlows';
import { TileGenerator } from '../../mahjong/model/tiles/TileGenerator';
import { sampleMatch } from './sampleTable';

/** What lies in front of a seat at the end, written as players do: "222555m9p". */
interface SampleTiles {
  standing: string;
  melds?: readonly string[];
  won?: string;
}

const SUITS = 'msp';
const tilesOf = (words: string): number[] =>
  [...words.matchAll(/(\d+)([msp])/g)].flatMap(([, ranks, suit]) =>
    [...ranks!].map(rank => tileId(SUITS.indexOf(suit!), Number(rank) - 1)),
  );

const TILES: readonly SampleTiles[] = [
  { standing: '2225558889m', melds: ['333m'], won: '9m' },
  { standing: '123456s2233p', melds: ['777s'] },
  { standing: '1133m5577s22499p', won: '4p' },
  { standing: '1289m147s255889p' },
];

export interface SampleHand {
  /** By seat; the user's own name stands at his seat. */
  names?: readonly string[];
  /** The user's seat: the first wins most, the last loses everything. */
  own?: number;
  /** What the first seat wins with. */
  winner?: SampleTiles & { fans: readonly number[] };
  /** Multiplies every score. */
  base?: number;
  bonus?: Record<string, unknown> | null;
  /** Nobody has won; only kongs and readiness were paid for. */
  isDrawn?: boolean;
}

/** A hand with several wins has just ended. */
export function sampleHand({
  names = ['阿榕', '雨巷', '老白茶', '三万先生'],
  own = 0,
  winner = { ...TILES[0]!, fans: [1, 21, 23, 57, 49] },
  base = 100,
  bonus = null,
  isDrawn = false,
}: SampleHand = {}): void {
  const table = sampleMatch().gameData!;
  names.forEach((nickname, seat) => table.setPlayerInfo({ uid: seat === own ? sdkconst.userinfo.userId : 3000 + seat, seat, nickname }));
  table.selfSeat = own;
  const tiles = [winner, ...TILES.slice(1)];
  tiles.forEach((each, seat) => layOpen(table, seat, each));
  const wonWith = tiles.map(({ won }) => tilesOf(won ?? '')[0] ?? 0);
  const win = (seat: number, multi: number, ...hu_types: number[]) => ({ seat, multi, gen: 0, hu_types, tiles: [] });
  const scores = (...units: number[]) => units.map(unit => unit * base);
  const flows = [
    { score_reason: 0, tile: wonWith[0]!, scores: scores(24, -8, -8, -8), pao_seat: -1, hu_data: [win(0, 8, 2, 23)] },
    { score_reason: 0, tile: wonWith[2]!, scores: scores(-4, 0, 4, 0), pao_seat: 0, hu_data: [win(2, 4, 1, 22)] },
    { score_reason: 0, tile: wonWith[0]!, scores: scores(64, 0, 0, -64), pao_seat: 3, hu_data: [win(0, 64, ...winner.fans)] },
    { score_reason: 1, tile: 17, scores: scores(6, -2, -2, -2), pao_seat: -1, hu_data: [] },
    { score_reason: 3, tile: 17, scores: scores(-2, 2, 0, 0), pao_seat: -1, hu_data: [] },
    { score_reason: 5, tile: 17, scores: scores(16, 0, 0, -16), pao_seat: -1, hu_data: [] },
  ].filter(({ score_reason }) => !isDrawn || score_reason !== ScoreReason.WIN);
  for (const flow of flows) recordFlows(table, { '@type': '', ...flow });
  for (const player of table.playerInfoMap) {
    player.setnCurScore(flows.reduce((sum, flow) => sum + flow.scores[player.seat]!, 0));
    for (const { hu_data, pao_seat, tile } of flows) {
      const huData = hu_data.find(({ seat }) => seat === player.seat);
      if (huData) player.setWinInfo({ winTileId: tile, paoSeat: pao_seat, winSeats: [player.seat], huData });
    }
  }
  table.getPlayerInfo(3)!.setBankruptStage(true);
  table.setResultDataStage(true);
  table.bonusRewards = bonus;
}

function layOpen(table: MahjongData, seat: number, { standing, melds = [] }: SampleTiles): void {
  const player = table.getPlayerInfo(seat);
  if (!player) return;
  player.setHandReal(true);
  player.setHandTiles(tilesOf(standing).map(id => TileGenerator.newTileByID(id)));
  for (const [id, ...others] of melds.map(tilesOf))
    player.getHand().addMeld(others.length === 3 ? TileGenerator.newGangMeld(id!, KonType.ZHI) : TileGenerator.newPengMeld(id!));
}
