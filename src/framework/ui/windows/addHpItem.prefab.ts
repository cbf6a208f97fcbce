import { node, prefab } from '../../../engine';
import { button, picture, text } from '../kit';
import { fontSize, palette } from '../palette';

export default prefab('addHpItem', () =>
  node('addHpItem', { size: [580, 120] }, [
    picture('bg', 'row_ivory.png', { size: [580, 120] }, [
      picture('icon', 'icon_coin.png', { x: -232, scale: 1.3 }),
      text('title', '金币商城', { align: 'left', x: -184, y: 16, bold: true, fontSize: fontSize.lead, color: palette.ink }),
      text('des', '补充后接着打', { align: 'left', x: -184, y: -20, fontSize: fontSize.body, color: palette.inkSoft }),
      button('goBtn', '前往', { kind: 'red', size: [172, 70], x: 186 }),
    ]),
  ]),
);
