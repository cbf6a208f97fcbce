import { sdkconst } from '../../../framework/sdkconst';
import { Living } from '../../../framework/ui/BaseView';
import type { TableWidgets } from '../widgets';
import type { ResultHideProxy } from './ResultHideProxy';

/** The play view, as its parts see it. */
export interface Stage {
  readonly widgets: Partial<TableWidgets>;
  readonly resultHideProxy: ResultHideProxy;
  reset(): void;
  refreshView(): void;
  doResultCleanJob(): void;
}

/** A part of the play view that hears its events by itself. */
export abstract class PlayPart extends Living {
  stage!: Stage;

  override onDisable(): void {
    super.onDisable();
    sdkconst.timer.clearAll(this);
  }
}
