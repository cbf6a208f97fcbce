import { BaseWindow } from '../../framework/ui/BaseView';
import { dim, picture, sheet, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { scroller } from '../../framework/ui/widgets/list';

const RULES = [
  '1. 每完成一局对局，存钱罐自动存入600金币。',
  '2. 存满目标金币后，即可付费开启存钱罐，罐内金币全部归你。',
  '3. 首个存钱罐6元开启，之后的存钱罐容量更大，18元开启。',
  '4. 存满后不再继续存入，请及时开启。',
  '5. 存入的金币在开启之前不能使用。',
].join('\n');

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [720, 460], title: '存钱罐说明' }, [
      picture('icon', 'piggy_bank_pig.png', { x: -236, y: -30, scale: 0.5 }),
      scroller(
        'rules',
        [420, 320],
        text('items', RULES, { size: [420, 320], align: 'left', wrap: true, lineHeight: 34, fontSize: fontSize.body, color: palette.ink }),
        { x: 100, y: -36 },
      ),
    ]),
  ]);

class PiggyBankExplainView extends BaseWindow<typeof tree, void> {}

export default view('piggyBankExplainView', PiggyBankExplainView, tree);
