import { comp, node, part, ScrollView } from '../../engine';
import { resolveAvatarFrameDecoId } from '../../framework/components/AvatarFrameCpnt';
import { sdkconst } from '../../framework/sdkconst';
import { BaseView } from '../../framework/ui/BaseView';
import { panel, progress, stretch, text } from '../../framework/ui/kit';
import { palette } from '../../framework/ui/palette';
import { alive } from '../../framework/ui/view';
import { avatar } from '../../framework/ui/widgets/avatar';

/* What the pages of the honour and VIP levels share: a road of levels that scrolls sideways, and where the player stands. */

/** What the player has, and the way to the next level. */
export interface Standing {
  own: string;
  points: number;
  /** Points of the next level; none at the top. */
  goal?: number;
  next: string;
}

const HEIGHT = 104;
const standingTree = (width = 780) =>
  panel('standing', { size: [width, HEIGHT] }, [
    avatar('head', { x: 62 - width / 2, scale: 0.8 }),
    text('own', '', { align: 'left', x: 124 - width / 2, y: 20, bold: true, fontSize: 24, color: palette.gold }),
    text('next', '', { align: 'right', x: width / 2 - 24, y: 20 }),
    progress('way', { x: 50, y: -20, size: [width - 148, 24] }),
  ]);

class StandingPanel extends BaseView<typeof standingTree, Standing | undefined> {
  override show(standing: Standing | undefined): void {
    if (!standing) return;
    const { head, own, next, way } = this.parts;
    head.updateUI(sdkconst.userinfo.userId);
    head.setFrameDecoId(resolveAvatarFrameDecoId(sdkconst.userinfo.equipped));
    own.string = standing.own;
    next.string = standing.next;
    way.progress = standing.goal ? standing.points / standing.goal : 1;
  }
}

export const standingPanel = (width: number) => alive(StandingPanel, standingTree(width));

/** Fills the screen and scrolls sideways. What stands on its part "levels" is placed from the left edge and the middle. */
export const road = () => {
  const levels = node('levels', { size: [1280, 720], anchor: [0, 0.5] });
  const scroll = comp(ScrollView, { content: levels, horizontal: true, vertical: false });
  return part(ScrollView, node('road', { size: [1280, 720], comps: [scroll, stretch()] }, [levels]));
};
