import { instantiate, type Point, type Prefab } from '../../../../engine';
import { sdkconst } from '../../../../framework/sdkconst';
import { BaseComponent } from '../../../../framework/ui/BaseView';
import { CharacterEmotionDef } from '../../../model/def/CharacterEmotionDef';
import type { EmotionLayerWidget } from '../../widgets';
import { HEAD_Y, seatPlace } from '../seatPlaces';
import { EmotionEffectView } from './EmotionEffectView';

const headOf = (side: number): Point => ({ x: seatPlace(side).x, y: seatPlace(side).y + HEAD_Y });

/** Where players throw things at each other. */
export class EmotionLayerView extends BaseComponent implements EmotionLayerWidget {
  /** Without places the players' own are taken. */
  playMagicEmotion(emotionId: number, fromSide: number, toSide: number, startPos?: Point | null, endPos?: Point | null): void {
    const name = CharacterEmotionDef.SRC_LIST[emotionId];
    if (!name) return console.warn('未找到魔法表情资源:', emotionId);
    sdkconst.assetManager.load<Prefab>(`${name}.prefab`, 'prefab', null, (error, prefab) => {
      if (error || !prefab) return console.error('加载魔法表情失败:', name, error);
      if (!this.isValid || !this.node.activeInHierarchy) return;
      const thrown = instantiate(prefab);
      this.node.addChild(thrown);
      const flight = { fromSide, toSide, startPos: startPos ?? headOf(fromSide), endPos: endPos ?? headOf(toSide) };
      thrown.getComponent(EmotionEffectView)!.playEmotion(flight);
    });
  }

  override reset(): void {
    this.node.destroyAllChildren();
  }
}
