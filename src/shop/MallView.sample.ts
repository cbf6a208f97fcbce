import superMember from '../activity/vip/activity_super_member.sample';
import type { Node } from '../engine';
import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import type { Sample } from '../framework/ui/Sample';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';
import { ShopType } from '../services/def/ShopDef';

const sycee = [30, 120, 300, 680, 1280, 3280];
const coins = [3000, 12_500, 32_000, 75_000, 145_000, 390_000];
const page = [
  coins.map((amount, i) => ({ ID: 101 + i, Name: `${amount}金币`, Sycee: sycee[i], Icon: `coin_${i + 1}` })),
  sycee.map((amount, i) => ({ ID: 201 + i, Name: `${amount}元宝`, Price: amount / 10, Icon: `sycee_${i + 1}` })),
];

/** Answers in the server's place. */
function prepare(): void {
  superMember.prepare();
  sdkconst.accountSystem.ShopReq = shopType =>
    sdkconst.timer.once(50, page, () =>
      sdkconst.msgCenter.notify(convertMsg2ViewMsg(ApiMsgEnum.ShopAck), { shopType, shopInfo: JSON.stringify(page[shopType]) }),
    );
}

const at = (tab: string) => ({ prepare, play: (view: Node) => void view.findChild('tabs')!.getChildByName(tab)!.emit('click') });

export default {
  prepare,
  data: { shopType: ShopType.Coin },
  states: { sycee: { prepare, data: { shopType: ShopType.Sycee } }, exchange: at('exchange'), supervip: at('supervip') },
} satisfies Sample;
