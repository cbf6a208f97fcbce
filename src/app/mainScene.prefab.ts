import { comp, node, prefab } from '../engine';
import { Turning } from '../framework/components/Turning';
import { backdrop, entranceFrame, logo } from '../framework/ui/entranceKit';
import { picture, stretch, text } from '../framework/ui/kit';
import { fontSize, palette } from '../framework/ui/palette';
import { PreMain } from './PreMain';

/** The first thing a player sees, while the program is still coming. */
export default prefab('mainScene', () =>
  node('mainScene', { size: [1280, 720], comps: [stretch(), comp(PreMain)] }, [
    backdrop(),
    logo({ y: 130 }),
    picture('spinner', 'spinner.png', { y: -110, comps: [comp(Turning)] }),
    text('lb_info', '正在加载资源...', { y: -176, fontSize: fontSize.lead, color: palette.soft }),
    entranceFrame(),
  ]),
);
