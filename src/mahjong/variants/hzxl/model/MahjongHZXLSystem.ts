import { sdkconst } from '../../../../framework/sdkconst';
import { GameType } from '../../../../services/def/GameDef';
import { MahjongSystem } from '../../../model/MahjongSystem';
import { HZXL_MESSAGES, MahjongHZXLAckDao } from './MahjongHZXLAckDao';
import { MahjongHZXLData } from './MahjongHZXLData';
import { MahjongHZXLPlayerInfo } from './MahjongHZXLPlayerInfo';

/** The red-dragon game: six wild tiles, and everybody plays on after a win. */
export class MahjongHZXLSystem extends MahjongSystem<MahjongHZXLData, MahjongHZXLAckDao> {
  private static _instance: MahjongHZXLSystem | null = null;
  protected readonly gameType = GameType.MJHZXL;
  protected readonly scenePrefab = 'mahjonghzxlScene.prefab';
  protected readonly messages = HZXL_MESSAGES;
  protected readonly ackDao = new MahjongHZXLAckDao();

  static get Instance(): MahjongHZXLSystem {
    return (MahjongHZXLSystem._instance ??= new MahjongHZXLSystem());
  }

  createGameData(matchId: number, gameType: GameType): MahjongHZXLData {
    return new MahjongHZXLData(matchId, gameType);
  }

  createPlayerInfo(): MahjongHZXLPlayerInfo {
    return new MahjongHZXLPlayerInfo();
  }

  override getDepsPrefabs(): string[] {
    const choices = ['exchangeview.prefab', 'fixmissingview.prefab'].filter(name => sdkconst.assetManager.has(name));
    return [...super.getDepsPrefabs(), ...choices];
  }
}
