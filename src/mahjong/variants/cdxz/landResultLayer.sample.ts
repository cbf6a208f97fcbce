import { sdkconst } from '../../../framework/sdkconst';
import type { Sample } from '../../../framework/ui/Sample';
import { MatchInfo } from '../../../services/data/MatchInfo';

export default {
  prepare: () => void (sdkconst.userMatch.matchinfo = Object.assign(new MatchInfo(), { matchId: 1, server_id: 's1' })),
  play: view => void (view.getChildByName('waysOn')!.active = true),
} satisfies Sample;
