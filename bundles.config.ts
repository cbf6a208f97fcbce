/**
 * The asset bundles. A bundle holds what `npm run art` wrote to `art/out/<name>/` and the prefabs (`*.prefab.ts`) that
 * its row names. A dependency must have a higher priority than the bundles that build on it.
 */
export interface BundleRow {
  name: string;
  deps: string[];
  /** 1 to 10; what many others need ranks high. */
  priority: number;
  /** Folders below `src/`; the longest one that fits a prefab decides. */
  src?: string[];
  /** Single prefabs, which win over folders. */
  prefabs?: string[];
}

type Extra = Pick<BundleRow, 'src' | 'prefabs'>;

const row = (name: string, priority = 1, deps: string[] = [], extra: Extra = {}): BundleRow => ({ name, deps, priority, ...extra });

const HALL = 'module_hall_common';
const TABLE = 'module_mahjong_common';
const LOCAL = 'module_mahjonglocal_common';
const WIN = 'module_mahjonghlxl_sub';
const GAME = 'module_game_common';
const DRESS = 'module_dress';

/** The order is that of the bundle numbers in the asset index. */
export const bundles: BundleRow[] = [
  row('libs'),
  row('module_game_begin', 1, [LOCAL], { prefabs: ['matchBegin', 'switchMatchView'] }),
  row(GAME, 4, [], { src: ['results'] }),
  row('module_game_fdroom', 1, [DRESS, HALL, TABLE, LOCAL, GAME], { src: ['results/fdroom'] }),
  row('module_game_infoHolder', 1, [HALL]),
  row('module_game_landResult', 1, [GAME, HALL], { prefabs: ['landResult', 'halfLandResult', 'restView'] }),
  row('module_game_loading', 4, [DRESS, 'module_login_common']),
  row('module_game_paoma', 1, [TABLE]),
  row('module_game_playview', 1, [TABLE, GAME], { prefabs: ['matchBeginView', 'zuZhuo', 'reviveView', 'gamingReliveView'] }),
  row('module_game_promote', 1, [GAME], { prefabs: ['promoteResultWait', 'promoteResultWaitNew', 'matchRankView'] }),
  row('module_game_settings', 1, [HALL], { prefabs: ['GameSettingView'] }),
  row('module_game_tournament', 1, [GAME], { prefabs: ['tournamentResult', 'tournamentResultNew'] }),
  row('module_game_trust', 1, [TABLE], { prefabs: ['trustView'] }),
  row('module_game_typeEffect'),
  row('module_game_wheel', 1, [GAME], { prefabs: ['wheelResultView'] }),
  row('module_honor_upgrade', 1, [], { prefabs: ['honorUpgradeView'] }),
  row('module_mahjongcdxl', 1, [TABLE, WIN, GAME], { src: ['mahjong/variants/cdxl'] }),
  row('module_mahjongdz', 1, [TABLE, WIN, LOCAL, GAME], { src: ['mahjong/variants/dz'] }),
  row('module_mahjonghaeb', 1, [TABLE, HALL, LOCAL, WIN, GAME], { src: ['mahjong/variants/haeb'] }),
  row(WIN, 2, [TABLE]),
  row('module_mahjonghzxl', 1, [TABLE, WIN, GAME], { src: ['mahjong/variants/hzxl'] }),
  row(LOCAL, 3, [TABLE, HALL, DRESS], { src: ['mahjong/effects'] }),
  row('module_mahjongsc', 1, [TABLE, WIN, LOCAL, GAME], { src: ['mahjong/variants/cdxz'] }),
  row('module_mahjongtdh', 1, [TABLE, WIN, LOCAL, GAME], { src: ['mahjong/variants/tdh'] }),
  row('module_mahjong_action_effect'),
  row('module_mahjong_audio'),
  // Apart from the others, because nothing waits for music.
  row('module_music'),
  row(TABLE, 4, [HALL], { src: ['mahjong/table', 'mahjong/variants'] }),
  row('module_mahjong_emotion', 5),
  row('module_mahjong_emotion_anima', 1, ['module_mahjong_emotion']),
  row('module_mahjong_onevsone'),
  row('module_mahjong_paixing_effect'),
  row('module_mahjong_paixing_effect_new'),
  row('module_mahjong_score_effect'),
  row('module_majong_paixing_img'),
  row('module_majong_tile_img'),
  row('_code'),
  row('module_mahjongcdxl_code', 1, [], { prefabs: ['startGameCodeNode_mjxl'] }),
  row('module_mahjongcdxz_code', 1, [], { prefabs: ['startGameCodeNode_mjsc'] }),
  row('module_mahjongdz_code', 1, [], { prefabs: ['startGameCodeNode_mjdz'] }),
  row('module_mahjonghaeb_code', 1, [], { prefabs: ['startGameCodeNode_mjhaeb'] }),
  row('module_mahjonghzxl_code', 1, [], { prefabs: ['startGameCodeNode_mjhzxl'] }),
  row('module_mahjongtdh_code', 1, [], { prefabs: ['startGameCodeNode_mjtdh'] }),
  row('dragon_ball_exchange', 1, [HALL], { prefabs: ['dragonballexchange', 'dragonballexchangedetail'] }),
  row('module_activity', 1, [HALL], { src: ['activity'] }),
  row('module_add_game', 3, [HALL], { prefabs: ['addHpWindow'] }),
  row('module_dailytask', 1, [HALL], { prefabs: ['activity_dailytask_view'] }),
  row('module_debug', 1, [], { src: ['debug'] }),
  row(DRESS, 5, [HALL]),
  row('module_friendroom', 1, [HALL], { src: ['hall/friendroom'] }),
  row('module_hallscene', 2, [HALL, DRESS], { src: ['hall'] }),
  row(HALL, 6),
  row('module_help', 3, [HALL], { src: ['hall/help'], prefabs: ['helpPanel'] }),
  row('module_hzxl_rule', 1, [], { prefabs: ['hzxlRuleView'] }),
  row('module_mall', 1, [HALL], { src: ['shop'] }),
  row('module_match', 1, [HALL], { src: ['hall/match'], prefabs: ['matchview'] }),
  row('module_modify_nickname', 1, [], { prefabs: ['modifyNicknameView'] }),
  row('module_new_user_gift', 1, [HALL], { prefabs: ['newUserGiftView'] }),
  row('module_new_user_welfare', 1, [HALL], { prefabs: ['newUserWelfareView'] }),
  row('module_notice', 1, [HALL], { prefabs: ['noticeView'] }),
  row('module_personinfo', 1, [HALL, DRESS], {
    src: ['hall/personinfo'],
    prefabs: ['PersonInfoView'],
  }),
  row('module_piggybank', 1, [HALL], { prefabs: ['activity_piggy_bank', 'piggyBankExplainView'] }),
  row('module_recv_addr', 1, [HALL], { prefabs: ['recvAddConfirmView'] }),
  row('module_reward', 3, [HALL], { prefabs: ['CommonAwardTips'] }),
  row('module_signup', 1, [HALL], { prefabs: ['signupView'] }),
  row('module_vipconfig', 1, [HALL], { prefabs: ['vipConfigView'] }),
  row('_module_entrance', 1, []),
  row('module_login_common', 7, [], { src: ['framework/ui/windows'] }),
  row('module_login_scene', 4, ['module_login_common', 'resources'], {
    src: ['channel'],
    prefabs: ['loginScene', 'storeLoginScene', 'agreementNotice1View', 'agreementNotice2View'],
  }),
  row('script', 10, [], { src: ['app'] }),
  row('resources', 8, [], { src: ['framework', 'services', 'network'], prefabs: ['mainScene'] }),
];
