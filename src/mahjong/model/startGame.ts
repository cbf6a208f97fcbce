import { comp, Component, node, type Prefab, prefab } from '../../engine';
import { sdkconst } from '../../framework/sdkconst';
import { GameUtil } from '../../services/def/GameDef';
import type { MahjongAckDao } from './msg/MahjongAckDao';
import { type MahjongGame, MahjongSystem } from './MahjongSystem';
import type { MahjongData } from './state/MahjongData';

class StartGame extends Component {
  join!: () => void;

  override onLoad(): void {
    this.join();
  }
}

/** Lets a game join the program as soon as its code has been loaded. A game with steps of its own names its system. */
export function startGame<D extends MahjongData, Dao extends MahjongAckDao<D>>(
  game: MahjongGame<D, Dao>,
  System: new (game: MahjongGame<D, Dao>) => MahjongSystem<D, Dao> = MahjongSystem,
): Prefab {
  const join = () => sdkconst.gameSystemMgr.addGameSystemMap(game.type, new System(game));
  return prefab(`startGameCodeNode_${GameUtil.GameTypeType2String(game.type)}`, () =>
    node('startGameCodeNode', { comps: [comp(StartGame, { join })] }),
  );
}
