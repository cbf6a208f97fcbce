import { node, tween } from '../../../engine';
import { BaseComponent } from '../../../framework/ui/BaseView';
import { sprite } from '../../../framework/ui/kit';
import { view } from '../../../framework/ui/view';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { FaceMgr } from '../FaceMgr';
import type { ExtraWidget } from '../widgets';

/** How far the cover is pushed up at first: enough to guess the tile. */
const GLIMPSE = { y: 40, angle: -4 };
const AWAY = { y: 150, angle: 12 };

const tree = () => node('peek', {}, [sprite('cover', {}, { active: false })]);

/** The cover of a drawn tile that its owner peeks at: it lies down, is pushed up slowly, and flies off. The own hand says when. */
class Peek extends BaseComponent<typeof tree> implements ExtraWidget {
  override addEvent(): void {
    super.addEvent();
    this.listen(Event.GAME_MIYAN_ACTION, this.uncover);
    this.listen(Event.GAME_MIYAN_ACTION_END, this.reset);
  }

  override reset(): void {
    const { node: cover } = this.parts.cover;
    cover.stopAllActions();
    cover.active = false;
  }

  private uncover({ scale, ...place }: { x: number; y: number; scale: number }): void {
    const { cover } = this.parts;
    const { x, y } = this.node.convertToNodeSpaceAR(place);
    cover.file = FaceMgr.Instance.composeTileFace('bottom_cover_9.png');
    cover.node.stopAllActions();
    Object.assign(cover.node, { active: true, x, y: y + 40, scale, angle: 0, opacity: 255 });
    tween(cover.node)
      .to(0.25, { y }, { easing: 'sineOut' })
      .delay(0.1)
      .to(0.5, { y: y + GLIMPSE.y * scale, angle: GLIMPSE.angle }, { easing: 'sineInOut' })
      .delay(0.1)
      .to(0.3, { y: y + AWAY.y * scale, angle: AWAY.angle, opacity: 0 }, { easing: 'sineIn' })
      .start();
  }
}

export default view('peek', Peek, tree);
