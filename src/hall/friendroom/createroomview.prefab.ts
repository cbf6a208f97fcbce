import { comp, Component, node, part, SafeArea, seal, Widget } from '../../engine';
import { openWindow } from '../../framework/helpers/openWindow';
import { showToast } from '../../framework/helpers/toast';
import { sdkconst } from '../../framework/sdkconst';
import { BaseWindow } from '../../framework/ui/BaseView';
import { button, picture, pictureButton, setUsable, text } from '../../framework/ui/kit';
import { palette } from '../../framework/ui/palette';
import { ground, titleLine } from '../../framework/ui/pageScreen';
import { screen, view } from '../../framework/ui/view';
import { ProjectDef } from '../../mahjong/model/games/ProjectDef';
import type { RuleOptionGroup, RuleOptionItem, RuleOptionTable } from '../../mahjong/model/games/RuleOptions';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { EventId } from '../../network/def/EventDef';
import { type GameType, GameUtil, MatchTypeString } from '../../services/def/GameDef';
import { PICTURE_CODES } from '../def/pictureCodes';
import { roomGames } from './roomGames';
import { RuleSheet } from './RuleSheet';
import { choose, requestOf, settle, withSaved } from './ruleSet';

const typeOf = (game: string): GameType => GameUtil.GameTypeString2Type(game);
const GAMES = (['mjsc', 'mjxl', 'mjhaeb', 'mjtdh', 'mjdz'] as const).filter(game => ProjectDef.isOpenFd(typeOf(game)));
type Game = (typeof GAMES)[number];

/** ms; the list of matches may have to come first */
const ANSWER_TIMEOUT = 8000;

/** From the left edge to the games, and to the rules beside them. */
const LEFT = 24;
const RULES_LEFT = 300;
const CARD: [number, number] = [236, 98];
/** Edges of the ivory sheet around the rules. */
const MARGIN = 28;

const card = (game: Game, i: number) =>
  pictureButton(game, `room_${PICTURE_CODES[game]}.png`, { anchor: [0, 0.5], size: CARD, y: -CARD[1] * (i + 0.5) }, [
    picture('rim', 'game_chosen.png', { size: [CARD[0] + 12, CARD[1] + 4], x: CARD[0] / 2, y: 4, active: false }),
  ]);

/** One of the games, by its card. Emits 'choose' on its node for the player's own taps. */
class GameCards extends Component {
  private _chosen = GAMES[0]!;

  get chosen(): Game {
    return this._chosen;
  }
  /** Nobody is told. */
  set chosen(game: Game) {
    this._chosen = game;
    for (const each of this.node.children) {
      const isOn = each.name === game;
      each.getChildByName('rim')!.active = isOn;
      each.scale = isOn ? 1.1 : 1;
      each.zIndex = isOn ? 1 : 0;
      each.color = isOn ? palette.white : '#c3cdc9';
    }
  }

  override onLoad(): void {
    for (const each of this.node.children) {
      each.on('click', () => {
        if (each.name === this._chosen) return;
        this.chosen = each.name as Game;
        this.node.emit('choose');
      });
    }
  }
}

const gameCards = () =>
  seal(part(GameCards, node('games', { comps: [comp(GameCards), comp(Widget, { left: LEFT, top: 100 })] }, GAMES.map(card) as [])));

