import type { Vec2 } from '../../../engine';
import { convertMsg2ViewMsg, sdkconst } from '../../../framework/sdkconst';
import type { Answers } from '../../../network/def/answers';
import { FdSystem } from '../../../services/fdroom/FdSystem';
import { currentTable } from '../../model/currentTable';
import { isMagicEmotion, isNormalEmotion } from '../../model/def/CharacterEmotionDef';
import { MahjongDef } from '../../model/def/MahjongDef';
import { PlayPart } from './PlayPart';

const { SIDE_UNKNOW } = MahjongDef.Side;
/** As `to_seat`: the sender himself. */
const TO_HIMSELF = -1;

/** Emotions that players send one another. */
export class Emotes extends PlayPart {
  override addEvent(): void {
    super.addEvent();
    this.listen(convertMsg2ViewMsg('cproto.EmoteAck'), this.onEmote);
  }

  private onEmote({ emote_id, from_seat, to_seat }: Answers['cproto.EmoteAck']): void {
    const table = currentTable();
    if (!table || sdkconst.audioMgr.isDuanyuPause || FdSystem.instance.isFdTable()) return;
    const { widgets } = this.play;
    const [from, to] = [from_seat, to_seat === TO_HIMSELF ? from_seat : to_seat].map(seat => table.getSideBySeat(seat));
    if (from === SIDE_UNKNOW || to === SIDE_UNKNOW) return;
    if (isMagicEmotion(emote_id)) widgets.emotionLayer?.playMagicEmotion(emote_id, from, to, this.placeOf(from), this.placeOf(to));
    else if (isNormalEmotion(emote_id) && from === to) widgets.effectManager?.playEmotionEffectBySide(emote_id, from);
  }

  /** The middle of a seat's avatar, in the space of the emotions. */
  private placeOf(side: number): Vec2 | null {
    const { characterInfo, emotionLayer } = this.play.widgets;
    const node = characterInfo?.characterInfoMap_[side]?.node;
    if (!node || !emotionLayer) return null;
    return emotionLayer.node.convertToNodeSpaceAR((node.findChild('avatar') ?? node).convertToWorldSpaceAR());
  }
}
