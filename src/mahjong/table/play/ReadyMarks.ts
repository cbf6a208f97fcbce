import { node } from '../../../engine';
import { picture } from '../../../framework/ui/kit';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { PlayPart } from './PlayPart';

const MARK = 'ready';
/** Other badges count what makes a win dearer. */
const BELOW_COUNTS = -32;

/** Marks the seats that have declared their hands ready. */
export class ReadyMarks extends PlayPart {
  override addEvent(): void {
    super.addEvent();
    this.listen(Event.MJE_GAME_BEGIN, this.refresh);
    this.listen(Event.MJE_ACTION_TING, this.refresh);
  }

  override refresh(): void {
    const seats = this.play.widgets.characterInfo?.characterInfoMap_ ?? {};
    for (const player of this.table?.playerInfoMap ?? []) {
      const badges = seats[player.getSide()]?.badges;
      if (!badges) continue;
      const mark = badges.getChildByName(MARK);
      if (mark) mark.active = player.isCalled();
      else if (player.isCalled()) badges.addChild(node(MARK, { y: BELOW_COUNTS }, [picture('sign', 'ready_mark.png', { scale: 0.8 })]));
    }
  }
}
