import { Handler, type Callback } from './Handler';

export type EventType = string | number;

interface Hold {
  data: unknown;
  /** whether anything was notified while the type was held */
  isSave: boolean;
}

/** The listeners of one type in registration order; a removed one leaves an empty slot until no dispatch runs over the list. */
interface ListenerList {
  slots: (Handler | null)[];
  dispatches: number;
}

export class EventDispatcher {
  private readonly listeners = new Map<string, ListenerList>();
  private readonly pausDic = new Map<string, Hold>();

  on(type: EventType, caller: unknown, method: Callback, args?: unknown[]): this {
    return this.add(type, caller, method, args, false);
  }

  /** Like `on`, for one dispatch. A lasting registration of the same pair stays. */
  once(type: EventType, caller: unknown, method: Callback, args?: unknown[]): this {
    return this.add(type, caller, method, args, true);
  }

  /** An absent caller matches every caller, an absent method every method. */
  off(type: EventType, caller: unknown, method?: Callback | null, onceOnly = false): this {
    this.remove(String(type), handler => {
      if (onceOnly && !handler.once) return false;
      return (caller == null || handler.caller === caller) && (method == null || handler.method === method);
    });
    return this;
  }

  /** Every listener of a type, or of all types. */
  offAll(type?: EventType): this {
    for (const each of type === undefined ? this.listeners.keys() : [type]) this.off(each, null);
    return this;
  }

  offAllCaller(caller: unknown): this {
    if (caller == null) return this;
    for (const type of this.listeners.keys()) this.remove(type, handler => handler.caller === caller);
    return this;
  }

  hasListener(type: EventType): boolean {
    return this.listeners.get(String(type))?.slots.some(slot => slot !== null) ?? false;
  }

  /** Calls the listeners now. False when there is none or the type is held. */
  event(type: EventType, data?: unknown): boolean {
    const key = String(type);
    if (!this.hasListener(key)) return false;
    const hold = this.pausDic.get(key);
    if (hold) {
      hold.data = data;
      hold.isSave = true;
      return false;
    }
    this.dispatch(key, this.listeners.get(key)!, data);
    return true;
  }

  /** Holds a type: of the notifications that come meanwhile only the latest is kept. */
  pause(type: EventType): void {
    const key = String(type);
    if (this.pausDic.has(key)) console.warn('重复pause type = ' + key);
    else this.pausDic.set(key, { data: undefined, isSave: false });
  }

  resume(type: EventType): void {
    const key = String(type);
    const hold = this.pausDic.get(key);
    if (!hold) {
      console.error('重复resume type = ' + key);
      return;
    }
    this.pausDic.delete(key);
    if (hold.isSave) this.event(key, hold.data);
  }

  private add(type: EventType, caller: unknown, method: Callback, args: unknown[] | undefined, once: boolean): this {
    const key = String(type);
    const isSame = (handler: Handler) => handler.caller === caller && handler.method === method;
    this.remove(key, handler => isSame(handler) && (!once || handler.once));
    let list = this.listeners.get(key);
    if (!list) this.listeners.set(key, (list = { slots: [], dispatches: 0 }));
    list.slots.push(Handler.create(caller, method, args, once));
    return this;
  }

  private dispatch(key: string, list: ListenerList, data: unknown): void {
    const count = list.slots.length;
    list.dispatches++;
    try {
      for (let i = 0; i < count; i++) {
        const handler = list.slots[i];
        if (!handler) continue;
        // a lasting record that is dropped during its call may serve another registration at once
        const { once } = handler;
        if (once) list.slots[i] = null;
        handler.runWith(data, this);
        if (once) handler.recover();
      }
    } finally {
      list.dispatches--;
      this.compact(key, list);
    }
  }

  private remove(key: string, matches: (handler: Handler) => boolean): void {
    const list = this.listeners.get(key);
    if (!list) return;
    list.slots.forEach((handler, i) => {
      if (!handler || !matches(handler)) return;
      list.slots[i] = null;
      handler.recover();
    });
    this.compact(key, list);
  }

  private compact(key: string, list: ListenerList): void {
    if (list.dispatches > 0 || !list.slots.includes(null)) return;
    list.slots = list.slots.filter(slot => slot !== null);
    if (list.slots.length === 0 && this.listeners.get(key) === list) this.listeners.delete(key);
  }
}
