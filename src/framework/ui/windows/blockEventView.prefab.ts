import { BaseView } from '../BaseView';
import { dim } from '../kit';
import { UILayerType } from '../UIEnum';
import { screen, view } from '../view';

const tree = () => screen([dim(1)]);

/** Keeps touches from everything below. */
class BlockEventView extends BaseView<typeof tree, void> {
  override get layerIndex(): number {
    return UILayerType.Cover;
  }
}

export default view('blockEventView', BlockEventView, tree);
