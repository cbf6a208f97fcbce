import { comp, Component, node, part, tween } from '../../engine';
import { BaseView } from '../../framework/ui/BaseView';
import { progress, text } from '../../framework/ui/kit';
import { row } from '../../framework/ui/widgets/line';
import { alive } from '../../framework/ui/view';
import type { Answers } from '../../network/def/answers';
import { EnumItem } from '../../services/def/ItemDef';
import { prizeDish } from '../parts/prize';

export type BonusAnswer = Partial<Answers['cproto.BonusRewardAck']>;

/** How far the player has come towards an award. */
export interface AwardProgress {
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

const cellTree = () =>
  node('awardCell', { size: [116, 160] }, [
    node('img_bg', { y: 18 }, [prizeDish()]),
    node('gameCountPro', { y: -60 }, [
      progress('pb_dingfu', { size: [112, 24] }),
      text('lbl_progress', '', { fontSize: 18, bold: true, outline: { color: '#3a2408', width: 4 } }),
    ]),
  ]);

/** One award, or the next one and the way to it. */
class AwardCell extends BaseView<typeof cellTree, Award> {
  override show({ itemId, count, index, progress: way }: Award): void {
    const { img_bg, sp_icon, lb_num, gameCountPro, pb_dingfu, lbl_progress } = this.parts;
    sp_icon.setSFAsyncEx(`${itemId}.png`);
    lb_num.string = `x${count}`;
    const isUnderWay = way !== null && way.total > 0;
    gameCountPro.active = isUnderWay;
    img_bg.y = isUnderWay ? 18 : 0;
    if (isUnderWay) {
      const current = Math.max(0, way.current);
      pb_dingfu.progress = Math.min(1, current / way.total);
      lbl_progress.string = `${current}/${way.total}`;
    }
    Object.assign(this.node, { scale: 0.5, opacity: 0 });
    tween(this.node)
      .to(0.5 * index, { scale: 1, opacity: 255 }, { easing: 'elasticInOut' })
      .start();
  }
}

/** What the match gives for playing on: the award just earned, else the next one with the player's progress. */
export class AwardCtrl extends Component {
  /** Name of the running scheme, '' while nothing is shown. */
  title = '';

  refresh(answer: BonusAnswer): void {
    this.node.destroyAllChildren();
    const isEarned = hasDisplayReward(answer.bonus);
    const way = isEarned ? null : resolveFullAwardProgress(answer);
    const shown = Object.entries((isEarned ? answer.bonus : answer.next_bonus) ?? {})
      .map(([id, count]) => [Number(id), toNumber(count)] as const)
      .filter(([id]) => id !== EnumItem.EXP)
      .sort(([a], [b]) => a - b);
    shown.forEach(([itemId, count], index) =>
      this.node.addChild(alive(AwardCell, cellTree(), { _data: { itemId, count, index, progress: way } })),
    );
    this.title = shown.length > 0 ? (TITLES[answer.bonus_type ?? ''] ?? '') : '';
  }
}

export const awardList = (props: Parameters<typeof node>[1]) =>
  part(AwardCtrl, row('awardContainer', { ...props, gap: 14, comps: [comp(AwardCtrl)] }, []));

/** Experience alone is no award to show. */
const hasDisplayReward = (bonus: BonusAnswer['bonus']): boolean =>
  Object.entries(bonus ?? {}).some(([id, count]) => toNumber(id) !== 0 && Number(id) !== EnumItem.EXP && toNumber(count) !== 0);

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
