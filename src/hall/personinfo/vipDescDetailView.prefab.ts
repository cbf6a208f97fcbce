import { toRewards } from '../../activity/rewards';
import { describe, readLevels, type VipLevelConfig } from '../../activity/vip/vipLevels';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { view } from '../../framework/ui/view';
import type { Answers } from '../../network/def/answers';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { VIP_LEVEL_POINTS, VIP_POINTS_PER_YUAN, VipDef } from '../../services/def/VipDef';
import { levelsTree, LevelsWindow } from './levels';

/** The VIP levels, what they take and what they bring. */
class VipDescDetailView extends LevelsWindow {
  /** The server's list with the gifts, once it has come. */
  private gifts: readonly VipLevelConfig[] = [];

  override addEvent(): void {
    super.addEvent();
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.VipConfigAck), this.onConfig);
  }

  override onEnable(): void {
    super.onEnable();
    sdkconst.accountSystem.VipConfigReq();
  }

  protected standing() {
    const { vip } = sdkconst.userinfo;
    const level = VipDef.getVipLevel(vip);
    const goal = VIP_LEVEL_POINTS[level];
    const hint = goal ? `再充值${Math.ceil((goal - vip) / VIP_POINTS_PER_YUAN)}元，升到VIP${level + 1}` : '您已达到最高VIP等级';
    return { own: `当前VIP经验：${vip}`, points: vip, goal, next: hint };
  }

  protected levels() {
    const own = VipDef.getVipLevel(sdkconst.userinfo.vip);
    return VIP_LEVEL_POINTS.map((points, i) => {
      const gift = toRewards(this.gifts[i + 1]?.vals)
        .map(describe)
        .join('、');
      return { columns: [`VIP${i + 1}`, String(points / VIP_POINTS_PER_YUAN), String(points), gift] as const, isOwn: own === i + 1 };
    });
  }

  private onConfig({ config }: Answers['cproto.VipConfigAck']): void {
    this.gifts = readLevels(config) ?? this.gifts;
    this.show();
  }
}

export default view('vipDescDetailView', VipDescDetailView, () =>
  levelsTree('VIP等级详情', ['VIP等级', '充值额度/元', '经验值', '升级礼包']),
);
