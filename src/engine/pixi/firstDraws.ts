import { frameBudget } from '../core/frameBudget';

/** In a frame of a quick device, at most; a node counts as one. */
const ROOM = 40;
/** In a frame that is full already. */
const LEAST_ROOM = 5;
/** A text has to be painted, and a picture to be brought to the graphics card. */
const TEXT = 4;
const PIXELS = 10_000;

/**
 * How much may still be drawn for the first time in this frame. What goes beyond waits for the next ones, so that a large view appears
 * from back to front within a few frames instead of after a pause. What has been drawn once always shows its changes at once.
 */
class FirstDraws {
  private drawn = 0;

  beginFrame(): void {
    this.drawn = 0;
  }

  /** For a picture that has to be whole at once. */
  allowAll(): void {
    this.drawn = -Infinity;
  }

  get mayGoOn(): boolean {
    return this.drawn < LEAST_ROOM || (this.drawn < ROOM * frameBudget.portion && frameBudget.hasTimeToBuild);
  }

  countNode(): void {
    this.drawn++;
  }

  countText(): void {
    this.drawn += TEXT;
  }

  countPicture(width: number, height: number): void {
    this.drawn += (width * height) / PIXELS;
  }
}

export const firstDraws = new FirstDraws();
