import { isApp } from '../../framework/helpers/platform';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { BaseWindow } from '../../framework/ui/BaseView';
import { view } from '../../framework/ui/view';
import { guestPage } from '../../framework/ui/widgets/guestPage';
import { emptyNote, pageScreen } from '../../framework/ui/pageScreen';
import { purse } from '../../framework/ui/widgets/purse';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { ActivityCfg, type ActivityCfgEntry } from '../ActivityCfg';
import { ActivityDataService } from '../ActivityDataService';
import { ActivityMgr } from '../ActivityMgr';
import { ActivityId, ActivityStatus } from '../def/ActivityDef';

const ENTRIES = ActivityCfg.getAllEnabledActivities().filter(entry => entry.showInActivityList);
/** Tabs go by the windows that they show. */
const captions: Record<string, string> = Object.fromEntries(ENTRIES.map(({ prefabName, name }) => [prefabName, name]));

const tree = () =>
  pageScreen('活动中心', captions, [purse(90)], [guestPage('guest'), emptyNote('empty', '暂时没有进行中的活动', { active: false })]);

/** An offer for the bankrupt has no tab before it is made; a fully collected one keeps its tab for the day. */
const isRunning = ({ id, prefabName }: ActivityCfgEntry) =>
  ActivityMgr.getInstance().statusOf(id) !== ActivityStatus.NOT_ACTIVATED && sdkconst.assetManager.has(prefabName);

/** Nobody can be invited from the app. */
const waits = ({ id }: ActivityCfgEntry) => ActivityMgr.getInstance().hasRedDot([id]) && !(id === ActivityId.INVITE_GIFT && isApp());

/** The activity centre: each running activity on a page of its own. */
class ActivityView extends BaseWindow<typeof tree, void> {
  override addEvent(): void {
    super.addEvent();
    this.onPart(this.parts.tabs, 'choose', this.open);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.ActsListAck), this.refresh);
  }

  override removeEvent(): void {
    super.removeEvent();
    this.parts.guest.invite('');
  }

  override show(): void {
    this.parts.tabs.chosen = null;
    this.refresh();
    ActivityDataService.getInstance().fetchActivityList();
  }

  /** What waits to be collected is shown first; later the player stays where he is while that activity runs. */
  private refresh(): void {
    const { tabs, empty } = this.parts;
    for (const entry of ENTRIES) {
      tabs.setShown(entry.prefabName, isRunning(entry));
      tabs.setRedDot(entry.prefabName, waits(entry));
    }
    const running = ENTRIES.filter(isRunning);
    empty.active = running.length === 0;
    if (running.some(({ prefabName }) => prefabName === tabs.chosen)) return;
    this.open((running.find(waits) ?? running[0])?.prefabName ?? '');
  }

  private open(window: string): void {
    this.parts.tabs.chosen = window;
    this.parts.guest.invite(window);
  }
}

export default view('activityview', ActivityView, tree);
