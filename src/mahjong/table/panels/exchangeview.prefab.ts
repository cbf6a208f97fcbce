import { node } from '../../../engine';
import { button, picture, text } from '../../../framework/ui/kit';
import { fontSize, palette } from '../../../framework/ui/palette';
import { view } from '../../../framework/ui/view';
import { ExchangeView } from './ExchangeView';

/** Stands above the own hand, in which the tiles are chosen, and covers nothing of it. */
export const tree = () =>
  node('exchangeview', { size: [1280, 720] }, [
    picture('band', 'table_panel.png', { size: [620, 84], y: -142 }, [
      text('hint', '', { family: 'title', fontSize: fontSize.lead, align: 'left', x: -284, y: 12 }),
      text('count', '', { fontSize: fontSize.body, align: 'left', x: -284, y: -20, color: palette.soft }),
      button('okBtn', '换牌', { kind: 'red', size: [168, 64], x: 208, y: -1 }),
    ]),
  ]);

export default view('exchangeview', ExchangeView, tree);
