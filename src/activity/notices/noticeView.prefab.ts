import type { Sprite } from '../../engine';
import { BaseWindow } from '../../framework/ui/BaseView';
import { dim, sheet, sprite, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { column } from '../../framework/ui/widgets/line';
import { scroller } from '../../framework/ui/widgets/list';

export interface NoticeViewOpenData {
  text: string;
  /** Address of a picture. */
  image?: string;
}

const [WIDTH, HEIGHT] = [740, 410];

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [840, 540], title: '公告' }, [
      scroller(
        'scrollView',
        [WIDTH, HEIGHT],
        column('content', { gap: 16 }, [
          sprite('image', { sizeMode: 'custom' }, { size: [WIDTH, 0] }),
          text('text', '', {
            size: [WIDTH, 40],
            anchor: [0.5, 0.5],
            align: 'left',
            wrap: true,
            lineHeight: 40,
            fontSize: fontSize.lead,
            color: palette.ink,
          }),
        ]),
        { y: -36 },
      ),
    ]),
  ]);

/** What the house has to say. */
class NoticeView extends BaseWindow<typeof tree, NoticeViewOpenData> {
  override addEvent(): void {
    super.addEvent();
    this.hear(this.parts.image, 'frame-changed', fitWidth);
  }

  override show({ text, image }: NoticeViewOpenData): void {
    const { text: words, image: picture, scrollView } = this.parts;
    words.string = text;
    words.node.active = !!text;
    picture.node.active = !!image;
    if (image) picture.setRemoteSFAsync(image);
    scrollView.scrollToTop(0);
  }
}

/** The picture is as wide as the text. */
function fitWidth({ node, spriteFrame }: Sprite): void {
  if (spriteFrame) node.setContentSize(WIDTH, (WIDTH * spriteFrame.height) / spriteFrame.width);
}

export default view('noticeView', NoticeView, tree);
