import { director, instantiate, type Prefab } from '../../engine';
import { Statistic } from '../../framework/log/Statistic';
import { sdkconst } from '../../framework/sdkconst';
import { UIHelper } from '../../framework/ui/UIHelper';
import type { MatchInfo } from '../data/MatchInfo';
import { type GameType, GameUtil } from '../def/GameDef';
import { giveUpTable } from './giveUpTable';

/** Code that every table shares. */
const COMMON_BUNDLE = '_code';
const ATTEMPTS = 5;
const LONGEST_LOADING = 20_000;

type Completion<T> = (error: Error | null, asset: T | null) => void;

const codeOf = (gameType: GameType) => `startGameCodeNode_${GameUtil.GameTypeType2String(gameType)}.prefab`;

/** The prefab's component registers the game; somebody else may have been quicker. */
function joinGame(gameType: GameType, prefab: Prefab): void {
  if (!sdkconst.gameSystemMgr.hasGameSystem(gameType)) director.root.addChild(instantiate(prefab));
}

/** Brings a game's code and then all that its table shows first, in that order, while nobody waits for anything else. */
export async function fetchTable(gameType: GameType, chosen: readonly string[]): Promise<void> {
  const { assetManager, gameSystemMgr } = sdkconst;
  const fetch = (file: string) => new Promise<void>(done => assetManager.preload(file, null, null, () => done()));
  const code = codeOf(gameType);
  await fetch(code);
  const prefab = assetManager.getAsset<Prefab>(code, 'prefab');
  if (prefab) joinGame(gameType, prefab);
  const files = gameSystemMgr.getGameSystem(gameType)?.getTableFiles() ?? [];
  for (const file of [...chosen, ...files]) {
    await fetch(file);
    assetManager.warmUp(file);
  }
}

/** Loads the game's code where it is missing and opens the table. A later start answer takes the place of this one. */
export async function enterTable(match: MatchInfo): Promise<void> {
  const { assetManager, game, gameSystemMgr, userMatch } = sdkconst;
  const { gameType } = match;
  const isWanted = () => userMatch.startMatchinfo === match;
  game.GameType = gameType;
  gameSystemMgr.setCurGameSystem(gameType);

  const common = await load(done => assetManager.loadBundle(COMMON_BUNDLE, done));
  if (!isWanted()) return;
  if (!common) return giveUpTable('加载资源出错，请清理缓存后再试');

  if (!gameSystemMgr.hasGameSystem(gameType)) {
    Statistic.record('mahjong_start_load_game_code', match.productId);
    const prefab = await load<Prefab>(done => assetManager.load(codeOf(gameType), 'prefab', null, done));
    if (!isWanted()) return;
    if (!prefab) return giveUpTable('加载玩法资源出错，请清理缓存后再试');
    joinGame(gameType, prefab);
  }

  gameSystemMgr.setCurGameSystem(gameType);
  const system = gameSystemMgr.curGameSystem;
  if (!system) return giveUpTable('初始化system失败，请清理缓存后再试');
  system.enterGame({ matchId: match.matchId, gameType, tourneyId: match.tounrneyId, productId: match.productId });
}

/** Tries several times under the loading cover. Null when it never worked. */
async function load<T>(start: (done: Completion<T>) => void): Promise<T | null> {
  UIHelper.showLoading({ type: 1, delayTime: LONGEST_LOADING });
  try {
    for (let attempt = 1; attempt <= ATTEMPTS; attempt++) {
      try {
        return await new Promise<T>((resolve, reject) => start((error, asset) => (error || !asset ? reject(error) : resolve(asset))));
      } catch (error) {
        console.error(`Loading the table's code failed, attempt ${attempt}:`, error);
      }
    }
    return null;
  } finally {
    UIHelper.hideLoading();
  }
}
