import type { Sample } from '../../framework/ui/Sample';
import { ReviveView } from './ReviveView';

export default {
  play(view) {
    const { rankLabel, scoreLabel, timeLabel, goldLayout, goldLabel } = view.getComponent(ReviveView)!.parts;
    rankLabel.string = '第 12 名';
    scoreLabel.string = '积分 3,400';
    timeLabel.string = '还可以复活 1 次';
    goldLayout.active = true;
    goldLabel.string = '2,000';
  },
} satisfies Sample;
