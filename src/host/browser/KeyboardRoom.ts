import type { Rect } from '../Host';

/** Between the field and the keyboard, in points. */
const MARGIN = 12;
/** So long a keyboard may take to go, in ms. */
const LEAVING = 600;

/** Whoever asked for the game's size meanwhile has the old one. */
const tellSize = () => window.dispatchEvent(new Event('resize'));

/** Where a keyboard makes the page smaller, the game keeps its size meanwhile and moves up as far as the open field needs it. */
export class KeyboardRoom {
  private pageWidth = 0;
  private leaving: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly canvas: HTMLCanvasElement) {}

  /** A field opens. */
  hold(): void {
    clearTimeout(this.leaving);
    this.pageWidth = window.innerWidth;
    this.canvas.style.minHeight = `${this.canvas.clientHeight}px`;
  }

  /** Brings a part of the game into view. */
  reveal({ y, height }: Rect): void {
    // the phone has been turned, or a window has another size
    if (window.innerWidth !== this.pageWidth && this.canvas.style.minHeight) {
      this.canvas.style.minHeight = '';
      setTimeout(tellSize);
    }
    const { offsetTop, height: seen } = window.visualViewport ?? { offsetTop: 0, height: window.innerHeight };
    const hidden = y + height + MARGIN - offsetTop - seen;
    this.canvas.style.marginTop = `${-Math.max(0, Math.min(hidden, y))}px`;
  }

  /** The field has closed; the keyboard goes after it. */
  release(): void {
    this.leaving = setTimeout(() => {
      Object.assign(this.canvas.style, { minHeight: '', marginTop: '' });
      tellSize();
    }, LEAVING);
  }
}
