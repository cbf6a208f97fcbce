import { sdkconst } from '../../../framework/sdkconst';
import { Living } from '../../../framework/ui/BaseView';
import type { ResultHideWidget, TableWidgets } from '../widgets';

/** The play view, as its parts see it. */
export interface Stage {
  readonly widgets: Partial<TableWidgets>;
  readonly resultHideProxy: ResultHideWidget | null;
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
