/** Between the field and the keyboard, in points. */
const MARGIN = 12;
/** So long a keyboard may take to go, in ms. */
const LEAVING = 600;

/** Whoever asked for the game's size meanwhile has the old one. */
const tellSize = () => window.dispatchEvent(new Event('resize'));

/** Where a keyboard makes the page smaller, the game keeps its size meanwhile. The page moves up as far as the open field needs it. */
export class KeyboardRoom {
  private pageWidth = 0;
  private leaving: ReturnType<typeof setTimeout> | undefined;
  private readonly style = document.body.style;

  /** A field opens. */
  hold(): void {
    clearTimeout(this.leaving);
    this.pageWidth = window.innerWidth;
    const { clientWidth, clientHeight } = document.body;
    this.keepSize(`${clientWidth}px`, `${clientHeight}px`);
  }

  /** Brings the field into view. */
  reveal(field: Element): void {
    // the phone has been turned, or a window has another size
    if (window.innerWidth !== this.pageWidth && this.style.minHeight) {
      this.keepSize('', '');
      setTimeout(tellSize);
    }
    this.style.marginTop = '';
    // where the game lies on its side, a text begins at the field's lower end
    const { bottom } = field.getBoundingClientRect();
    const { offsetTop, height } = window.visualViewport ?? { offsetTop: 0, height: window.innerHeight };
    this.style.marginTop = `${Math.min(0, offsetTop + height - MARGIN - bottom)}px`;
  }

  /** The field has closed; the keyboard goes after it. */
  release(): void {
    this.leaving = setTimeout(() => {
      this.keepSize('', '');
      this.style.marginTop = '';
      tellSize();
    }, LEAVING);
  }

  private keepSize(minWidth: string, minHeight: string): void {
    Object.assign(this.style, { minWidth, minHeight });
  }
}
