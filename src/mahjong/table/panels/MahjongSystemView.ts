import { sdkconst } from '../../../framework/sdkconst';
import { BaseComponent } from '../../../framework/ui/BaseView';
import { host } from '../../../host';
import type { Widget } from '../widgets';
import type { tree } from './systeInfoLayer.prefab';

const BAR_WIDTH = 26;
const pad = (value: number) => String(value).padStart(2, '0');

/** What the phone's own status bar would show. */
export class MahjongSystemView extends BaseComponent<typeof tree> implements Widget {
  override addEvent(): void {
    super.addEvent();
    this.refresh();
    sdkconst.timer.loop(10_000, this, this.refresh);
  }

  override removeEvent(): void {
    sdkconst.timer.clearAll(this);
  }

  private refresh(): void {
    const now = new Date();
    const level = host.batteryLevel();
    const { lbl_system_time, img_battery_bg, batteryBar } = this.parts;
    lbl_system_time.string = `${pad(now.getHours())}:${pad(now.getMinutes())}`;
    img_battery_bg.node.active = level !== null;
    batteryBar.node.width = BAR_WIDTH * (level ?? 0);
  }
}
