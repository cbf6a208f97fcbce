import { node } from '../../engine';
import { sdkconst } from '../../framework/sdkconst';
import { BaseView } from '../../framework/ui/BaseView';
import { sprite } from '../../framework/ui/kit';
import { fadeAway, popIn } from '../../framework/ui/transitions';
import { UILayerType } from '../../framework/ui/UIEnum';
import { view } from '../../framework/ui/view';

export interface ImageTip {
  img: string;
  y?: number;
  /** seconds */
  delay?: number;
  scale?: number;
}

/** Above the own hand, left of the offered actions. */
const ABOVE_HAND = -176;

const tree = () => node('toastImg', {}, [sprite('tipsImage')]);

/** A short hint at the table that goes away by itself. */
class ToastImgView extends BaseView<typeof tree, ImageTip> {
  override get layerIndex(): number {
    return UILayerType.Toast;
  }

  override show({ img, y = ABOVE_HAND, delay = 1, scale = 1 }: ImageTip): void {
    const { tipsImage } = this.parts;
    tipsImage.file = img;
    this.node.setPosition(0, y);
    this.node.scale = scale;
    this.node.stopAllActions();
    this.node.opacity = 255;
    popIn(tipsImage.node);
    sdkconst.timer.once(delay * 1000, this, () => fadeAway(this.node, () => this.hide()));
  }
}

export default view('toastImgView', ToastImgView, tree);
