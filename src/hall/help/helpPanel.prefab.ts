import { instantiate, type Prefab } from '../../engine';
import { ClickSound } from '../../framework/components/ClickSound';
import { sdkconst } from '../../framework/sdkconst';
import { BaseWindow } from '../../framework/ui/BaseView';
import { dim, sheet } from '../../framework/ui/kit';
import { screen, view } from '../../framework/ui/view';
import { column } from '../../framework/ui/widgets/line';
import { scroller } from '../../framework/ui/widgets/list';
import { tabs } from '../../framework/ui/widgets/tabs';
import { MahjongSoundDef } from '../../mahjong/model/def/MahjongSoundDef';
import { ProjectDef } from '../../mahjong/model/games/ProjectDef';
import { GameType } from '../../services/def/GameDef';
import { HelpPxjsConfig } from './HelpPxjsConfig';
import { PAGE_WIDTH, pagePicture } from './rulePage';

const SHEET: [number, number] = [1130, 680];
const PAGE: [number, number] = [PAGE_WIDTH + 20, 500];
const PAGE_Y = -66;
const TABS_HEIGHT = 64;

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: SHEET, title: '' }, [
      tabs('toggle', { rule: '玩法规则', pxjs: '牌型倍数' }, { tabSize: [220, 56], y: 222 }),
      scroller('GameHelp', PAGE, column('rulePage', { size: [PAGE_WIDTH, 0] }, []), { y: PAGE_Y }),
      scroller('PxjsHelp', PAGE, column('pictures', { size: [PAGE_WIDTH, 0], gap: 0 }, []), { y: PAGE_Y }),
    ]),
  ]);

interface HelpPanelOpenData {
  /** The game of the running table when left out. */
  gameType?: GameType;
}

/** The rules of one game, and its winning hands. */
class HelpPanel extends BaseWindow<typeof tree, HelpPanelOpenData | void> {
  /** The pages are large. */
  override get usePool(): boolean {
    return false;
  }

  override onLoad(): void {
    super.onLoad();
    this.parts.closeBtn.node.getComponent(ClickSound)!.file = MahjongSoundDef.SOUND_BUTTON_CONFIG.BUTTON_RETURN;
  }

  override onDestroy(): void {
    sdkconst.assetManager.releaseBundleAssets('module_help');
  }

  override addEvent(): void {
    super.addEvent();
    this.onPart(this.parts.toggle, 'choose', this.showPage);
  }

  override show(data: HelpPanelOpenData | void): void {
    const gameType = data?.gameType ?? sdkconst.gameSystemMgr.curGameSystem?.gameData?.gameType ?? GameType.UNKNOWN;
    const { title, toggle, GameHelp } = this.parts;
    title.string = `${ProjectDef.getGameName(gameType)}帮助`;
    toggle.chosen = 'rule';
    const hasTabs = HelpPxjsConfig.hasPxjs(gameType);
    toggle.node.active = hasTabs;
    // the rules take the place of tabs that aren't there
    const gain = hasTabs ? 0 : TABS_HEIGHT;
    GameHelp.node.y = PAGE_Y + gain / 2;
    GameHelp.node.height = GameHelp.viewport.height = PAGE[1] + gain;
    this.showPage();
    this.showRules(gameType);
    this.showPictures(gameType);
  }

  private showPage(): void {
    const { toggle, GameHelp, PxjsHelp } = this.parts;
    GameHelp.node.active = toggle.chosen === 'rule';
    PxjsHelp.node.active = toggle.chosen === 'pxjs';
  }

  private showRules(gameType: GameType): void {
    const file = ProjectDef.getHelpPrefab(gameType);
    const { rulePage, GameHelp } = this.parts;
    rulePage.removeAllChildren();
    if (!file) return console.warn('changeHelpPage: help prefab not found');
    sdkconst.assetManager.load<Prefab>(file, 'prefab', null, (error, page) => {
      if (error || !page || !this.isValid) return;
      rulePage.addChild(instantiate(page));
      GameHelp.scrollToTop();
    });
  }

  private showPictures(gameType: GameType): void {
    const { pictures, PxjsHelp } = this.parts;
    pictures.removeAllChildren();
    for (const image of HelpPxjsConfig.getImages(gameType) ?? []) pictures.addChild(pagePicture(image));
    PxjsHelp.scrollToTop();
  }
}

export default view('helpPanel', HelpPanel, tree);
