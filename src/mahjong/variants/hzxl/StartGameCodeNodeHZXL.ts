import { Component } from '../../../engine';
import { sdkconst } from '../../../framework/sdkconst';
import { GameType } from '../../../services/def/GameDef';
import { MahjongHZXLSystem } from './model/MahjongHZXLSystem';

/** Lets the red-dragon game join the program as soon as its code has been loaded. */
export class StartGameCodeNodeHZXL extends Component {
  override onLoad(): void {
    sdkconst.gameSystemMgr.addGameSystemMap(GameType.MJHZXL, MahjongHZXLSystem.Instance);
  }
}
