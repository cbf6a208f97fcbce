/** Sounds of the red-dragon game beside those that all tables share. */
export const MahjongHZXLSoundDef = {
  /** With the fan effect of a winner. */
  HU: 'm_basewin.mp3',
  /** The exchange begins, and the player may keep his good hand. */
  HAOPAIBUHUAN: 'haopaibuhuan.mp3',
  SOUND_HAOPAIBUHUAN: 'sound_haopaibuhuan.mp3',
  /** The player has chosen the tiles that he gives away. */
  HUANPAIYX: 'huanpaiyx.mp3',
  SOUND_DUOGEN: 'sound_duogen.mp3',

  // names of fans and ways to win
  HU_PENGPENG: 'm_pengpengwin.mp3',
  HU_JINGOUDIAO: 'm_jingoudiao.mp3',
  HU_QING1SE_PAO: 'm_qingwin_pao.mp3',
  SOUND_HAIDILAOYUE: 'sound_haidilaoyue.mp3',
  GANG_KAI: 'gangkai.mp3',
  QIANG_GANG_HU: 'qiangganghu.mp3',
} as const;
