import { comp, node, prefab } from '../../../engine';
import { BaseView } from '../BaseView';
import { dim } from '../kit';
import { UILayerType } from '../UIEnum';

/** Keeps touches from everything below. */
class BlockEventView extends BaseView {
  override get layerIndex(): number {
    return UILayerType.Cover;
  }
}

export default prefab('blockEventView', () =>
  node('blockEventView', { size: [1280, 720], comps: [comp(BlockEventView)] }, [dim('mask', 1)]),
);
