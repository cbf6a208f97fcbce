import type { HostEvent, LaunchOptions } from './Host';

type Listener = (options: LaunchOptions) => void;

/** Who listens to the device's events. Listeners may come and go while an event is told. */
export class HostSignals {
  private readonly listeners = new Map<HostEvent, Set<Listener>>();

  on(event: HostEvent, listener: Listener): void {
    const known = this.listeners.get(event);
    if (known) known.add(listener);
    else this.listeners.set(event, new Set([listener]));
  }

  off(event: HostEvent, listener: Listener): void {
    this.listeners.get(event)?.delete(listener);
  }

  emit(event: HostEvent, options: LaunchOptions = { query: {}, scene: 0 }): void {
    for (const listener of [...(this.listeners.get(event) ?? [])]) {
      try {
        listener(options);
      } catch (error) {
        console.error(`A listener of "${event}" failed:`, error);
      }
    }
  }
}
