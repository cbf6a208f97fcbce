import { type Node, node, Sprite, tween } from '../../engine';
import { formatCoins } from '../../framework/helpers/amounts';
import { itemPicture } from '../../framework/helpers/pictures';
import { BaseComponent } from '../../framework/ui/BaseView';
import { type NodeProps, panel, picture, progress, text } from '../../framework/ui/kit';
import { fontSize, motion, palette } from '../../framework/ui/palette';
import { alive } from '../../framework/ui/view';
import type { Answers } from '../../network/def/answers';
import { EnumItem, itemList } from '../../services/def/ItemDef';

export type BonusAnswer = Partial<Answers['cproto.BonusRewardAck']>;

/** How far the player has come towards an award. */
interface AwardProgress {
  current: number;
  total: number;
}

const TITLES: Record<string, string | undefined> = { fixed: '局数奖励', streak: '连胜奖励', rank: '排名奖励' };

const HEIGHT = 118;
const SIDE = 18;
/** From one award to the next. */
const CELL = 84;
/** From one game's tile to the next. A way with more games gets a bar. */
const STEP = 29;
const MOST_TILES = 8;
const BAR = 170;

const toNumber = (value: unknown): number => Number(value) || 0;

const tree = (props: NodeProps) =>
  panel('awardContainer', { size: [346, HEIGHT], ...props }, [
    text('awardTitle', '', { align: 'left', family: 'title', fontSize: fontSize.lead, color: palette.gold }),
    text('lb_num', '', { align: 'left', y: 27, family: 'title', fontSize: fontSize.lead }),
    node('gameCountPro', { y: -22 }, [progress('pb_dingfu', { size: [BAR, 26] })]),
    node('games', { y: -22 }),
    node('cells'),
  ]);

/** What the match gives for playing on: the award just earned, else the next one with the games on the way to it. */
class AwardCtrl extends BaseComponent<() => ReturnType<typeof tree>> {
  refresh(answer: BonusAnswer): void {
    const { awardTitle, cells } = this.parts;
    const isEarned = hasDisplayReward(answer.bonus);
    const shown = itemList(isEarned ? answer.bonus : answer.next_bonus).filter(([id]) => id !== EnumItem.EXP);
    this.node.active = shown.length > 0;
    this.getComponent(Sprite)!.file = isEarned ? 'result_card_on.png' : 'panel_dark.png';
    awardTitle.string = TITLES[answer.bonus_type ?? ''] ?? '';
    const way = isEarned ? null : resolveFullAwardProgress(answer);
    const words = this.showWay(way && way.total > 0 ? way : null);
    cells.destroyAllChildren();
    shown.forEach(([id, count], index) => cells.addChild(awardCell(id, count, index)));
    this.fit(words, shown.length);
  }

  /** One tile a game, turned over when it has been played. Answers how wide the words and tiles are. */
  private showWay(way: AwardProgress | null): number {
    const { awardTitle, lb_num, gameCountPro, pb_dingfu, games } = this.parts;
    const { width } = awardTitle.getPicture();
    const { current, total } = way ?? { current: 0, total: 0 };
    const hasTiles = total > 0 && total <= MOST_TILES;
    awardTitle.node.y = way ? 27 : 0;
    lb_num.string = way ? `${current}/${total}` : '';
    gameCountPro.active = total > MOST_TILES;
    if (way) pb_dingfu.progress = Math.min(1, current / total);
    games.destroyAllChildren();
    for (let game = 0; hasTiles && game < total; game++) {
      const tile = picture('game', game < current ? 'game_played.png' : 'game_to_play.png', { x: (game + 0.5) * STEP });
      games.addChild(tile);
      if (game === current - 1) turnOver(tile);
    }
    return Math.max(way ? width + 10 + lb_num.getPicture().width : width, hasTiles ? total * STEP : 0, gameCountPro.active ? BAR : 0);
  }

  /** The panel is as wide as what it holds. */
  private fit(words: number, count: number): void {
    const { awardTitle, lb_num, gameCountPro, games, cells } = this.parts;
    const width = SIDE + words + 14 + count * CELL + 8;
    const left = SIDE - width / 2;
    awardTitle.node.x = games.x = left;
    lb_num.node.x = left + awardTitle.getPicture().width + 10;
    gameCountPro.x = left + BAR / 2;
    cells.x = left + words + 14 + CELL / 2;
    this.node.width = width;
  }
}

export const awardStrip = (props: NodeProps) => alive(AwardCtrl, tree(props));

/** The game just played. */
function turnOver(tile: Node): void {
  tile.scaleX = 0;
  tween(tile).delay(motion.slow).to(motion.normal, { scaleX: 1 }, { easing: 'backOut' }).start();
}

function awardCell(id: number, count: number, index: number): Node {
  const words = `x${formatCoins(count)}`;
  const cell = node('awardCell', { size: [CELL, 100], x: index * CELL, scale: 0.5, opacity: 0 }, [
    picture('sp_icon', itemPicture(id), { size: [64, 64], y: 15 }),
    text('count', words, { y: -35, size: [CELL - 2, 28], shrink: true, bold: true, color: '#fff3cf' }),
  ]);
  tween<Node>(cell)
    .to(0.5 * index, { scale: 1, opacity: 255 }, { easing: 'elasticInOut' })
    .start();
  return cell;
}

/** Experience alone is no award to show. */
const hasDisplayReward = (bonus: BonusAnswer['bonus']): boolean => itemList(bonus).some(([id]) => id !== EnumItem.EXP);

function resolveFullAwardProgress({ bonus_type, cond, next_cond, bonus_levels }: BonusAnswer): AwardProgress | null {
  const current = Math.max(0, toNumber(cond));
  if (bonus_type === 'streak') return toNumber(next_cond) > 0 ? { current, total: toNumber(next_cond) } : null;
  if (bonus_type !== 'fixed') return null;
  const levels = (bonus_levels ?? [])
    .map(level => toNumber(level.cond))
    .filter(level => level > 0)
    .sort((a, b) => a - b);
  const last = levels.at(-1);
  if (last === undefined) return null;
  const next = levels.find(level => level > current);
  return next === undefined ? { current: last, total: last } : { current, total: next };
}
