import { rulesView } from '../rulesView';

export default rulesView('inviteGiftTipsView', '邀请规则', [
  '点击“邀请好友”，把邀请发给朋友。',
  '朋友通过您的邀请首次注册游戏，即算邀请成功。',
  '每位新朋友的奖励只能领取一次。',
  '已经注册过游戏的朋友不计入邀请人数。',
]);
