import { EventDispatcher, type EventType } from './EventDispatcher';
import type { Callback } from './Handler';
import type { Known, Listener, PayloadArgs } from './payloads';

/** The event bus of the app: server messages, view events, table events and requests all pass over it. */
export class MsgCenter {
  private readonly dispatcher = new EventDispatcher();

  on<const E extends EventType>(type: E & Known<E>, caller: unknown, method: Listener<E>): void {
    this.dispatcher.on(type, caller, method);
  }

  once<const E extends EventType>(type: E & Known<E>, caller: unknown, method: Listener<E>): void {
    this.dispatcher.once(type, caller, method);
  }

  off(type: EventType, caller: unknown, method: Callback): void {
    this.dispatcher.off(type, caller, method);
  }

  /** Drops every listener of this caller. */
  offAll(caller: unknown): void {
    this.dispatcher.offAllCaller(caller);
  }

  /** A list given as payload reaches the listeners as separate arguments; wrap it in another list to hand it over whole. */
  notify<const E extends EventType>(type: E & Known<E>, ...[payload]: PayloadArgs<E>): boolean {
    return this.dispatcher.event(type, payload);
  }

  pause(type: EventType): void {
    this.dispatcher.pause(type);
  }

  resume(type: EventType): void {
    this.dispatcher.resume(type);
  }
}
