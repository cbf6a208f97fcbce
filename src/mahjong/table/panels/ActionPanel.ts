import { director, Label, type Node, tween } from '../../../engine';
import { sdkconst } from '../../../framework/sdkconst';
import { BaseComponent } from '../../../framework/ui/BaseView';
import { isMeant, screenChanged } from '../../../framework/ui/meant';
import { motion } from '../../../framework/ui/palette';
import { AIDiscardMgr } from '../../model/AIDiscardMgr';
import { currentTable } from '../../model/currentTable';
import { MahjongDef } from '../../model/def/MahjongDef';
import { type ClientRequestPayload, MahjongClientReqDef as Ask, MahjongEventDef } from '../../model/def/MahjongEventDef';
import { KonType } from '../../model/def/TableNumbers';
import { tell } from '../../model/msg/TableMessages';
import type { MahjongData } from '../../model/state/MahjongData';
import type { Meld } from '../../model/tiles/Meld';
import { ownTileRise } from '../hands/MahjongContainer';
import type { ActionPanelWidget } from '../widgets';
import { ActionButton, BUTTON_LOOKS, type ButtonMap, ButtonState } from './actionButtons';
import type { tree } from './actionPanelTree';
import type { MeldSelectOption } from './MeldSelectView';

const { Action } = MahjongDef;
const { STATE_BTN_VISIBLE, STATE_BTN_EFFECTS } = ButtonState;
const { BTN_CHI, BTN_PENG, BTN_GANG, BTN_HU, BTN_TING, BTN_PASS, BTN_CANCEL, BTN_DISCARD, BTN_CHITING, BTN_PENGTING } = ActionButton;

const GAP = 14;
/** Room for the buttons right of the own river, on a screen of the design's width. */
const ROOM = 368;
const LARGEST = Math.max(...BUTTON_LOOKS.map(({ size }) => size));
/** How much higher the largest button stands for own tiles that reach one unit higher. */
const RISE = 0.7;

/** Buttons in the order in which offers are looked at, with the permission that each needs. */
const OFFERS: readonly [button: number, action: number][] = [
  [BTN_CHITING, Action.ACTION_TYPE_CHITING],
  [BTN_PENGTING, Action.ACTION_TYPE_PENGTING],
  [BTN_CHI, Action.ACTION_TYPE_CHI],
  [BTN_PENG, Action.ACTION_TYPE_PENG],
  [BTN_GANG, Action.ACTION_TYPE_GANG],
  [BTN_HU, Action.ACTION_TYPE_WIN],
  [BTN_TING, Action.ACTION_TYPE_CALL],
];

const ask = (request: ClientRequestPayload): void => tell(MahjongEventDef.MJE_CLIENT_REQUEST_ACTION, request);

/** Shows what the server offers the player, and asks for what he taps. */
export class ActionPanel extends BaseComponent<typeof tree> implements ActionPanelWidget {
  /** The button map last given to `setButtons`. */
  stateBtns_: ButtonMap = {};
  /** The choice among several melds is open. */
  bMeldSelectStage_ = false;
  private readonly buttons = new Map<number, Node>();
  private onActionButtonClickedListener_: ((button: number) => void) | null = null;
  private isCallChosen = false;

  override onLoad(): void {
    for (const { id } of BUTTON_LOOKS) this.buttons.set(id, this.parts.btns.getChildByName(`${id}`)!);
    this.parts.meldSelectView.onChoose = (view, meld) => this.onMeldItemClickListener(view, meld);
  }

  override addEvent(): void {
    super.addEvent();
    for (const [id, node] of this.buttons) this.tap(node, () => this.press(id));
  }

  setOnActionButtonClickedListener(listener: (button: number) => void): void {
    this.onActionButtonClickedListener_ = listener;
  }

  // --- what shows

  /** The buttons of what the server asks. */
  showCurServerActionButton(): void {
    const table = currentTable();
    if (!table || table.isResultStage()) return this.resetPanel();
    const best = this.recommended(table);
    const map: Record<number, number> = {};
    for (const [button, action] of OFFERS) {
      if (!table.hasActionPermission(action) || !this.isOffered(table, button)) continue;
      map[button] = button === best ? STATE_BTN_EFFECTS : STATE_BTN_VISIBLE;
    }
    if (table.isShowPassButton()) map[BTN_PASS] = STATE_BTN_VISIBLE;
    this.setButtons(map);
    this.showActionTiles(table);
    this.showWorth(table);
    const runs = table.getSelfChiMelds();
    if (map[BTN_CHI] && runs.length > 1 && !OFFERS.some(([button]) => button !== BTN_CHI && map[button])) this.chooseAmong(runs);
    tell(MahjongEventDef.CLAEN_PLAYERCARD_NOTIFY);
  }

  setButtons(map: ButtonMap): void {
    this.closeMeldChoice();
    const isNew = BUTTON_LOOKS.some(({ id }) => map[id]) && BUTTON_LOOKS.some(({ id }) => !map[id] !== !this.stateBtns_[id]);
    this.stateBtns_ = map;
    if (isNew) sdkconst.uiManager.taps.offer.renew();
    this.relayoutButtons();
  }

