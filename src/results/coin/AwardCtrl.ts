import { comp, Component, type Node, node, part, tween } from '../../engine';
import { progress, text } from '../../framework/ui/kit';
import { fontSize } from '../../framework/ui/palette';
import { itemCell, ItemCell } from '../../framework/ui/widgets/itemCell';
import { row } from '../../framework/ui/widgets/line';
import type { Answers } from '../../network/def/answers';
import { EnumItem, itemList } from '../../services/def/ItemDef';

export type BonusAnswer = Partial<Answers['cproto.BonusRewardAck']>;

/** How far the player has come towards an award. */
interface AwardProgress {
  current: number;
  total: number;
}

interface Award {
  itemId: number;
  count: number;
  /** Place in the list, from 0. */
  index: number;
  progress: AwardProgress | null;
}

const TITLES: Record<string, string | undefined> = { fixed: '局数奖励', streak: '连胜奖励', rank: '排名奖励' };

const toNumber = (value: unknown): number => Number(value) || 0;

/** An award, with the way to it while it isn't earned. */
function awardCell({ itemId, count, index, progress: way }: Award): Node {
  const item = itemCell();
  item.getComponent(ItemCell)!.setData({ id: itemId, count });
  const cell = node('awardCell', { size: [118, 170], scale: 0.5, opacity: 0 }, [node('img_bg', {}, [item])]);
  if (way && way.total > 0) {
    const current = Math.max(0, way.current);
    cell.getChildByName('img_bg')!.y = 16;
    cell.addChild(
      node('gameCountPro', { y: -68 }, [
        progress('pb_dingfu', { size: [114, 26], value: current / way.total }),
        text('lb_num', `${current}/${way.total}`, { fontSize: fontSize.body, bold: true, outline: { color: '#3a2408', width: 4 } }),
      ]),
    );
  }
  tween(cell)
    .to(0.5 * index, { scale: 1, opacity: 255 }, { easing: 'elasticInOut' })
    .start();
  return cell;
}

/** What the match gives for playing on: the award just earned, else the next one with the player's progress. */
class AwardCtrl extends Component {
  /** Name of the running scheme, '' while nothing is shown. */
  title = '';

  refresh(answer: BonusAnswer): void {
    this.node.destroyAllChildren();
    const isEarned = hasDisplayReward(answer.bonus);
    const way = isEarned ? null : resolveFullAwardProgress(answer);
    const shown = itemList(isEarned ? answer.bonus : answer.next_bonus).filter(([id]) => id !== EnumItem.EXP);
    shown.forEach(([itemId, count], index) => this.node.addChild(awardCell({ itemId, count, index, progress: way })));
    this.title = shown.length > 0 ? (TITLES[answer.bonus_type ?? ''] ?? '') : '';
  }
}

export const awardList = (props: Parameters<typeof node>[1]) =>
  part(AwardCtrl, row('awardContainer', { ...props, gap: 14, comps: [comp(AwardCtrl)] }, []));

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
