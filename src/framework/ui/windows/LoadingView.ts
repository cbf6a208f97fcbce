import { fadeTo, type Node } from '../../../engine';
import { sdkconst } from '../../sdkconst';
import { BaseView } from '../BaseView';
import { bindPath, useBind } from '../CustomDecorators';
import { motion } from '../palette';
import { fadeIn } from '../transitions';
import { UILayerType, UIStateType, type LoadingData, type UIStateData } from '../UIEnum';

/** Short waits show nothing but keep touches away. */
const SHOW_AFTER_MS = 350;
const LONGEST_MS = 20_000;
/** Opacity of the ground behind the wheel. */
const DIMMED = 120;

/** A cover over everything with a turning wheel. */
@useBind
export class WaitCover extends BaseView {
  @bindPath('mask') private readonly mask!: Node;
  @bindPath('wait') private readonly wait!: Node;

  override get layerIndex(): number {
    return UILayerType.Cover;
  }

  override onEnable(): void {
    super.onEnable();
    this.wait.active = false;
    this.mask.stopAllActions();
    this.mask.opacity = 1;
    sdkconst.timer.once(SHOW_AFTER_MS, this, this.showWait);
  }

  private showWait(): void {
    this.wait.active = true;
    fadeIn(this.wait, motion.normal);
    this.mask.runAction(fadeTo(motion.normal, DIMMED));
  }
}

/** The loading cover. Whoever forgets to close it isn't stuck: it ends with the next scene or after its time. */
export class LoadingView extends WaitCover {
  override onEnable(): void {
    super.onEnable();
    this._updateUIData();
  }

  override _updateUIData(): void {
    const { delayTime = 0 } = (this._data ?? {}) as Partial<LoadingData>;
    sdkconst.timer.once(delayTime >= 1000 ? delayTime : LONGEST_MS, this, this.hide);
  }

  override addEvent(): void {
    super.addEvent();
    sdkconst.msgCenter.on(UIStateType.Open, this, this.onViewOpen);
  }

  private onViewOpen({ prefabName }: UIStateData): void {
    if (prefabName === sdkconst.sceneManager.getCurSceneData()?.getName()) this.hide();
  }
}
