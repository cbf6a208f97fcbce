import type { Sample } from '../../framework/ui/Sample';
import { GameType } from '../../services/def/GameDef';

export default { data: { gameType: GameType.MJHZXL } } satisfies Sample;
