import { sdkconst } from '../../framework/sdkconst';
import type { Sample } from '../../framework/ui/Sample';
import { SignDataManager } from '../../services/match/SignDataManager';
import { sampleHand } from '../testing/sampleHand';
import { SAMPLE_MATCH } from '../testing/sampleTable';

export default {
  prepare: () => {
    sampleHand();
    sdkconst.userinfo.coin = 0;
    const conds = [{ cond_type: 'ge', cond_vals: { 1000: 1000 } }];
    const sign = {
      '@type': '',
      game_type: 'mjhzxl',
      matchid: SAMPLE_MATCH,
      sign_conds: [{ name: '', conds }],
      cont_conds: [],
      carry_max: 0,
    };
    SignDataManager.instance.setSignLists({ match_signs: [sign] });
  },
} satisfies Sample;
