import { comp, fadeTo } from '../../../engine';
import { Turning } from '../../components/Turning';
import { sdkconst } from '../../sdkconst';
import { BaseView } from '../BaseView';
import { dim, panel, picture, text } from '../kit';
import { fontSize, motion, palette } from '../palette';
import { fadeIn } from '../transitions';
import { UILayerType, UIStateType, type LoadingData, type UIStateData } from '../UIEnum';
import { screen } from '../view';

/** Short waits show nothing but keep touches away. */
const SHOW_AFTER_MS = 350;
const LONGEST_MS = 20_000;
/** Opacity of the ground behind the wheel. */
const DIMMED = 120;

/** The node tree of a cover that waits for something. */
export const waitCover = (caption: string) =>
  screen([
    dim(1),
    panel('wait', { size: [320, 190] }, [
      picture('spinner', 'spinner.png', { y: 26, comps: [comp(Turning)] }),
      text('tips', caption, { y: -54, fontSize: fontSize.body, color: palette.soft }),
    ]),
  ]);

type CoverTree = () => ReturnType<typeof waitCover>;

/** A cover over everything with a turning wheel. */
export class WaitCover extends BaseView<CoverTree, Partial<LoadingData> | void> {
  override get layerIndex(): number {
    return UILayerType.Cover;
  }

  override onEnable(): void {
    super.onEnable();
    const { mask, wait } = this.parts;
    wait.node.active = false;
    mask.node.stopAllActions();
    mask.node.opacity = 1;
    sdkconst.timer.once(SHOW_AFTER_MS, this, this.showWait);
  }

  private showWait(): void {
    const { mask, wait } = this.parts;
    wait.node.active = true;
    fadeIn(wait.node, motion.normal);
    mask.node.runAction(fadeTo(motion.normal, DIMMED));
  }
}

/** The loading cover. Whoever forgets to close it isn't stuck: it ends with the next scene or after its time. */
export class LoadingView extends WaitCover {
  override addEvent(): void {
    super.addEvent();
    this.listen(UIStateType.Open, this.onViewOpen);
  }

  override show(data: Partial<LoadingData> | void): void {
    const { delayTime = 0 } = data ?? {};
    sdkconst.timer.once(delayTime >= 1000 ? delayTime : LONGEST_MS, this, this.hide);
  }

  private onViewOpen({ prefabName }: UIStateData): void {
    if (prefabName === sdkconst.sceneManager.getCurSceneData()?.getName()) this.hide();
  }
}
