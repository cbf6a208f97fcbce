import { sdkconst } from '../../framework/sdkconst';
import { view } from '../../framework/ui/view';
import { GetHonorLevelByExp, HonorLevels } from '../../services/def/HonorLevelUtil';
import { levelsTree, LevelsWindow } from './levels';

/** The honour levels and their experience. */
class HonourDetailView extends LevelsWindow {
  protected standing() {
    const { exp } = sdkconst.userinfo;
    const next = HonorLevels.find(({ min }) => min > exp);
    const hint = next ? `再得${next.min - exp}经验，升到${next.name}` : '您已达到最高等级';
    return { own: `当前经验：${exp}`, points: exp, goal: next?.min, next: hint };
  }

  protected levels() {
    const { exp } = sdkconst.userinfo;
    const own = GetHonorLevelByExp(exp);
    const state = (min: number) => (min > exp ? `还差${min - exp}经验` : '已达到');
    return HonorLevels.map(level => ({
      columns: [level.name, '', String(level.min), level === own ? '当前等级' : state(level.min)] as const,
      isOwn: level === own,
    }));
  }
}

export default view('honourDetailView', HonourDetailView, () => levelsTree('荣誉等级', ['等级', '', '经验值', '进度']));
