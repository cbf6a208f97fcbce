import { BlockInput, comp, director, type Node, node, tween } from '../../engine';
import { sdkconst } from '../../framework/sdkconst';
import { momentOf, time } from '../../framework/timer/ZorvTime';
import { BaseWindow } from '../../framework/ui/BaseView';
import { buttonInk, closeButton, dim, picture, sprite, text } from '../../framework/ui/kit';
import { fontSize, motion, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { wrapped } from '../../framework/ui/widgets/line';
import { currentTable } from '../../mahjong/model/currentTable';
import { ProjectDef } from '../../mahjong/model/games/ProjectDef';
import { GameUtil } from '../../services/def/GameDef';
import { FriendRoomSystem } from '../../services/fdroom/FriendRoomSystem';
import { PICTURE_CODES } from '../def/pictureCodes';

const WIDTH = 980;
/** With two lines of rules or fewer; each further one makes the ticket higher. */
const LOWEST = 484;
/** The left part, in the colour of the game. */
const STUB = 330;
/** Edges of the stretched pictures around what is seen of them. */
const EDGE = { side: 6, top: 4, foot: 19 };
const [LEFT, SPLIT] = [30 - WIDTH / 2, STUB - WIDTH / 2];
const BODY_LEFT = SPLIT + 40;
const RULES_WIDTH = WIDTH - STUB - 70;
/** From the upper edge to the rules, and what lies below them. */
const RULES_TOP = 238;
const BELOW_RULES = 134;
const DIGIT_STEP = 84;
/** On a phone everything is read from afar. */
const LARGEST = 1.16;
const HIGHEST = 680;

const HANDS_A_LINE = 8;
const HAND_STEP = 33;

const tree = () =>
  screen([
    dim(),
    node('sheet', {}, [
      node('ticket', {}, [
        picture('body', 'sheet_ivory.png', { size: [0, 0], comps: [comp(BlockInput)] }),
        sprite('stub', { sizeMode: 'custom', type: 'sliced' }),
        sprite('tear', { file: 'ticket_tear.png', sizeMode: 'custom', type: 'tiled' }, { x: SPLIT }),
        node('head', {}, [
          text('game', '', {
            align: 'left',
            x: LEFT,
            y: -56,
            family: 'title',
            fontSize: fontSize.title,
          }),
          text('hands', '', { align: 'left', x: LEFT, y: -116, bold: true, fontSize: 24 }),
          node('handTiles', { x: LEFT, y: -164 }),
          text('title', '房间信息', {
            align: 'left',
            x: BODY_LEFT,
            y: -56,
            family: 'title',
            fontSize: fontSize.heading,
            color: palette.goldInk,
          }),
          text('numberLabel', '房号:', { align: 'left', x: BODY_LEFT, y: -148, bold: true, fontSize: 24, color: palette.ink }),
          node('digits', { x: BODY_LEFT + 108, y: -152 }),
          node('rules', { x: BODY_LEFT + RULES_WIDTH / 2, y: -RULES_TOP }),
          closeButton({ x: WIDTH / 2 - 8, y: -10 }),
        ]),
        node('foot', {}, [
          sprite('tiles', {}, { x: (SPLIT - WIDTH / 2) / 2, y: 128 }),
          picture('clock', 'ticket_clock.png', { x: BODY_LEFT + 17, y: 46 }),
          text('valid', '', { align: 'left', x: BODY_LEFT + 46, y: 46, fontSize: 22, color: palette.inkSoft }),
        ]),
      ]),
    ]),
  ]);

const digit = (value: string, i: number): Node =>
  picture('digit', 'ticket_digit.png', { x: i * DIGIT_STEP }, [
    text('value', value, { y: 8, family: 'title', fontSize: 62, color: '#c62d28' }),
  ]);

/** How many hands, players and suits there are, and what a win can cost. */
const isMain = (rule: string) => /^(\d+[局人门倍]|不封顶|底分\d+|买\d马)$/.test(rule);

function chip(rule: string): Node {
  const isJade = isMain(rule);
  const look = isJade ? ({ family: 'title', fontSize: 24, ...buttonInk.jade } as const) : { bold: true, fontSize: 22, color: '#57452a' };
  const words = text('des', rule, look);
  return picture('chip', isJade ? 'ticket_chip_main.png' : 'ticket_chip.png', { size: [words.width + 40, 50] }, [words]);
}

/** The ticket of a friend room: its number, to be read out to a friend, and what the players have agreed on. */
class FdInfoView extends BaseWindow<typeof tree, void> {
  override onLoad(): void {
    this.parts.game.shadow = { color: '#00000080', x: 0, y: 3, blur: 5 };
  }

  override show(): void {
    const table = currentTable();
    const match = sdkconst.userMatch.matchinfo;
    if (!table || !match) return;
    const { game, stub, tiles, valid, rules } = this.parts;
    const code = PICTURE_CODES[GameUtil.GameTypeType2String(table.gameType) ?? ''];
    stub.file = `ticket_${code}.png`;
    tiles.file = `ticket_tiles_${code}.png`;
    game.string = ProjectDef.getGameName(table.gameType);
    const { endtime } = match.fdproperty ?? {};
    const minutes = Math.max(0, Math.floor((momentOf(endtime ?? 0) - time.getCurrentServerTime()) / 60_000));
    valid.string = endtime ? `房间有效期:${Math.floor(minutes / 60)}小时${minutes % 60}分` : '';
    this.showHands(match.curGameCount || 1, match.gameCount ?? 1);
    this.showNumber(String(match.tableid));

    rules.destroyAllChildren();
    const words = FriendRoomSystem.Instance.getRoomRuleArray().filter(Boolean);
    const chips = wrapped('chips', { size: [RULES_WIDTH, 0], anchor: [0.5, 1] }, [10, 12], words.map(chip));
    rules.addChild(chips);
    this.fit(Math.max(LOWEST, RULES_TOP + chips.height + BELOW_RULES));
  }

  /** A little tile for each hand of the room; the running one is gold. */
  private showHands(running: number, all: number): void {
    const { hands, handTiles } = this.parts;
    hands.string = `局数:${running}/${all}`;
    handTiles.destroyAllChildren();
    for (let hand = 1; hand <= all; hand++) {
      const state = hand < running ? 'played' : hand === running ? 'running' : 'open';
      const [x, y] = [((hand - 1) % HANDS_A_LINE) * HAND_STEP + 14, -Math.floor((hand - 1) / HANDS_A_LINE) * 46];
      handTiles.addChild(picture('hand', `ticket_hand_${state}.png`, { x, y }));
    }
  }

  /** Its digits drop into their places one after another. */
  private showNumber(number: string): void {
    const { digits } = this.parts;
    digits.destroyAllChildren();
    for (const [i, value] of [...number].entries()) {
      const tile = digit(value, i);
      Object.assign(tile, { y: 26, opacity: 0 });
      digits.addChild(tile);
      tween(tile)
        .delay(motion.quick + i * 0.02)
        .to(motion.quick, { y: 0, opacity: 255 }, { easing: 'quadOut' })
        .start();
    }
  }

  private fit(height: number): void {
    const { ticket, body, stub, tear, head, foot } = this.parts;
    const y = (EDGE.top - EDGE.foot) / 2;
    const stretched = height + EDGE.top + EDGE.foot;
    Object.assign(body.node, { width: WIDTH + 2 * EDGE.side, height: stretched, y });
    Object.assign(stub.node, { width: STUB + EDGE.side, height: stretched, x: (SPLIT - WIDTH / 2 - EDGE.side) / 2, y });
    Object.assign(tear.node, { width: 6, height: Math.floor((height - 52) / 12) * 12 });
    head.y = height / 2;
    foot.y = -height / 2;
    ticket.scale = Math.min(LARGEST, HIGHEST / height, director.view.visibleWidth / 1280);
  }
}

export default view('friendinfoview', FdInfoView, tree);
