import type { Sample } from '../../framework/ui/Sample';

const text = `亲爱的玩家：
周末两天，红中血流的初级场报名费减半，欢迎来战！
每日登录记得领取福利中心的免费金币。`;

export default { data: { text, image: '' } } satisfies Sample;
