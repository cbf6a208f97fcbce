import { comp, type Node, node } from '../../../engine';
import { Spine } from '../../../framework/spine/Spine';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { PlayPart } from '../../table/play/PlayPart';
import { HarbinEvent } from './events';
import type { HarbinData } from './HarbinData';

const LOCK = 'lockSpine';
const FILE = 'haeb_lock.json';

/** Marks the bao in the user's hand. A lock hangs at every seat until its first meld opens the door: without that nobody may declare. */
export class HarbinMarks extends PlayPart {
  /** Seats whose lock is closed. */
  private readonly closed = new Set<number>();

  override addEvent(): void {
    super.addEvent();
    this.listen(Event.MJE_GAME_BEGIN, this.refresh);
    this.listen(Event.MJE_RESULT, () => this.refresh());
    this.listen(HarbinEvent.BAO_SEEN, () => this.play.mahjongBoard_.own.refreshMarks());
    this.listen(Event.MJE_ACTION_CHI, ({ seat }) => this.open(seat));
    this.listen(Event.MJE_ACTION_PENG, ({ seat }) => this.open(seat));
    this.listen(Event.MJE_ACTION_GANG, ({ seat }) => this.open(seat));
  }

  override refresh(): void {
    const table = this.table as HarbinData | null;
    this.closed.clear();
    for (const { seat } of table?.playerInfoMap ?? []) {
      const lock = this.lockOf(seat);
      if (!lock) continue;
      lock.active = !table!.isSeatOpenDoor(seat) && !table!.isResultStage();
      if (!lock.active) continue;
      this.closed.add(seat);
      lock.getComponent(Spine)!.playAnimation(FILE, 'loop', true);
    }
  }

  private open(seat: number): void {
    if (this.closed.delete(seat)) this.lockOf(seat)?.getComponent(Spine)!.playAnimation(FILE, 'end');
  }

  private lockOf(seat: number): Node | undefined {
    const side = this.table!.getSideBySeat(seat);
    const badges = this.play.widgets.characterInfo?.characterInfoMap_[side]?.badges;
    if (badges && !badges.getChildByName(LOCK)) badges.addChild(node(LOCK, { y: -6, scale: 0.56, comps: [comp(Spine)] }));
    return badges?.getChildByName(LOCK) ?? undefined;
  }
}
