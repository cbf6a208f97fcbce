import { MahjongLocalEffectIds as Id } from '../../effects/def/MahjongLocalEffectIds';
import { gameLook } from '../../model/games/GameLook';
import { SichuanFan as Fan } from '../sichuan/fanIds';
import { sichuanFans, SICHUAN_EFFECTS, SICHUAN_LOOK } from '../sichuan/look';

/** Badges that this table calls by another name than blood-flow. */
const BADGES = { [Fan.ONE_SUIT_TRIPLETS]: 'qp', [Fan.NO_TERMINALS]: 'djy', [Fan.ALL_TERMINALS]: 'yj', [Fan.TWO_FIVE_EIGHT]: 'jd' };

export const BATTLE_LOOK = gameLook({
  ...SICHUAN_LOOK,
  fans: sichuanFans(BADGES),
  badges: 'pf_txt_',
  exchangeVoice: 'huanpaiSCF.mp3',
  effects: {
    ...SICHUAN_EFFECTS,
    names: SICHUAN_LOOK.effects.names,
    sounds: {
      ...SICHUAN_EFFECTS.sounds,
      [Id.EF_FAN_QiDui]: ['m_basewin.mp3'],
      [Id.EF_FAN_QingYiSe]: ['m_qingwin_pao.mp3'],
      [Id.EF_MODE_HaiDiLao]: ['sound_haidilaoyue.mp3'],
      [Id.EF_MODE_QiangGang]: ['qiangganghu.mp3'],
    },
  },
});
