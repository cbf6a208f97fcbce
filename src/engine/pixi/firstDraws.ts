/** In a frame; a node counts as one. */
const ROOM = 120;
/** A text has to be painted, and a picture to be brought to the graphics card. */
const TEXT = 4;
const PIXELS = 20_000;

/**
 * How much may still be drawn for the first time in this frame. What goes beyond waits for the next ones, so that a large view appears
 * from back to front within a few frames instead of after a pause. What has been drawn once always shows its changes at once.
 */
class FirstDraws {
  private room = 0;

  begin(room = ROOM): void {
    this.room = room;
  }

  get mayGoOn(): boolean {
    return this.room > 0;
  }

  countNode(): void {
    this.room--;
  }

  countText(): void {
    this.room -= TEXT;
  }

  countPicture(width: number, height: number): void {
    this.room -= (width * height) / PIXELS;
  }
}

export const firstDraws = new FirstDraws();
