import { comp, node, SafeArea, Widget } from '../../../engine';
import { showToast } from '../../../framework/helpers/toast';
import { BaseComponent } from '../../../framework/ui/BaseView';
import { picture, pictureButton, sprite, text } from '../../../framework/ui/kit';
import { palette } from '../../../framework/ui/palette';
import { currentTable } from '../../model/currentTable';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import type { ExtraWidget } from '../../table/widgets';
import type { HarbinData, TingConditions } from './HarbinData';

/** Between the own coins and the own hand, left of the own discards; the shorter one leaves room for the button that shows the waits. */
const strip = (width: number) => ({ y: -174, size: [width, 40] as [number, number], active: false, comps: [comp(Widget, { left: 10 })] });
const STEP = 76;
const FONT = 20;

/** Each with what a player has to do for it. */
const CONDITIONS: readonly (readonly [condition: keyof TingConditions, name: string, how: string])[] = [
  ['door', '开门', '吃、碰或杠一次'],
  ['suits', '三色', '凑齐万、条、筒'],
  ['edge', '幺九', '留一张一或九'],
  ['triplet', '刻子', '凑三张一样的牌'],
];

const tick = ([condition]: (typeof CONDITIONS)[number], i: number) => sprite(condition, {}, { x: STEP * i - 108, scale: 0.46 });
const name = ([, label]: (typeof CONDITIONS)[number], i: number) =>
  text(`name${i}`, label, { fontSize: FONT, x: STEP * i - 74, size: [42, 28] });

export const stripTree = () =>
  node('tingConditions', { size: [1280, 720], comps: [comp(SafeArea, { sidesOnly: true })] }, [
    // a thumb close below it is meant for a lifted tile
    pictureButton('conditions', 'table_panel.png', { ...strip(380), leastTouch: 0 }, [
      text('title', '报听', { fontSize: FONT, bold: true, x: -154, size: [44, 28], color: palette.gold }),
      ...CONDITIONS.map(tick),
      ...CONDITIONS.map(name),
    ]),
    picture('undeclared', 'table_panel.png', strip(198), [
      text('hint', '还没报听，不能胡牌', { fontSize: FONT, size: [186, 28], color: palette.gold }),
    ]),
  ]);

/** Tells the user what his hand still lacks before he may declare it ready, and that it can't win until he does. */
export class TingConditionStrip extends BaseComponent<typeof stripTree> implements ExtraWidget {
  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.conditions, this.explain);
    const changes = [
      Event.MJE_SERVER_REQUEST_ACTION,
      Event.MJE_ACTION_DRAWING,
      Event.MJE_ACTION_DISCARD,
      Event.MJE_ACTION_TING,
      Event.MJE_ACTION_CHI,
      Event.MJE_ACTION_PENG,
      Event.MJE_ACTION_GANG,
      Event.MJE_ACTION_WIN,
      Event.MJE_RESULT,
    ] as const;
    this.listen(changes, () => this.refresh());
  }

  override reset(): void {
    this.parts.conditions.node.active = false;
    this.parts.undeclared.node.active = false;
  }

  refresh(): void {
    const table = currentTable<HarbinData>();
    const { conditions, undeclared } = this.parts;
    const isOpen = table !== null && table.hasOpenDoor() && !table.isSelfCalled() && !table.isResultStage();
    const isReady = isOpen && table.isSelfTing();
    undeclared.node.active = isReady;
    conditions.node.active = isOpen && !isReady && !table.checkShowTing();
    if (!conditions.node.active) return;
    const met = table!.getTingConditions();
    for (const [condition] of CONDITIONS) this.parts[condition].file = met[condition] ? 'check_on.png' : 'check_off.png';
  }

  private explain(): void {
    const met = currentTable<HarbinData>()!.getTingConditions();
    const missing = CONDITIONS.filter(([condition]) => !met[condition]).map(([, , how]) => how);
    showToast(missing.length > 0 ? `报听后才能胡牌，还要${missing.join('，')}` : '条件齐了，只差一张牌时可以报听');
  }
}
