import { sdkconst } from '../../framework/sdkconst';
import { view } from '../../framework/ui/view';
import { VIP_LEVEL_POINTS, VIP_POINTS_PER_YUAN, VipDef } from '../../services/def/VipDef';
import { levelsTree, LevelsWindow } from './levels';

/** The VIP levels and what they take. */
class VipDescDetailView extends LevelsWindow {
  protected own(): string {
    return `当前VIP经验：${sdkconst.userinfo.vip}`;
  }

  protected levels() {
    const own = VipDef.getVipLevel(sdkconst.userinfo.vip);
    return VIP_LEVEL_POINTS.map((points, i) => ({
      columns: [`VIP${i + 1}`, String(points / VIP_POINTS_PER_YUAN), String(points)] as const,
      isOwn: own === i + 1,
    }));
  }
}

export default view('vipDescDetailView', VipDescDetailView, () => levelsTree('VIP等级详情', ['VIP等级', '充值额度/元', '经验值']));
