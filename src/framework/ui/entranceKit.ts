import { comp, node, SafeArea, Widget } from '../../engine';
import { AdaptBgComp } from '../components/AdaptBgComp';
import { settings } from '../settings';
import { panel, picture, pictureButton, stretch, text, type NodeProps } from './kit';
import { fontSize, palette } from './palette';

/* What the first screen and the login scene share. */

const HEALTH_ADVICE = '抵制不良游戏，拒绝盗版游戏。注意自我保护，谨防受骗上当。适度游戏益脑，沉迷游戏伤身。合理安排时间，享受健康生活。';

/** The evening meadow, and on it the host and a few tiles, which stay whole however the meadow is cut to the screen. */
export const backdrop = () =>
  node('backdrop', {}, [
    picture('bg', 'bg_entrance.webp', { comps: [comp(AdaptBgComp)] }),
    // above the notices, wherever a phone leaves room for these
    node('guests', { size: [1280, 720], comps: [comp(SafeArea)] }, [
      picture('host', 'entrance_host.webp', { size: [340, 350], comps: [comp(Widget, { horizontalCenter: -466, bottom: 39 })] }),
      picture('tiles', 'entrance_tiles.webp', { size: [400, 260], comps: [comp(Widget, { horizontalCenter: 450, bottom: 14 })] }),
    ]),
  ]);

export const logo = (props: NodeProps = {}) => picture('logo', 'logo.png', props);

/** The age mark, the repair button in the upper corners, and the notices along the lower edge. */
export const entranceFrame = () =>
  node('frame', { size: [1280, 720], comps: [comp(SafeArea)] }, [
    panel('age_approprite', { size: [96, 80], comps: [comp(Widget, { left: 20, top: 20 })] }, [
      text('years', '12+', { bold: true, fontSize: fontSize.lead, y: 10, color: palette.gold }),
      text('word', '适龄提示', { fontSize: fontSize.body, y: -20 }),
    ]),
    pictureButton('btn_repair', 'panel_pill.png', { size: [108, 44], comps: [comp(Widget, { right: 20, top: 20 })] }, [
      text('des', '修复', { color: palette.soft }),
    ]),
    node('notices', { size: [1280, 80], comps: [stretch({ left: 0, right: 0, bottom: 4 })] }, [
      ...settings.publishingNotices.map((line, i) =>
        text(`notice${i + 1}`, line, { fontSize: fontSize.body, y: 28 - i * 26, color: palette.soft }),
      ),
      text('lb_game_tips', HEALTH_ADVICE, { fontSize: fontSize.body, y: -24, color: palette.soft }),
    ]),
  ]);
