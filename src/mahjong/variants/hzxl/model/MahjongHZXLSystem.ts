import { sdkconst } from '../../../../framework/sdkconst';
import type { Answers } from '../../../../network/def/answers';
import type { Answer } from '../../../../network/def/MsgEnvelope';
import { GameType } from '../../../../services/def/GameDef';
import { MahjongDef } from '../../../model/def/MahjongDef';
import { type DiscardPayload, MahjongEventDef } from '../../../model/def/MahjongEventDef';
import { MahjongMsgDef } from '../../../model/def/MahjongMsgDef';
import { MahjongSystem } from '../../../model/MahjongSystem';
import { MahjongHZXLData } from './MahjongHZXLData';
import { MahjongHZXLMsgController } from './MahjongHZXLMsgController';
import { MahjongHZXLPlayerInfo } from './MahjongHZXLPlayerInfo';

/** The red-dragon game: six wild tiles, and everybody plays on after a win. */
export class MahjongHZXLSystem extends MahjongSystem<MahjongHZXLData> {
  private static _instance: MahjongHZXLSystem | null = null;
  override msgType = 'mahjonghzxl_ack_msg';
  protected readonly gameType = GameType.MJHZXL;
  protected readonly scenePrefab = 'mahjonghzxlScene.prefab';

  static get Instance(): MahjongHZXLSystem {
    return (MahjongHZXLSystem._instance ??= new MahjongHZXLSystem());
  }

  createGameData(matchId: number, gameType: GameType): MahjongHZXLData {
    return new MahjongHZXLData(matchId, gameType);
  }

  createPlayerInfo(): MahjongHZXLPlayerInfo {
    return new MahjongHZXLPlayerInfo();
  }

  protected newMsgController(): MahjongHZXLMsgController {
    return new MahjongHZXLMsgController();
  }

  override getDepsPrefabs(): string[] {
    const widgets = ['characterInfo', 'systeInfoLayer', 'tableClock', 'exchangeview', 'fixmissingview', 'MahjongHZXLTileNode'];
    return [...super.getDepsPrefabs(), ...widgets.map(name => name + '.prefab')];
  }

  override handleMsg(name: string, answer: Answer): void {
    super.handleMsg(name, answer);
    if (name !== MahjongMsgDef.HZXLOutZhongAck || !this.gameData) return;
    const { seat } = answer as Answers['pbhzxl.HZXLOutZhongAck'];
    const takenOutTileId = this.gameData.getAnsweredTakeOutTile(seat);
    const payload: DiscardPayload = { seat, tileId: MahjongDef.HONGZHONGHUN_TILE_ID, takenOutTileId, isOutZhong: true };
    sdkconst.msgCenter.notify(MahjongEventDef.MJE_ACTION_DISCARD, payload);
  }
}
