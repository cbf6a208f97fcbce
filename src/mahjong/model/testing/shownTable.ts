import { sdkconst } from '../../../framework/sdkconst';
import type { Answers } from '../../../network/def/answers';
import type { Answer } from '../../../network/def/MsgEnvelope';
import { handleServerResponse } from '../../../network/normalise';
import { MatchInfo } from '../../../services/data/MatchInfo';
import { GameUtil } from '../../../services/def/GameDef';
import { HZXL } from '../../variants/hzxl/HZXL';
import type { MahjongAckDao } from '../msg/MahjongAckDao';
import type { TableMessage } from '../msg/TableMessages';
import { type MahjongGame, MahjongSystem } from '../MahjongSystem';
import type { MahjongData } from '../state/MahjongData';

const NAMES = ['阿榕', '小满', '老周', '风起云涌之时'];
const COINS = [128_400, 94_000, 210_500, 12_345_678];

/** A game without its scene and without a server. */
class ShownGame<D extends MahjongData, Dao extends MahjongAckDao<D>> extends MahjongSystem<D, Dao> {
  protected override openTableScene(): void {}

  /** What the server would say. With `isTold` the views hear of it, too. */
  say<N extends keyof Answers>(name: N, fields: object, isTold = false): void {
    const answer = handleServerResponse(name, { ...fields } as Answer);
    const message = this.game.messages[name] as TableMessage<Answer, D, Dao> | undefined;
    message?.apply?.(this.game.ackDao, this.gameData!, answer);
    if (isTold) message?.tell?.(answer, this.gameData!);
  }
}

/** A running match for views that are looked at alone, a coin match unless told otherwise. The user deals at seat 0 and holds these tiles. */
export function shownTableOf<D extends MahjongData, Dao extends MahjongAckDao<D>>(
  played: MahjongGame<D, Dao>,
  ownTiles: readonly number[],
  matchOf: Partial<MatchInfo> = {},
) {
  const { type } = played;
  const match = new MatchInfo();
  const rules = { scoreBase: 2000, tax: '800', isPlaying: true, tableid: 7, playerCount: 4 };
  Object.assign(match, { matchId: 1, gameTypeString: GameUtil.GameTypeType2String(type), matchTypeString: 'island', ...rules }, matchOf);
  sdkconst.userMatch.matchinfo = sdkconst.userMatch.startMatchinfo = match;
  const game = new ShownGame(played);
  sdkconst.gameSystemMgr.addGameSystemMap(type, game);
  sdkconst.gameSystemMgr.setCurGameSystem(type);
  const table = (game.gameData = game.createGameData(1, type));
  table.setPlayerCnt(match.playerCount!);
  NAMES.slice(0, match.playerCount).forEach((nickname, seat) =>
    table.setPlayerInfo({ uid: seat ? 1000 + seat * 7 : sdkconst.userinfo.userId, seat, nickname }),
  );
  table.selfSeat = 0;
  table.emotionCostInfo = { enabled: true, self: { 1: 100 }, other: { 101: 200, 102: 200, 103: 200, 104: 1000 }, flat: {} };
  game.say('pbmj.MJGameStartAck', { banker: 0, tile_count: 114, scores: COINS, property: '15,10,0,3,0,512' });
  game.say('pbmj.MJOpenDoorAck', { seat: 0, tiles: ownTiles });
  const say: typeof game.say = (name, fields, isTold) => game.say(name, fields, isTold);
  return { table, say };
}

export const shownTable = (ownTiles: readonly number[]) => shownTableOf(HZXL, ownTiles);