  /** For a player who looks through the discards that leave him ready. */
  showDiscardOrCancel(mayCancel: boolean): void {
    const discard = { [BTN_DISCARD]: STATE_BTN_VISIBLE };
    this.setButtons(mayCancel ? { ...discard, [BTN_CANCEL]: STATE_BTN_VISIBLE } : discard);
  }

  /** Nothing is offered any more. */
  resetPanel(): void {
    this.setButtons({});
    this.parts.tips.node.active = false;
  }

  override reset(): void {
    this.resetPanel();
  }

  /** Buttons stand in a row that ends at the panel's right edge, all smaller where there are many. */
  relayoutButtons(): void {
    const shown = BUTTON_LOOKS.filter(({ id }) => this.stateBtns_[id]);
    const width = shown.reduce((sum, { size }) => sum + size + GAP, -GAP);
    const { view } = director;
    const scale = Math.min(1, (ROOM + (view.safeArea().width - view.designWidth) / 2) / width);
    const rise = RISE * ownTileRise();
    let x = -width * scale;
    for (const { id, size } of BUTTON_LOOKS) {
      const node = this.buttons.get(id)!;
      const state = this.stateBtns_[id] ?? 0;
      if (state) {
        // smaller ones are clear of lifted tiles sooner, and would cover the right player's river
        node.setPosition(x + (size * scale) / 2, Math.max(0, rise - (LARGEST - size * scale) / 2));
        x += (size + GAP) * scale;
      }
      this.showButton(node, state, scale);
    }
  }

  private showButton(node: Node, state: number, scale: number): void {
    const isNew = state !== 0 && !node.active;
    node.active = state !== 0;
    const effect = node.getChildByName('effect')!;
    const glows = state === STATE_BTN_EFFECTS;
    if (effect.active !== glows) {
      effect.stopAllActions();
      effect.active = glows;
      effect.opacity = 255;
      if (glows) tween(effect).to(0.6, { opacity: 90 }).to(0.6, { opacity: 255 }).repeatForever().start();
    }
    if (!isNew) return void (node.scale = scale);
    node.stopAllActions();
    node.scale = scale * 0.6;
    tween(node).to(motion.normal, { scale }, { easing: 'backOut' }).start();
  }

  /** Which offer glows. A game with better advice has its own. */
  protected recommended(table: MahjongData): number {
    return table.hasActionPermission(Action.ACTION_TYPE_WIN) ? BTN_HU : -1;
  }

  private isOffered(table: MahjongData, button: number): boolean {
    if (button === BTN_GANG) return table.getSelfGangMelds().length > 0;
    if (button === BTN_CHITING) return table.getSelfChiTingMelds().length > 0;
    if (button === BTN_TING) return !(table.hasActionPermission(Action.ACTION_TYPE_WIN) && table.hasWinNoShowTing());
    return true;
  }

  /** Lights the own tiles that the only meld on offer would take. A triplet and a kong of the same tile are one, as large as the kong. */
  protected showActionTiles(table: MahjongData): void {
    const melds = [...table.getSelfChiMelds(), ...table.getSelfPengMelds(), ...table.getSelfGangMelds()];
    const isAlike = melds.every(meld => meld.getTiles().every(tile => tile.isSameID(melds[0].getSpecialTileId())));
    const only = melds.length === 1 || isAlike ? melds.at(-1) : undefined;
    if (!only) return;
    const ids = only.getTiles().map(({ id }) => id);
    const isClaim = !table.hasActionPermission(Action.ACTION_TYPE_DISCARD);
    const claimed = isClaim ? ids.indexOf(table.getCurDiscardTileId() ?? -1) : -1;
    const own = only.getMeldType() === KonType.BU ? ids.slice(0, 1) : ids.filter((_, i) => i !== claimed);
    tell(MahjongEventDef.GAME_DEAL_MELD_OPERATION, { tiles: own });
  }

  /** What the win on offer is worth. */
  private showWorth(table: MahjongData): void {
    // the server knows how the hand would be won; what the hand waits for doesn't tell
    const sent = table.getHuTimes();
    const multiple = sent > 0 ? sent : table.getHuTypeInfo().huFan;
    const cap = table.getMaxFan();
    if (multiple > 0) this.setHuTip(cap > 0 && multiple >= cap ? '封顶' : `${multiple}倍`);
    else this.setHuTip(null);
  }

  /** What stands above the win button; nothing hides it. */
  private setHuTip(text: string | null): void {
    const tip = this.buttons.get(BTN_HU)!.getChildByName('img_hu_tip')!;
    tip.active = text !== null;
    if (text !== null) tip.getChildByName('label_tip')!.getComponent(Label)!.string = text;
  }

  /** A short word of advice above the buttons; nothing hides it. */
  protected setTip(text: string | null): void {
    this.parts.tips.node.active = text !== null;
    this.parts.lb_tips.string = text ?? '';
  }

  // --- what is tapped

