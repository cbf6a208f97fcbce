import { sdkconst } from '../../framework/sdkconst';
import { view } from '../../framework/ui/view';
import { GetHonorLevelByExp, HonorLevels } from '../../services/def/HonorLevelUtil';
import { levelsTree, LevelsWindow } from './levels';

/** The honour levels and their experience. */
class HonourDetailView extends LevelsWindow {
  protected own(): string {
    return `当前经验：${sdkconst.userinfo.exp}`;
  }

  protected levels() {
    const own = GetHonorLevelByExp(sdkconst.userinfo.exp);
    return HonorLevels.map(level => ({ columns: [level.name, '', String(level.min)] as const, isOwn: level === own }));
  }
}

export default view('honourDetailView', HonourDetailView, () => levelsTree('荣誉等级', ['等级', '', '经验值']));
