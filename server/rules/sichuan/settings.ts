import { MahjongCDXLRuleConfig, MahjongCDXZRuleConfig } from '../../../src/mahjong/model/games/RuleOptions';
import { SichuanFan as Fan } from '../../../src/mahjong/variants/sichuan/fanIds';
import type { RoomOptions } from '../values';
import { withDefaults } from '../roomOptions';
import type { SichuanSettings } from './fans';

/** The fans whose option is on. */
const extras = (...rows: readonly (readonly [option: number | undefined, ...fans: number[]])[]) =>
  new Set(rows.flatMap(([option, ...fans]) => (option ? fans : [])));

/** How blood-flow judges its wins in a room with these options. */
export function bloodFlowSettings(chosen: RoomOptions): SichuanSettings {
  const options = withDefaults(MahjongCDXLRuleConfig, chosen);
  return {
    maxMulti: options.fengding || Infinity,
    selfDrawn: options.zimox2 ? 'fan' : 'nothing',
    extras: extras(
      [options.yaojiu, Fan.ALL_TERMINALS],
      [options.jiangdui, Fan.TWO_FIVE_EIGHT],
      [options.menqing, Fan.CONCEALED],
      [options.duanyaojiu, Fan.NO_TERMINALS],
    ),
    firstTiles: Boolean(options.tiandihu),
    lastTile: true,
  };
}

/** The same for blood-battle. */
export function bloodBattleSettings(chosen: RoomOptions): SichuanSettings {
  const options = withDefaults(MahjongCDXZRuleConfig, chosen);
  return {
    maxMulti: options.maxmulti || Infinity,
    selfDrawn: options.zimojd ? 'scoreBase' : 'fan',
    extras: extras(
      [options.jiangdui19, Fan.ALL_TERMINALS, Fan.TWO_FIVE_EIGHT],
      [options.mqzz, Fan.CONCEALED, Fan.NO_TERMINALS],
      [options.yitiaolong, Fan.ONE_TO_NINE],
      [options.jiaxw, Fan.FIVE_IN_THE_MIDDLE],
      [options.kabianz, Fan.MIDDLE, Fan.EDGE],
      [options.juezhang, Fan.LAST_COPY],
    ),
    firstTiles: Boolean(options.tiandihu),
    lastTile: Boolean(options.haidi),
  };
}
