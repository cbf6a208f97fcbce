import { Button, comp, Label, Layout, node, part, SafeArea, Widget } from '../../../engine';
import { ClickSound } from '../../../framework/components/ClickSound';
import { isTournamentMatchType } from '../../../framework/helpers/data';
import { UIUtil } from '../../../framework/helpers/UIUtil';
import { openWindow } from '../../../framework/helpers/openWindow';
import { sdkconst } from '../../../framework/sdkconst';
import { BaseView } from '../../../framework/ui/BaseView';
import { picture, text } from '../../../framework/ui/kit';
import { fontSize } from '../../../framework/ui/palette';
import { view } from '../../../framework/ui/view';
import { matchAtTable } from '../../../services/data/UserMatch';
import { FdSystem } from '../../../services/fdroom/FdSystem';
import { FriendRoomSystem } from '../../../services/fdroom/FriendRoomSystem';
import { currentTable } from '../../model/currentTable';

const WIDTH = 212;
const ROW = 76;
const COLUMN = comp(Layout, { type: 'vertical', resizeMode: 'container', paddingTop: 8, paddingBottom: 8 });

const entry = <const N extends string>(name: N, icon: string, caption: string) =>
  part(
    Button,
    node(name, { size: [WIDTH, ROW], comps: [comp(Button, { transition: 'scale' }), comp(ClickSound)] }, [
      picture('icon', icon, { x: -64 }),
      text('des', caption, { family: 'title', fontSize: fontSize.lead, align: 'left', x: -32 }),
    ]),
  );

export const tree = () =>
  node('MahjongButtonTools', { size: [1280, 720], comps: [comp(Widget, { left: 0, right: 0, top: 0, bottom: 0 })] }, [
    node('beside', { size: [1280, 720], comps: [comp(Button), comp(Widget, { left: 0, right: 0, top: 0, bottom: 0 })] }),
    node('frame', { size: [1280, 720], comps: [comp(SafeArea)] }, [
      picture('layout', 'table_panel.png', { size: [WIDTH, 4 * ROW + 16], comps: [COLUMN, comp(Widget, { right: 18, top: 82 })] }, [
        entry('btn_setting', 'sign_setting.png', '设置'),
        entry('btn_help', 'sign_help.png', '规则'),
        entry('btn_wanfa', 'sign_person.png', '房间'),
        entry('btn_exit', 'sign_exit.png', '离开'),
      ]),
    ]),
  ]);

/** What a player seldom needs in the middle of a hand. */
class MahjongButtonTools extends BaseView<typeof tree, void> {
  override show(): void {
    const isFdTable = FdSystem.instance.isFdTable();
    const isVote = isFdTable && FriendRoomSystem.Instance.needsVote;
    this.parts.btn_wanfa.node.active = isFdTable;
    this.parts.btn_exit.node.getChildByName('des')!.getComponent(Label)!.string = isVote ? '解散' : '离开';
  }

  override addEvent(): void {
    super.addEvent();
    const { beside, btn_setting, btn_help, btn_wanfa, btn_exit } = this.parts;
    // the button that opens the menu lies below it
    this.spend(beside, this.hide);
    this.choose(btn_setting, () => openWindow('GameSettingView.prefab'));
    this.choose(btn_help, () => UIUtil.showHelpPanel(currentTable()!.gameType));
    this.choose(btn_wanfa, () => openWindow('friendinfoview.prefab'));
    this.choose(btn_exit, () => this.askToLeave());
  }

  private choose(button: Button, open: () => void): void {
    this.tap(button, () => {
      this.hide();
      if (currentTable()) open();
    });
  }

  /** The server plays on for whoever leaves in the middle of a hand. In a tournament he keeps his seat; elsewhere it is free at once. */
  private askToLeave(): void {
    if (FdSystem.instance.isFdTable()) return FriendRoomSystem.Instance.askToLeave();
    const match = matchAtTable();
    const leave = () => sdkconst.gameSystemMgr.curGameSystem?.exitToHallFromGame();
    if (match && isTournamentMatchType(match.matchType))
      return UIUtil.showNoticeWindow('离开比赛', '比赛还没结束，离开后由系统替您代打，到比赛场点它随时能回来。确定离开吗？', leave);
    const giveUpSeat = () => {
      if (match?.isZyzMatch() || match?.isWheelMatch()) sdkconst.gameSystem.reqExitMatch();
      leave();
    };
    if (!match?.isPlaying) return giveUpSeat();
    const price = match.isZyzMatch() ? '，输赢仍然算您的' : '';
    UIUtil.showNoticeWindow('离开牌桌', `这一局还没打完，离开后由系统替您代打${price}。确定离开吗？`, giveUpSeat);
  }
}

export default view('MahjongButtonTools', MahjongButtonTools, tree);
