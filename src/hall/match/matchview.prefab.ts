import { comp, node, SafeArea, Widget } from '../../engine';
import { button, picture, pictureButton, text } from '../../framework/ui/kit';
import { fontSize } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { list } from '../../framework/ui/widgets/list';
import { tabs } from '../../framework/ui/widgets/tabs';
import { amount } from '../hallKit';
import { BAR_HEIGHT, ground, titleLine } from '../../framework/ui/pageScreen';
import { CARD, CARD_GAP, productItem } from './ProductItem';
import { MatchView } from './MatchView';

const TAB: [number, number] = [172, 66];
/** From the left edge to the first card. */
const LIST_LEFT = 206;

export const tree = () =>
  screen([
    ground(150),
    node('frame', { size: [1280, 720], comps: [comp(SafeArea)] }, [
      ...titleLine('lbl_gametitle'),
      node('purse', { size: [540, BAR_HEIGHT], comps: [comp(Widget, { right: 20, top: 0 })] }, [
        amount('gold', 'icon_coin.png', 'lblgoldAmount', 'btnAddGold', 210, -165),
        amount('yuanbao', 'icon_sycee.png', 'lblybAmount', 'btnAddYuanbao', 180, 50),
        pictureButton('btnHelp', 'btn_round_jade.png', { x: 226, scale: 0.8 }, [picture('sign', 'sign_help.png', { y: 2 })]),
      ]),
      tabs(
        'zones',
        { jbc: '金币场', bsc: '比赛场', dds: '晋级赛' },
        {
          size: [TAB[0], 3 * TAB[1]],
          tabSize: TAB,
          isColumn: true,
          gap: 12,
          comps: [comp(Widget, { left: 20, verticalCenter: 131 })],
        },
      ),
      list('list', {
        size: [1280 - LIST_LEFT, CARD[1] + 20],
        row: productItem,
        across: true,
        gap: CARD_GAP,
        padding: 4,
        lanes: 1,
        widest: 440,
        comps: [comp(Widget, { left: LIST_LEFT, right: 16, verticalCenter: -13 })],
      }),
      node('pageindicator', { size: [60, 20], comps: [comp(Widget, { bottom: 36, horizontalCenter: LIST_LEFT / 2 })] }, [
        picture('indicator1', 'round_white.png', { size: [14, 14], x: -14 }),
        picture('indicator2', 'round_white.png', { size: [14, 14], x: 14 }),
      ]),
      node('empty', { size: [600, 400], comps: [comp(Widget, { horizontalCenter: LIST_LEFT / 2, verticalCenter: -30 })] }, [
        picture('host', 'host.png', { scale: 0.55, y: 90 }),
        text('emptyNote', '', { y: -64, size: [680, 36], wrap: true, fontSize: fontSize.lead, lineHeight: 38 }),
        button('otherGame', '先玩红中血流', { kind: 'red', size: [280, 78], y: -150 }),
      ]),
    ]),
  ]);

export default view('matchview', MatchView, tree);
