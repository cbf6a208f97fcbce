import { comp, node, SafeArea, Skeleton, Widget } from '../engine';
import { AdaptBgComp } from '../framework/components/AdaptBgComp';
import { picture, stretch, text } from '../framework/ui/kit';
import { fontSize, palette } from '../framework/ui/palette';
import { screen, view } from '../framework/ui/view';
import { quickPlay } from './FastPlayBtn';
import { games } from './GameNode';
import { HallArrangement } from './HallArrangement';
import { COLUMN, entry } from './hallKit';
import { HallScene } from './HallScene';
import { Drift, Sway } from './motion';
import { playerBar } from './TopLeft';
import { activityBar } from './TopRight';

const lantern = (edges: Partial<Widget>, scale: number, period: number) =>
  picture('lantern', 'hall_lantern.png', { anchor: [0.5, 1], scale, comps: [comp(Widget, edges), comp(Sway, { period })] });

const scenery = () =>
  node('scenery', { size: [1280, 720], comps: [stretch()] }, [
    picture('cloud1', 'hall_cloud.png', { x: -260, y: 150, opacity: 120, comps: [comp(Drift, { speed: 7 })] }),
    picture('cloud2', 'hall_cloud.png', { x: 330, y: 210, scale: 0.7, opacity: 90, comps: [comp(Drift, { speed: 4 })] }),
    lantern({ left: -24, top: 0 }, 1, 5.2),
    lantern({ left: 356, top: 0 }, 0.76, 4.3),
  ]);

const host = () =>
  node('host', {}, [
    picture('moon', 'hall_moon.png', { x: 70, y: 360, scale: 1.1 }),
    node('figure', { comps: [comp(Skeleton, { defaultAnimation: 'idle', file: 'hall_host.json' })] }),
  ]);

export const tree = () => {
  const figure = host();
  const column = node('column', { size: COLUMN }, [games(), quickPlay()]);
  const activities = activityBar();
  return screen([
    picture('bg', 'bg_hall.webp', { size: [1600, 720], comps: [comp(AdaptBgComp)] }),
    scenery(),
    node('frame', { size: [1280, 720], comps: [comp(SafeArea), comp(HallArrangement, { column, host: figure, activities })] }, [
      figure,
      node('ButtomLeft', { size: [80, 96], comps: [comp(Widget, { left: 14, bottom: 12 })] }, [entry('BtnMall', 'icon_shop.png', '商城')]),
      text('TextVer', '', {
        align: 'left',
        fontSize: fontSize.body,
        color: palette.soft,
        opacity: 170,
        comps: [comp(Widget, { left: 108, bottom: 12 })],
      }),
      column,
      playerBar(),
      activities,
    ]),
  ]);
};

export default view('hallScene', HallScene, tree);
