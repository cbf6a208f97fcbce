import { WebLogin } from '../channel/WebLogin';
import { sdkconst } from '../framework/sdkconst';
import { ZORV_COMMON_UI } from '../framework/ui/UIEnum';
import { GameString2GameType } from '../services/def/GameDef';
import { Mgr } from './Mgr';

/** Their closed windows go when memory runs short. */
const RELEASED_BUNDLES = [
  'module_personinfo',
  'module_help',
  'module_friendroom',
  'module_login_scene',
  'module_match',
  'module_signup',
  'module_dress',
  'module_game_playview',
  'module_game_settings',
  'module_game_begin',
  'module_game_trust',
  'module_mahjongtdh',
  'module_mahjongtdh_code',
  'module_mahjongdz',
  'module_mahjongdz_code',
];

/** Prepares the program for the hall; runs once, before anybody signs in. */
export class GameDelegate {
  /** The games that may be entered before their code has been loaded, and what holds from now on. */
  registerGameSystem(): void {
    for (const gameType of Object.values(GameString2GameType)) sdkconst.gameSystemMgr.addGameFlagMap(gameType!, 1);
    sdkconst.memoryManager.initConfig({ openAutoRelease: true, maxMemoryHigh: 100, maxMemoryLow: 80, oldTime: 10_000 });
    Mgr.init();
  }

  registerCommonRes(): void {
    sdkconst.memoryManager.addAutoReleaseBundle(RELEASED_BUNDLES);
  }

  bindCommonUI(): void {
    sdkconst.uiSystem.bindCommonUI(ZORV_COMMON_UI.UI_HallScene, 'hallScene.prefab');
    const isStore = !(sdkconst.sdkMgr.channel.getLogin() instanceof WebLogin);
    if (isStore) sdkconst.uiSystem.bindCommonUI(ZORV_COMMON_UI.UI_LoginScene, 'storeLoginScene.prefab');
  }
}
