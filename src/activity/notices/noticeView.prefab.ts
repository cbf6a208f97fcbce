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
    // until it comes, and where it never does, that of the notice before would stand there
    picture.setRemoteSFAsync('');
    if (data.image) picture.setRemoteSFAsync(data.image);
    super.show(data);
  }

  /** The picture is as wide as the text. */
  private fitPicture({ node, spriteFrame }: Sprite): void {
    node.setContentSize(READING_WIDTH, spriteFrame ? (READING_WIDTH * spriteFrame.height) / spriteFrame.width : 0);
    this.fit();
  }
}

export default view('noticeView', NoticeView, tree);
