import { director } from '../../../engine';
import { BaseComponent } from '../../../framework/ui/BaseView';
import { currentTable } from '../../model/currentTable';
import { MahjongEventDef } from '../../model/def/MahjongEventDef';
import { tell } from '../../model/msg/TableMessages';
import type { CharacterManagerWidget } from '../widgets';
import { CharacterInfo } from './CharacterInfo';
import { playerCard, type tree } from './characterTree';
import { PlayerCard } from './PlayerCard';
import { cardPlace, seatPlace, SIDES } from './seatPlaces';
import { sdkconst } from '../../../framework/sdkconst';

/** The players around the table. */
export class CharacterManager extends BaseComponent<typeof tree> implements CharacterManagerWidget {
  /** By side. */
  readonly characterInfoMap_: Record<number, CharacterInfo> = {};
  /** Built when their seat is touched first: four of them are a third of a table's nodes. */
  private readonly cards: Record<number, PlayerCard | undefined> = {};

  override onLoad(): void {
    const { seats } = this.parts;
    for (const side of SIDES) this.characterInfoMap_[side] = seats.children[side].getComponent(CharacterInfo)!;
    this.setCharacterIsVisible(false);
  }

  override addEvent(): void {
    super.addEvent();
    director.view.onResize(this.place, this);
    this.place();
    for (const side of SIDES) {
      const { node } = this.characterInfoMap_[side];
      this.onPart(node, 'touch-start', () => this.clean(this.cards[side]));
      this.spend(node, () => this.onSeatTapped(side));
    }
  }

  override removeEvent(): void {
    super.removeEvent();
    director.view.offResize(this.place, this);
  }

  private place(): void {
    const { seats, cards, layermissing } = this.parts;
    for (const side of SIDES) {
      seats.children[side].setPosition(seatPlace(side));
      cards.children[side].setPosition(cardPlace(side));
    }
    layermissing.place();
  }

  /** Everybody as the table's state has him. */
  initData(): void {
    const table = currentTable();
    if (!table) return;
    for (const side of SIDES) {
      const player = table.getPlayerInfoBySide(side);
      const seat = this.characterInfoMap_[side];
      seat.node.active = player !== undefined;
      if (!player) continue;
      seat.setPlayInfo(player);
      seat.setScore(player.getScore());
    }
    this.setMissingIcon();
    this.parts.layermissing.initData(table.hasFixedMissing());
  }

  override reset(): void {
    for (const side of SIDES) this.characterInfoMap_[side].reset();
    // whoever sits here next isn't known yet
    this.setCharacterIsVisible(false);
    this.clean();
    this.parts.layermissing.reset();
  }

  refreshDealer(): void {
    const dealer = currentTable()?.getDealerSide();
    for (const side of SIDES) this.characterInfoMap_[side].setDealer(side === dealer);
  }

  /** Seats without a player stay empty. */
  setCharacterIsVisible(isVisible: boolean): void {
    const table = currentTable();
    for (const side of SIDES) this.characterInfoMap_[side].node.active = isVisible && table?.getPlayerInfoBySide(side) !== undefined;
  }

  refresDiscardSide(side: number): void {
    for (const own of SIDES) {
      if (own === side) this.characterInfoMap_[own].showDiscardEffect();
      else this.characterInfoMap_[own].hideDiscardEffect();
    }
  }

  setScoreBySide(side: number, score: number): void {
    this.characterInfoMap_[side]?.setScore(score);
  }

  // --- missing suits

  setMissingIcon(): void {
    const table = currentTable();
    for (const side of SIDES) {
      const player = table?.getPlayerInfoBySide(side);
      if (player) this.parts.layermissing.setMissingIcon(side, player.getFixMissingColor());
    }
  }

  playMissingIconAnimation(): void {
    for (const side of SIDES) this.parts.layermissing.playMissingAnimation(side, own => this.onMissingIconAnimationEnd(own));
  }

  protected onMissingIconAnimationEnd(side: number): void {
    if (!this.characterInfoMap_[side].node.active) this.parts.layermissing.setIconVisibleBySide(side, false);
  }

  // --- player cards

  /** Closes the player cards, but not the one that is named. */
  clean(except?: PlayerCard): void {
    for (const card of Object.values(this.cards)) if (card && card !== except) card.node.active = false;
  }

  private cardOf(side: number): PlayerCard {
    const card = this.cards[side] ?? playerCard().getComponent(PlayerCard)!;
    if (!this.cards[side]) this.parts.cards.children[side].addChild(card.node);
    return (this.cards[side] = card);
  }

  private onSeatTapped(side: number): void {
    const table = currentTable();
    const player = this.characterInfoMap_[side].playInfo_;
    if (!table || !player || table.isResultStage() || !sdkconst.userMatch.startMatchinfo?.isPlaying) return;
    if (!table.emotionCostInfo.enabled) return;
    const card = this.cardOf(side);
    if (card.node.active) return void (card.node.active = false);
    if (player.seat === table.selfSeat) tell(MahjongEventDef.HIDE_EMOTIONSEND);
    card.playInfo = player;
    card.node.active = true;
  }
}
