import { TextComponent } from '../engine';
import { ActivityInit } from '../activity/ActivityInit';
import { detectChannel, resetChannelCache } from '../channel/ChannelUtil';
import { SDKManager } from '../channel/SDKManager';
import { AssetManager } from '../framework/asset/AssetManager';
import { GameBusyCheckManager } from '../framework/asset/GameBusyCheckManager';
import { LazyLoadManager } from '../framework/asset/LazyLoadManager';
import { AudioManager } from '../framework/audio/AudioManager';
import { GameConfig } from '../framework/GameConfig';
import { spellAmounts } from '../framework/helpers/amounts';
import { Inject } from '../framework/log/Inject';
import { MemoryManager } from '../framework/memory/MemoryManager';
import { sdkconst } from '../framework/sdkconst';
import { BaseUISystem } from '../framework/ui/BaseUISystem';
import { SceneManager } from '../framework/ui/SceneManager';
import { UIManagerEx } from '../framework/ui/UIManagerEx';
import { GameDelegate } from '../hall/GameDelegate';
import { Mgr } from '../hall/Mgr';
import { MahjongSoundProxy } from '../mahjong/effects/MahjongSoundProxy';
import { ErrorSystem } from '../network/ErrorSystem';
import { NetworkManager } from '../network/NetworkManager';
import { AccountSystem } from '../services/account/AccountSystem';
import { ActivitySystem } from '../services/activity/ActivitySystem';
import { Game } from '../services/data/Game';
import { UserInfo } from '../services/data/UserInfo';
import { UserMatch } from '../services/data/UserMatch';
import { FriendRoomSystem } from '../services/fdroom/FriendRoomSystem';
import { GameSystem } from '../services/game/GameSystem';
import { MatchSystem } from '../services/match/MatchSystem';
import { MsgQueue } from '../services/queue/MsgQueue';
import { GameSystemManager } from '../services/system/GameSystemManager';

/**
 * Builds every service once; they live as long as the program. Call `setHost` before. Whoever calls this then gives every
 * frame to `gameUpdate` and makes the first connection. Throws when a service can't be built.
 */
export function init(): void {
  GameConfig.detection = { detectChannel, resetChannelCache };
  Inject.init();
  TextComponent.spell = spellAmounts;
  buildFramework();
  buildPlayer();
  buildSystems();
  sdkconst.sdkMgr.init(GameConfig.Channel);
  const hall = new GameDelegate();
  hall.registerGameSystem();
  hall.registerCommonRes();
  hall.bindCommonUI();
  ActivityInit(() => Mgr.launchMgr.isDiyMatch());
}

function buildFramework(): void {
  sdkconst.assetManager = AssetManager.instance;
  sdkconst.audioMgr = new AudioManager();
  sdkconst.tableVoices = MahjongSoundProxy.Instance;
  sdkconst.sceneManager = SceneManager.instance;
  sdkconst.uiManager = new UIManagerEx();
  sdkconst.uiSystem = new BaseUISystem();
  sdkconst.memoryManager = MemoryManager.instance;
  sdkconst.memoryManager.init();
  sdkconst.lazyLoadManager = LazyLoadManager.instance;
  sdkconst.lazyLoadManager.init();
  new GameBusyCheckManager().init();
  sdkconst.sdkMgr = SDKManager.instance;
}

function buildPlayer(): void {
  sdkconst.userinfo = new UserInfo();
  sdkconst.userMatch = new UserMatch();
  sdkconst.game = new Game();
}

/** Listeners of one message are called in the order they are built here. */
function buildSystems(): void {
  sdkconst.gameSystemMgr = new GameSystemManager();
  sdkconst.msgQueue = new MsgQueue();
  sdkconst.msgQueue.init();
  // Windows and the token login deal with errors through this system, so it has to hear of them first.
  sdkconst.errorSystem = new ErrorSystem();
  sdkconst.accountSystem = new AccountSystem();
  sdkconst.activitySystem = new ActivitySystem();
  sdkconst.gameSystem = new GameSystem(sdkconst.msgQueue);
  sdkconst.matchSystem = new MatchSystem(sdkconst.msgQueue);
  FriendRoomSystem.Instance.Init();
  sdkconst.networkMgr = NetworkManager.instance;
  sdkconst.networkMgr.init();
}
