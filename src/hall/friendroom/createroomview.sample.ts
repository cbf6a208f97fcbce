import type { Node } from '../../engine';
import type { Sample } from '../../framework/ui/Sample';

const tap =
  (...names: string[]) =>
  (view: Node) =>
    names.forEach(name => view.findChild(name)!.emit('click'));

const RARE = ['天地胡', '幺九将对', '门清中张', '一条龙', '夹心五', '卡边张', '死叫不算叫', '擦挂', '绝张加番'];

export default {
  play: tap('mjsc'),
  states: {
    mjxl: { play: tap('mjxl') },
    mjhaeb: { play: tap('mjhaeb') },
    mjtdh: { play: tap('mjtdh') },
    mjdz: { play: tap('mjdz') },
    rules: { play: tap('mjsc', 'allRules') },
    everyRule: { play: tap('mjsc', 'allRules', ...RARE, 'rulesBack') },
    flowRules: { play: tap('mjxl', 'allRules', '自摸X2', '呼叫转移', '退雨', '天地胡', '幺九', '将对', '擦挂', 'rulesBack') },
  },
} satisfies Sample;
