import { BaseWindow } from '../../framework/ui/BaseView';
import { view } from '../../framework/ui/view';
import { pageScreen, showPage } from '../../framework/ui/pageScreen';
import { purse } from '../../framework/ui/widgets/purse';
import { bagPage } from './bagPage';
import { minePage } from './minePage';
import { servicePage } from './servicePage';
import { settingPage } from './settingPage';

const captions = { mine: '我的', bag: '背包', setting: '设置', gm: '客服' };
type Tab = keyof typeof captions;

const tree = () => pageScreen('个人中心', captions, [purse(90)], [minePage(), bagPage(), settingPage(), servicePage()]);

/** All about the player, with his things and settings. */
class PersonInfoView extends BaseWindow<typeof tree, { tab?: Tab } | undefined> {
  override addEvent(): void {
    super.addEvent();
    this.onPart(this.parts.tabs, 'choose', this.open);
  }

  override show(data?: { tab?: Tab }): void {
    this.open(data?.tab ?? 'mine');
  }

  private open(tab: Tab): void {
    this.parts.tabs.chosen = tab;
    showPage(this.parts.pages, tab);
  }
}

export default view('PersonInfoView', PersonInfoView, tree);
