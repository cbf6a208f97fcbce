import { showToast } from '../../../../framework/helpers/toast';
import { MahjongLocalEffectIds } from '../../../effects/def/MahjongLocalEffectIds';
import { MahjongSoundProxy } from '../../../effects/MahjongSoundProxy';
import { type DiscardPayload, MahjongEventDef } from '../../../model/def/MahjongEventDef';
import type { HuData } from '../../../model/state/records';
import { BloodFlowPlayView } from '../../../table/BloodFlowPlayView';
import { HZXLWinMode, WIN_TYPE_PRIORITY } from '../def/HZXLFanDef';
import { HZXL_LOCAL_TO_COMMON_EFFECT_ID } from '../effects/MahjongHZXLEffectDef';
import { MahjongHZXLSoundDef as Sound } from '../def/MahjongHZXLSoundDef';
import { MahjongHZXLDef } from '../model/MahjongHZXLDef';

/** The table of the red-dragon game. */
export class MahjongHZXLPlayView extends BloodFlowPlayView {
  protected readonly modesAtWinner = [HZXLWinMode.WIN_MODE_DIHU, HZXLWinMode.WIN_MODE_QIANGGANG];

  protected readonly fanSound = Sound.HU;

  override addEvent(): void {
    super.addEvent();
    this.listen(MahjongEventDef.RELIVE_RESULT, ({ seat, status }) => {
      if (status === 0 && seat === this.table?.selfSeat) showToast('复活成功');
    });
  }

  protected override announceKeptHand(): void {
    MahjongSoundProxy.Instance.playVoiceByName(Sound.HAOPAIBUHUAN);
    MahjongSoundProxy.Instance.playEffectByName(Sound.SOUND_HAOPAIBUHUAN);
  }

  protected winModeOf({ hu_types }: HuData): number | undefined {
    return MahjongHZXLDef.getWinMode(hu_types);
  }

  protected fanOf({ hu_types }: HuData): number | undefined {
    return MahjongHZXLDef.getWinType(hu_types);
  }

  protected override effectOf(fan: number): number {
    return HZXL_LOCAL_TO_COMMON_EFFECT_ID[fan] ?? fan;
  }

  /** A red dragon thrown away counts like a kong. */
  protected override onDiscardTile(payload: DiscardPayload): void {
    super.onDiscardTile(payload);
    if (payload.isOutZhong) this.playEffect(MahjongLocalEffectIds.EF_OP_Gang, payload.seat, () => {});
  }

  protected priorityOf(fan: number): number {
    return WIN_TYPE_PRIORITY[fan] ?? 0;
  }
}
