import { rulesView } from '../rulesView';

export default rulesView('luckyWheelTipsView', '转盘规则', [
  '完成规定的对局数，即可获得1次抽奖机会。',
  '抽奖后有视频可看时，看完可再抽1次。',
  '抽中的金币和元宝直接到账，其他奖品请到背包查看。',
]);
