import { director } from '../core/director';
import { fontVersion } from '../text/fonts';
import type { TextPicture } from '../text/TextPicture';
import { RenderComponent } from './RenderComponent';

/** Shared by what shows text: the layout is worked out once, when somebody asks for the size or the picture. */
export abstract class TextComponent extends RenderComponent {
  private picture: TextPicture | null = null;
  private laidOutWith = 0;
  private fitting = false;

  get draws(): string {
    return 'text';
  }

  getPicture(): TextPicture {
    if (this.laidOutWith !== fontVersion.current) this.relayout();
    this.settle();
    this.picture ??= this.layout();
    return this.picture;
  }

  /** Works the node's size out now; reading it does so too. */
  updateLayout(): void {
    this.settle();
  }

  override dispose(): void {
    super.dispose();
    this.node.off('size-changed', this.onSizeChanged, this);
  }

  /** What decides the looks has changed. */
  relayout(): void {
    this.picture = null;
    this.laidOutWith = fontVersion.current;
    if (!this.node || !this.isValid) return;
    this.node.on('size-changed', this.onSizeChanged, this);
    this.sizeLater();
    this.redraw();
  }

  protected abstract layout(): TextPicture;
  /** Which sides of the node take their size from the text. */
  protected abstract get sizesNode(): { width: boolean; height: boolean };

  private onSizeChanged(): void {
    if (this.fitting) return;
    this.picture = null;
    // A height that follows the text follows the new width too.
    if (this.sizesNode.height && !this.sizesNode.width) this.relayout();
  }

  protected override sizeNode(): void {
    const { node } = this;
    const { width, height } = this.sizesNode;
    if (!width && !height) return;
    this.picture = this.layout();
    this.fitting = true;
    node.setContentSize(width ? this.picture.width : node.width, height ? this.picture.height : node.height);
    this.fitting = false;
  }
}

fontVersion.onChange = () => {
  for (const text of director.root.getComponentsInChildren(TextComponent)) text.relayout();
};
