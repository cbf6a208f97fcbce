import type { Answers } from '../../network/def/answers';
import { type DecoCategory, DecoState, DEFAULT_DECO, getAllDecoIds } from '../../services/def/DecoDef';

export type DecoItemEntry = Answers['cproto.DecoInfoAck']['items'][number];

const inOrder = (a: DecoItemEntry, b: DecoItemEntry) => a.sort - b.sort || a.id - b.id;

/** The decorations that the player holds, and the one he wears of each category. */
export class DecoMgr {
  static readonly Instance = new DecoMgr();

  private held: DecoItemEntry[] = [];
  private worn: Record<string, number> = {};
  /** Categories that were asked for, the oldest first: an empty answer doesn't say which it is about. */
  private requested: number[] = [];

  get items(): readonly DecoItemEntry[] {
    return this.held;
  }

  get equipped(): Readonly<Record<string, number>> {
    return this.worn;
  }

  markRequestCategory(category: number): void {
    if (category > 0) this.requested.push(category);
  }

  /** Answers to what was asked before won't come any more. */
  forgetRequests(): void {
    this.requested = [];
  }

  updateItems(items: readonly DecoItemEntry[] = []): void {
    const category = this.answeredCategory(items);
    if (category) this.held = [...this.held.filter(item => item.category !== category), ...items.map(item => ({ ...item }))];
    else if (items.length > 0) this.held = items.map(item => ({ ...item }));
    this.updateStates();
  }

  updateEquipped(equipped: Record<string, number> = {}): void {
    this.worn = { ...equipped };
    this.updateStates();
  }

  /** 0 when the player wears none. */
  getEquippedDecoId(category: DecoCategory): number {
    return this.worn[category] ?? 0;
  }

  getItemsByCategory(category: DecoCategory): DecoItemEntry[] {
    return this.held.filter(item => item.category === category).sort(inOrder);
  }

  /** All decorations of a category, also those that the player doesn't hold. */
  buildMergedItems(category: DecoCategory): DecoItemEntry[] {
    const held = new Map(this.getItemsByCategory(category).map(item => [item.id, item]));
    return getAllDecoIds(category)
      .map((id, place) => {
        const missing = { id, category, state: DecoState.LOCKED, expire_at: 0, is_default: id === DEFAULT_DECO, sort: place + 1 };
        return { ...missing, ...held.get(id) };
      })
      .sort(inOrder);
  }

  isEquipped(category: DecoCategory, id: number): boolean {
    return this.getEquippedDecoId(category) === id;
  }

  canEquip({ state }: DecoItemEntry): boolean {
    return state === DecoState.UNLOCKED;
  }

  isLocked({ state }: DecoItemEntry): boolean {
    return state === DecoState.LOCKED;
  }

  /** 0 when the answer is about several, or nobody asked for it. */
  private answeredCategory(items: readonly DecoItemEntry[]): number {
    if (items.length === 0) return this.requested.shift() ?? 0;
    const { category } = items[0]!;
    if (!(category > 0) || items.some(item => item.category !== category)) {
      this.forgetRequests();
      return 0;
    }
    const at = this.requested.indexOf(category);
    if (at >= 0) this.requested.splice(at, 1);
    return category;
  }

  private updateStates(): void {
    for (const item of this.held) {
      if (item.state !== DecoState.LOCKED) item.state = this.isEquipped(item.category, item.id) ? DecoState.EQUIPPED : DecoState.UNLOCKED;
    }
  }
}
