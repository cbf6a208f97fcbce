import { sdkconst } from '../../../framework/sdkconst';
import type { Sample } from '../../../framework/ui/Sample';
import type { MatchInfo } from '../../../services/data/MatchInfo';
import { RoomData } from '../../../services/fdroom/RoomData';
import { MsgProcessForStackFinish } from '../../../services/queue/MsgQueue';
import { MahjongDef, tileId } from '../../model/def/MahjongDef';
import type { MahjongGame } from '../../model/MahjongSystem';
import type { MahjongAckDao } from '../../model/msg/MahjongAckDao';
import type { MahjongData } from '../../model/state/MahjongData';
import { shownTableOf } from '../../model/testing/shownTable';
import { TileGenerator } from '../../model/tiles/TileGenerator';

const ALL = [0, 1, 2].flatMap(suit => [0, 1, 2, 3, 4, 5, 6, 7, 8].map(rank => tileId(suit, rank)));
const [DRAWN, THROWN] = [ALL[8], ALL[10]];
const OWN = [DRAWN, ...ALL.slice(1, 7), THROWN, THROWN, THROWN, ALL[13], ALL[14], ALL[16], ALL[16]];

const { REQUEST_TYPE_PENG, REQUEST_TYPE_GANG, REQUEST_TYPE_WIN, REQUEST_TYPE_GIVEUP, REQUEST_TYPE_DISCARD_TILE } = MahjongDef;
const CLAIMS = REQUEST_TYPE_PENG | REQUEST_TYPE_GANG | REQUEST_TYPE_WIN | REQUEST_TYPE_GIVEUP;

type Shown<D extends MahjongData, Dao extends MahjongAckDao<D>> = ReturnType<typeof shownTableOf<D, Dao>>;

/** Every other player has taken that many tiles. */
function layMelds({ table, say }: Shown<MahjongData, MahjongAckDao>, each: number): void {
  const others = table.playerInfoMap.map(({ seat }) => seat).filter(seat => seat > 0);
  for (let i = 0; i < each; i++)
    for (const seat of others) {
      const from = (seat % others.length) + 1;
      const tile = ALL[seat + i * 9 - 1];
      say('pbmj.MJDiscardAck', { seat: from, tile });
      say('pbmj.MJPonAck', { seat, from, tile });
    }
}

function fillRivers(table: MahjongData, length: number): void {
  for (const player of table.playerInfoMap) {
    const hand = player.getHand();
    for (let i = hand.getDiscardTileList().length; i < length; i++)
      hand.pushDiscardTile(TileGenerator.newTileByID(ALL[(player.seat * 7 + i * 5) % ALL.length]));
  }
}

/** Where a win ends the hand for its winner, the user and the player right of him have one. */
function addWins(table: MahjongData): void {
  const [seats, wins] = table.winnersPlayOn ? [[0, 1, 2, 3], 12] : [[0, 1], 1];
  for (const seat of seats)
    for (let i = 0; i < wins; i++) {
      const huData = { seat, gen: 0, multi: 4, hu_types: [1], tiles: [] };
      const winTileId = ALL[(seat * 5 + i * 7) % ALL.length];
      const paoSeat = (seat + 1 + i) % table.getPlayerCount();
      table.getPlayerInfo(seat)!.setWinInfo({ winTileId, paoSeat, winSeats: [seat], huData });
      table.outcome.addToWinSeats(seat);
    }
}

const ROOM: Partial<MatchInfo> = { matchTypeString: 'fdtable', playerCount: 3, gameCount: 4, tableid: 604_812 };

/**
 * A game's scene near the end of a hand: `?view=mahjongDZScene`, with `&state=wins`, `offer` or `room`, which is a friend room for three.
 * `open` adds what only this game's table shows.
 */
export function lateTable<D extends MahjongData, Dao extends MahjongAckDao<D>>(
  game: MahjongGame<D, Dao>,
  open: (shown: Shown<D, Dao>) => void = () => {},
): Sample {
  const late = (
    [discards, melds]: readonly [number, number],
    act: (shown: Shown<MahjongData, MahjongAckDao>) => void,
    match?: Partial<MatchInfo>,
  ) => ({
    prepare() {
      const shown = shownTableOf(game, OWN, match);
      if (match) shown.table.roomData = new RoomData();
      open(shown);
      const common = shown as unknown as Shown<MahjongData, MahjongAckDao>;
      layMelds(common, melds);
      fillRivers(shown.table, discards);
      act(common);
      // a scene asks for its table when it is complete, which takes more frames on a slower machine
      sdkconst.gameSystem.reqEnterMatch = () => void sdkconst.msgCenter.notify(MsgProcessForStackFinish);
    },
  });
  const ask =
    (request_type: number) =>
    ({ say }: Shown<MahjongData, MahjongAckDao>) =>
      say('pbmj.MJRequestAck', { seat: 0, request_type, requestid: 5 });
  return {
    ...late([22, 1], ask(REQUEST_TYPE_DISCARD_TILE)),
    states: {
      wins: late([16, 2], ({ table, say }) => {
        say('pbmj.MJDiscardAck', { seat: 0, tile: DRAWN });
        addWins(table);
      }),
      offer: late([17, 3], shown => {
        shown.say('pbmj.MJDiscardAck', { seat: 0, tile: DRAWN });
        shown.say('pbmj.MJDiscardAck', { seat: 3, tile: THROWN });
        ask(CLAIMS)(shown);
      }),
      room: late([20, 2], ask(REQUEST_TYPE_DISCARD_TILE), ROOM),
    },
  };
}