const tree = () =>
  screen([
    ground(60, 'bg_window.webp'),
    node('frame', { size: [1280, 720], comps: [comp(SafeArea)] }, [
      ...titleLine('title', '好友房'),
      gameCards(),
      button('historyBtn', '战绩', { kind: 'quiet', size: [CARD[0], 82], comps: [comp(Widget, { left: LEFT, bottom: 16 })] }),
      picture(
        'sheet',
        'sheet_ivory.png',
        { size: [960, 490], comps: [comp(Widget, { left: RULES_LEFT, right: 18, top: 88, bottom: 142 })] },
        [
          picture('host', 'round_white.png', { size: [220, 220], color: '#cfeee0', comps: [comp(Widget, { right: 28, bottom: 34 })] }, [
            picture('figure', 'host.png', { scale: 0.5, y: 4 }),
          ]),
          part(
            RuleSheet,
            node('rules', {
              size: [904, 434],
              comps: [comp(RuleSheet), comp(Widget, { left: MARGIN, right: MARGIN, top: 20, bottom: 36 })],
            }),
          ),
        ],
      ),
      text('notice', '严禁参与赌博、作弊、私下交易等行为一经发现将严肃处理', {
        color: palette.soft,
        comps: [comp(Widget, { bottom: 114, horizontalCenter: RULES_LEFT / 2 })],
      }),
      button('joinBtn', '加入房间', { kind: 'jade', size: [270, 82], fontSize: 34, comps: [comp(Widget, { right: 408, bottom: 16 })] }),
      button('createBtn', '创建房间', { kind: 'red', size: [364, 92], fontSize: 44, comps: [comp(Widget, { right: 24, bottom: 12 })] }),
    ]),
  ]);

/** A player chooses the rules of a room for his friends, or goes to one of theirs. */
class CreateRoomView extends BaseWindow<typeof tree, void> {
  private chosen!: RuleOptionTable;

  override addEvent(): void {
    super.addEvent();
    const { games, rules, historyBtn, joinBtn, createBtn } = this.parts;
    this.onPart(games, 'choose', this.showGame);
    this.onPart(rules, 'choose', this.choose);
    this.onPart(rules, 'drawn', this.showHost);
    this.tap(historyBtn, () => openWindow('fdhistoryview.prefab'));
    this.tap(joinBtn, () => openWindow('joinroomview.prefab'));
    this.tap(createBtn, this.create);
    // the table opens now; where that fails, he can try again
    this.listen(EventId.START_CLIENT_ACK, () => sdkconst.timer.clear(this, this.onSilence));
    this.listen(EventId.TABLE_GIVEN_UP, this.letCreate);
    // a refusal that names no request is told in a dialog
    this.listen(ApiMsgEnum.ErrorAck, ({ id }) => id === 0 && this.letCreate());
  }

  override show(): void {
    const last = roomGames.getDefaultGameType();
    this.parts.games.chosen = GAMES.find(game => typeOf(game) === last) ?? GAMES[0]!;
    setUsable(this.parts.createBtn, true);
    this.showGame();
  }

  private get game(): GameType {
    return typeOf(this.parts.games.chosen);
  }

  private showGame(): void {
    roomGames.setDefaultGameType(this.game);
    const table = ProjectDef.getRuleConfig(this.game)!;
    this.chosen = withSaved(table, roomGames.getLocalRule(this.game));
    settle(this.chosen);
    this.parts.rules.showRules(this.chosen, table);
  }

  private choose(group: RuleOptionGroup, item: RuleOptionItem): void {
    choose(this.chosen, group, item);
    roomGames.saveRuleToLocal(this.game, this.chosen);
    this.parts.rules.draw();
  }

  /** A game with few rules leaves him room. */
  private showHost(): void {
    this.parts.host.node.active = this.parts.rules.hasFreeCorner;
  }

  /** The room's table opens by itself. */
  private create(): void {
    const { properties, desn } = requestOf(this.chosen);
    const { jushu, player_count } = properties;
    roomGames.saveFdLastGameId(this.game);
    setUsable(this.parts.createBtn, false);
    sdkconst.timer.once(ANSWER_TIMEOUT, this, this.onSilence);
    const config = player_count ? { player_count } : {};
    sdkconst.matchSystem
      .CreateRoomReq(this.parts.games.chosen, MatchTypeString.fdtable, jushu, desn, properties, config, ({ reason }) => {
        this.letCreate();
        showToast(reason || '创建房间失败');
      })
      .then(isSent => !isSent && this.letCreate());
  }

  private letCreate(): void {
    sdkconst.timer.clear(this, this.onSilence);
    setUsable(this.parts.createBtn, true);
  }

  /** The request or its answer went down with the connection. */
  private onSilence(): void {
    this.letCreate();
    showToast('服务器没有回应，请再试一次');
  }
}

export default view('createroomview', CreateRoomView, tree);
