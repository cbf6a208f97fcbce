import { Layout, node, type Node } from '../../engine';
import { openWindow } from '../../framework/helpers/openWindow';
import { sdkconst } from '../../framework/sdkconst';
import { BaseWindow } from '../../framework/ui/BaseView';
import { button, dim, picture, setUsable, sheet, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { column } from '../../framework/ui/widgets/line';
import { scroller } from '../../framework/ui/widgets/list';
import { tabs } from '../../framework/ui/widgets/tabs';
import { checkBox, radioButton } from '../../framework/ui/widgets/toggles';
import { ProjectDef } from '../../mahjong/model/games/ProjectDef';
import type { RuleOptionTable } from '../../mahjong/model/games/RuleOptions';
import { type GameType, GameUtil, MatchTypeString } from '../../services/def/GameDef';
import { lastGame, rememberGame, savedRules, saveRules } from './memory';
import { choose, isChosen, requestOf, type RuleRow, rowsOf, settle, withSaved } from './ruleSet';

const SHEET: [number, number] = [1180, 676];
const RULES: [number, number] = [920, 416];
const OPTION: [number, number] = [200, 44];
/** Captions of the rows stand before the options. */
const CAPTION = 100;
const OPTIONS_A_LINE = Math.floor((RULES[0] - CAPTION) / OPTION[0]);

const GAMES = ['mjsc', 'mjxl', 'mjhaeb', 'mjtdh', 'mjdz'] as const;
type Game = (typeof GAMES)[number];
const nameOf = (game: Game) => ProjectDef.getGameName(GameUtil.GameTypeString2Type(game));
const CAPTIONS = Object.fromEntries(GAMES.map(game => [game, nameOf(game)])) as Record<Game, string>;

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: SHEET, title: '好友房' }, [
      tabs('games', CAPTIONS, { isColumn: true, tabSize: [176, 62], x: -478, y: 70 }),
      picture('ground', 'row_ivory.png', { size: [RULES[0] + 24, RULES[1] + 12], x: 94, y: 42 }),
      scroller('scroll', RULES, column('rules', { size: [RULES[0], 0], gap: 4 }, []), { x: 94, y: 42 }),
      text('notice', '严禁参与赌博、作弊、私下交易等行为一经发现将严肃处理', {
        x: 94,
        y: -193,
        fontSize: fontSize.body,
        color: palette.inkSoft,
      }),
      button('historyBtn', '战绩', { kind: 'quiet', size: [176, 68], x: -478, y: -264 }),
      button('joinBtn', '加入房间', { kind: 'jade', size: [240, 76], x: -40, y: -264 }),
      button('createBtn', '创建房间', { kind: 'red', size: [280, 84], x: 240, y: -264 }),
    ]),
  ]);

/** A player chooses the rules of a room for his friends, or goes to one of theirs. */
class CreateRoomView extends BaseWindow<typeof tree, void> {
  private rules!: RuleOptionTable;

  override addEvent(): void {
    super.addEvent();
    const { games, historyBtn, joinBtn, createBtn } = this.parts;
    this.onPart(games, 'choose', this.showGame);
    this.tap(historyBtn, () => openWindow('fdhistoryview.prefab'));
    this.tap(joinBtn, () => openWindow('joinroomview.prefab'));
    this.tap(createBtn, this.create);
  }

  override show(): void {
    const last = GameUtil.GameTypeType2String(lastGame());
    this.parts.games.chosen = GAMES.find(game => game === last) ?? GAMES[0];
    setUsable(this.parts.createBtn, true);
    this.showGame();
  }

  private get game(): GameType {
    return GameUtil.GameTypeString2Type(this.parts.games.chosen!);
  }

  private showGame(): void {
    this.rules = withSaved(ProjectDef.getRuleConfig(this.game)!, savedRules(this.game));
    settle(this.rules);
    this.showRules();
  }

  private showRules(): void {
    const { rules } = this.parts;
    rules.destroyAllChildren();
    for (const row of rowsOf(this.rules)) rules.addChild(this.rowNode(row));
    // a tap may follow before the next frame
    rules.getComponent(Layout)!.updateLayout();
  }

  private rowNode({ caption, groups }: RuleRow): Node {
    const options = groups.flatMap(group => group.items.filter(({ visible }) => visible !== false).map(item => ({ group, item })));
    const height = Math.ceil(options.length / OPTIONS_A_LINE) * OPTION[1];
    const [left, top] = [-RULES[0] / 2, height / 2 - OPTION[1] / 2];
    const made = options.map(({ group, item }, i) => {
      const build = group.type === 'radio' ? radioButton : checkBox;
      const x = left + CAPTION + 34 + (i % OPTIONS_A_LINE) * OPTION[0];
      const y = top - Math.floor(i / OPTIONS_A_LINE) * OPTION[1];
      const option = build(item.title, item.title, { x, y, isChecked: isChosen(group, item.value), opacity: item.disable ? 120 : 255 });
      option.on('toggle', () => {
        if (!item.disable) choose(this.rules, group, item);
        saveRules(this.game, this.rules);
        this.showRules();
      });
      return option;
    });
    const title = text('caption', caption, { align: 'left', x: left + 14, y: top, bold: true, color: palette.goldInk });
    return node('row', { size: [RULES[0], height] }, [title, ...made]);
  }

  /** The room's table opens by itself. */
  private create(): void {
    const { properties, desn } = requestOf(this.rules);
    const { jushu, player_count } = properties;
    rememberGame(this.game);
    const { createBtn } = this.parts;
    setUsable(createBtn, false);
    const free = () => setUsable(createBtn, true);
    const config = player_count ? { player_count } : {};
    sdkconst.matchSystem
      .CreateRoomReq(this.parts.games.chosen!, MatchTypeString.fdtable, jushu, desn, properties, config, ({ reason }) => {
        free();
        openWindow('toastView.prefab', { tips: reason || '创建房间失败' });
      })
      .then(isSent => !isSent && free());
  }
}

export default view('createroomview', CreateRoomView, tree);
