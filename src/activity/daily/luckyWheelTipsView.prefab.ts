import { rulesView } from '../rulesView';

export default rulesView('luckyWheelTipsView', '转盘规则', [
  '每天完成规定的对局数，即可获得1次抽奖机会。',
  '抽奖后有视频可看时，看完可再抽1次。',
  '对局数和抽奖机会每天零点重新计算，未使用的机会不保留。',
  '奖品在抽中后立即发放：金币和元宝直接到账，其他奖品请到背包查看。',
]);