  private press(id: number): void {
    if (!this.stateBtns_[id] && !(this.bMeldSelectStage_ && id === BTN_CANCEL)) return;
    if (!isMeant()) return;
    this.showTaken(id);
    this.clickBtn(id);
    this.onActionButtonClickedListener_?.(id);
  }

  /** The tapped button swells and fades, so that the tap is seen before the server has answered. */
  private showTaken(id: number): void {
    const { taken } = this.parts;
    const { x, y, scale } = this.buttons.get(id)!;
    taken.file = BUTTON_LOOKS.find(look => look.id === id)!.picture;
    taken.node.stopAllActions();
    Object.assign(taken.node, { x, y, scale, opacity: 255, active: true });
    const hide = () => void (taken.node.active = false);
    tween(taken.node)
      .to(motion.slow, { scale: scale * 1.35, opacity: 0 }, { easing: 'sineOut' })
      .call(hide)
      .start();
  }

  clickBtn(id: number): void {
    const table = currentTable();
    if (!table) return;
    switch (id) {
      case BTN_HU:
        return ask({ requestId: Ask.MJE_REQ_HU });
      case BTN_PASS:
        AIDiscardMgr.Instance.stopAutoDiscard();
        return this.pass(table);
      case BTN_PENG:
        table.clearSelfMelds();
        return ask({ requestId: Ask.MJE_REQ_PENG, tileId: table.getCurDiscardTileId() });
      case BTN_GANG:
        AIDiscardMgr.Instance.stopAutoDiscard();
        return this.chooseMeld(table.getSelfGangMelds());
      case BTN_CHI:
      case BTN_CHITING:
        this.isCallChosen = id === BTN_CHITING;
        return this.chooseMeld(this.isCallChosen ? table.getSelfChiTingMelds() : table.getSelfChiMelds());
      case BTN_PENGTING:
        return ask({ requestId: Ask.MJE_REQ_PENGTNG });
      case BTN_TING:
        return ask({ requestId: Ask.MJE_REQ_CHECK_TING, isTing: true });
      case BTN_DISCARD:
        return tell(MahjongEventDef.GAME_REQUEST_DISCARD, undefined);
      case BTN_CANCEL:
        if (this.bMeldSelectStage_) this.recoverPreviousBtns();
        else ask({ requestId: Ask.MJE_REQ_CANCEL });
    }
  }

  protected pass(_table: MahjongData): void {
    ask({ requestId: Ask.MJE_REQ_PASS_ACTION });
  }

  /** The only meld is taken at once. */
  private chooseMeld(melds: readonly Meld[]): void {
    if (melds.length === 1) this.claim(melds[0]);
    else if (melds.length > 1) this.showMeldSelectView(melds);
  }

  /** Nothing but a run is on offer: he is asked at once which one, or to pass. */
  private chooseAmong(runs: readonly Meld[]): void {
    this.isCallChosen = false;
    this.showMeldSelectView(runs, BTN_PASS);
    tell(MahjongEventDef.GAME_DEAL_MELD_OPERATION, undefined);
  }

  /** Beside the melds stands the button that leads away from them. */
  showMeldSelectView(melds: readonly Meld[], away: number = BTN_CANCEL): void {
    this.bMeldSelectStage_ = true;
    screenChanged();
    for (const node of this.buttons.values()) node.active = false;
    const button = this.buttons.get(away)!;
    const { size } = BUTTON_LOOKS.find(({ id }) => id === away)!;
    button.setPosition(-size / 2, 0);
    this.showButton(button, STATE_BTN_VISIBLE, 1);
    this.parts.meldSelectView.show(melds, -size - GAP, meld => this.noteOf(meld));
    this.setTip(null);
  }

  /** How many tiles the hand could then wait for, where the meld declares it ready. */
  private noteOf(meld: Meld): string | undefined {
    const table = currentTable();
    const tings = this.isCallChosen && !meld.isGang() ? table?.getTingsOfRun(meld.getSpecialTileId()) : undefined;
    if (!tings) return undefined;
    const left = [...tings.values()].map(wins => wins.reduce((sum, { huId }) => sum + table!.getRemainTileNum(huId), 0));
    return `听${Math.max(...left)}张`;
  }

  /** Back from the choice among melds. */
  recoverPreviousBtns(): void {
    this.closeMeldChoice();
    screenChanged();
    this.relayoutButtons();
  }

  onMeldItemClickListener(_option: MeldSelectOption, meld: Meld): void {
    if (!isMeant()) return;
    this.closeMeldChoice();
    this.claim(meld);
  }

  private claim(meld: Meld): void {
    const id = meld.getSpecialTileId();
    currentTable()?.clearSelfMelds();
    if (meld.isGang()) ask({ requestId: Ask.MJE_REQ_GANG, gangId: id, gangtype: meld.getMeldType() });
    else ask({ requestId: this.isCallChosen ? Ask.MJE_REQ_CHITING : Ask.MJE_REQ_CHI, chiId: id });
  }

  private closeMeldChoice(): void {
    if (!this.bMeldSelectStage_) return;
    this.bMeldSelectStage_ = false;
    this.parts.meldSelectView.hide();
  }
}
