import { sdkconst } from '../../../framework/sdkconst';
import { dateFormat } from '../../../framework/timer/timeTexts';
import { BaseComponent } from '../../../framework/ui/BaseView';
import { host } from '../../../host';
import type { TableWidget } from '../widgets';
import type { tree } from './systeInfoLayer.prefab';

const BAR_WIDTH = 26;

/** What the phone's own status bar would show. */
export class MahjongSystemView extends BaseComponent<typeof tree> implements TableWidget {
  override addEvent(): void {
    super.addEvent();
    this.refresh();
    sdkconst.timer.loop(10_000, this, this.refresh);
  }

  override removeEvent(): void {
    sdkconst.timer.clearAll(this);
  }

  private refresh(): void {
    const level = host.batteryLevel();
    const { lbl_system_time, img_battery_bg, batteryBar } = this.parts;
    lbl_system_time.string = dateFormat('HH:MM', new Date());
    img_battery_bg.node.active = level !== null;
    batteryBar.node.width = BAR_WIDTH * (level ?? 0);
  }
}
