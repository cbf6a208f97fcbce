import type { Node } from '../../engine';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import type { Sample } from '../../framework/ui/Sample';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { DecoMgr } from '../../shop/deco/DecoMgr';

const items = [
  { item_id: 2004, amount: 5400, category: 0, name: '米粒', desc: '' },
  { item_id: 2003, amount: 2, category: 0, name: '1袋大米', desc: '' },
  { item_id: 2001, amount: 1, category: 0, name: '5元京东卡', desc: '' },
];

/** Answers in the server's place. */
function prepare(): void {
  DecoMgr.Instance.updateItems(
    [1, 2, 3].flatMap(category =>
      [1, 2, 3].map((id, sort) => ({
        id,
        category,
        sort,
        state: 1,
        is_default: id === 1,
        expire_at: id === 3 ? Date.now() / 1000 + 2e5 : 0,
      })),
    ),
  );
  DecoMgr.Instance.updateEquipped({ 1: 1, 2: 2, 3: 1 });
  sdkconst.accountSystem.BackpackReq = () =>
    sdkconst.timer.once(50, items, () => sdkconst.msgCenter.notify(convertMsg2ViewMsg(ApiMsgEnum.BackpackAck), [items]));
}

const page = (tab: string) => ({ prepare, data: { tab } });

const bag = (tab: string) => ({
  ...page('bag'),
  play: (view: Node) => void view.findChild('bagTabs')!.getChildByName(tab)!.emit('click'),
});

export default {
  ...page('mine'),
  states: {
    bag: page('bag'),
    frames: bag('frame'),
    tables: bag('paizhuo'),
    backs: bag('paibei'),
    setting: page('setting'),
    service: page('gm'),
  },
} satisfies Sample;
