import type { Sample } from '../Sample';
import type { TipsData } from '../UIEnum';

const data: TipsData = {
  tips: '金币不足 2,000，\n是否去商城补充？',
  okBtnCallback: () => console.log('ok'),
  closeBtnCallback: () => console.log('close'),
  isshowtime: true,
  time: 30,
};
export default { data } satisfies Sample;
