import type { Sample } from '../../../framework/ui/Sample';
import type { NodeTip } from './commonNodeTips.prefab';

export default { data: { tips: '双击手牌也可以出牌', worldX: 0, worldY: 0, offsetX: 0, offsetY: 40 } satisfies NodeTip } satisfies Sample;
