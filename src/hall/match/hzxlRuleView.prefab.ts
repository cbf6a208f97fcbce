import { node } from '../../engine';
import { sdkconst } from '../../framework/sdkconst';
import { BaseWindow } from '../../framework/ui/BaseView';
import { button, dim, picture, pictureButton, sprite } from '../../framework/ui/kit';
import { screen, view } from '../../framework/ui/view';
import { GameType, MatchTypeString } from '../../services/def/GameDef';
import { SignDataManager } from '../../services/match/SignDataManager';
import { TourneyManager } from '../../services/match/TourneyManager';

const PAGES: Partial<Record<GameType, readonly string[]>> = {
  [GameType.MJHZXL]: ['hzxl_rule_1.webp', 'hzxl_rule_2.webp', 'hzxl_rule_3.webp'],
  [GameType.MJDZ]: ['dzmj_rule.webp'],
};

const tree = () =>
  screen([
    dim(),
    node('sheet', { size: [1240, 700] }, [
      sprite('page', { sizeMode: 'custom' }, { size: [1000, 560], y: 46 }),
      pictureButton('btnBack', 'btn_round_gold.png', { x: -566, y: 40, scale: 1.2 }, [
        picture('arrow', 'arrow_right.png', { scale: [-1, 1] }),
      ]),
      pictureButton('btnFront', 'btn_round_gold.png', { x: 566, y: 40, scale: 1.2 }, [picture('arrow', 'arrow_right.png')]),
      button('btnskip', '开始第一局', { kind: 'red', size: [320, 84], fontSize: 38, y: -292 }),
    ]),
  ]);

/** The rules in pictures, before a new player's first hand. */
class HzxlRuleView extends BaseWindow<typeof tree, void> {
  private current = 0;

  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.btnBack, () => this.turnTo(this.current - 1));
    this.tap(this.parts.btnFront, () => this.turnTo(this.current + 1));
    this.spend(this.parts.btnskip, this.onClickSkip);
  }

  override show(): void {
    this.turnTo(0);
  }

  private get pages(): readonly string[] {
    return PAGES[sdkconst.game.GameType] ?? PAGES[GameType.MJHZXL]!;
  }

  private turnTo(index: number): void {
    const { pages } = this;
    if (!pages[index]) return;
    this.current = index;
    this.parts.page.file = pages[index];
    this.parts.btnBack.node.active = index > 0;
    this.parts.btnFront.node.active = index < pages.length - 1;
  }

  /** The only way out leads to the second coin room; whose coins don't fit there goes where they do. */
  private onClickSkip(): void {
    const rooms = TourneyManager.getInstance().GetTourneys(sdkconst.game.GameTypeString, MatchTypeString.island);
    const second = rooms.sort((a, b) => (a.id || 0) - (b.id || 0))[1];
    const signs = SignDataManager.instance;
    const isShut = second && signs.getCoinGap(second.id) !== 0;
    const room = isShut ? rooms.find(({ id }) => id === signs.getSignableMatchId(sdkconst.game.GameType)) : second;
    if (room) sdkconst.gameSystem.SignupReq(room.match_type, room.id, room.serverid);
    this._clickToHide();
  }
}

export default view('hzxlRuleView', HzxlRuleView, tree);
