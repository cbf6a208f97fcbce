import type { Sprite } from '../../engine';
import { sprite } from '../../framework/ui/kit';
import { view } from '../../framework/ui/view';
import { paragraph, READING_WIDTH, readingSheet, ReadingWindow } from '../../framework/ui/widgets/readingSheet';

export interface NoticeViewOpenData {
  text: string;
  /** Address of a picture. */
  image?: string;
}

const tree = () => readingSheet('公告', [sprite('image', { sizeMode: 'custom' }, { size: [READING_WIDTH, 0] }), paragraph('text', '')]);

/** What the house has to say. */
class NoticeView extends ReadingWindow<typeof tree, NoticeViewOpenData> {
  override addEvent(): void {
    super.addEvent();
    this.onPart(this.parts.image, 'frame-changed', this.fitPicture);
  }

  override show(data: NoticeViewOpenData): void {
    const { text: words, image: picture } = this.parts;
    words.string = data.text;
    words.node.active = !!data.text;
    picture.node.active = !!data.image;
    if (data.image) picture.setRemoteSFAsync(data.image);
    super.show(data);
  }

  /** The picture is as wide as the text. */
  private fitPicture({ node, spriteFrame }: Sprite): void {
    if (!spriteFrame) return;
    node.setContentSize(READING_WIDTH, (READING_WIDTH * spriteFrame.height) / spriteFrame.width);
    this.fit();
  }
}

export default view('noticeView', NoticeView, tree);
