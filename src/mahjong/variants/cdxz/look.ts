import { MahjongLocalEffectIds as Id } from '../../effects/def/MahjongLocalEffectIds';
import { gameLook } from '../../model/games/GameLook';
import { SICHUAN_EFFECTS, SICHUAN_LOOK } from '../sichuan/look';

export const BATTLE_LOOK = gameLook({
  ...SICHUAN_LOOK,
  hasScoreFlow: false,
  exchangeVoice: 'huanpaiSCF.mp3',
  effects: {
    ...SICHUAN_EFFECTS,
    sounds: {
      ...SICHUAN_EFFECTS.sounds,
      [Id.EF_FAN_QiDui]: ['m_basewin.mp3'],
      [Id.EF_FAN_QingYiSe]: ['m_qingwin_pao.mp3'],
      [Id.EF_MODE_HaiDiLao]: ['sound_haidilaoyue.mp3'],
      [Id.EF_MODE_QiangGang]: ['qiangganghu.mp3'],
    },
  },
});
