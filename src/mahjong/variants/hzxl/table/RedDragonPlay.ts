import { showToast } from '../../../../framework/helpers/toast';
import { MahjongLocalEffectIds } from '../../../effects/def/MahjongLocalEffectIds';
import { MahjongSoundProxy } from '../../../effects/MahjongSoundProxy';
import { MahjongEventDef as Event } from '../../../model/def/MahjongEventDef';
import { PlayPart } from '../../../table/play/PlayPart';
import { MahjongHZXLSoundDef as Sound } from '../def/MahjongHZXLSoundDef';

/** What only happens at the red-dragon table. */
export class RedDragonPlay extends PlayPart {
  override addEvent(): void {
    super.addEvent();
    this.listen(Event.MJE_EXCHANGE_SELECTE, recovery => {
      if (!recovery && this.table?.getSelfPlayerInfo()?.isHaoPaiBuHuan()) this.announceKeptHand();
    });
    this.listen(Event.MJE_ACTION_DISCARD, ({ seat, isOutZhong }) => {
      // a red dragon thrown away counts like a kong
      if (isOutZhong) this.play.playEffect(MahjongLocalEffectIds.EF_OP_Gang, seat, () => {});
    });
    this.listen(Event.RELIVE_RESULT, ({ seat, status }) => {
      if (status === 0 && seat === this.table?.selfSeat) showToast('复活成功');
    });
  }

  private announceKeptHand(): void {
    MahjongSoundProxy.Instance.playVoiceByName(Sound.HAOPAIBUHUAN);
    MahjongSoundProxy.Instance.playEffectByName(Sound.SOUND_HAOPAIBUHUAN);
  }
}
