import { comp, node, part, Skeleton } from '../../engine';
import { FBOScreenRegionComponent } from '../../framework/capture/FBOComponent';
import { panel, picture, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { row } from '../../framework/ui/widgets/line';
import { clothGround, veil } from '../parts/cloth';
import { PromotResultView } from './PromotResultView';

/** A platform stands for a round. */
const platform = <const N extends string>(name: N) =>
  node(name, { size: [200, 96] }, [
    picture('top', 'panel_pill.png', { size: [196, 84], y: -26 }),
    text('bout', '', { y: -22, fontSize: fontSize.body, color: palette.soft }),
    text('count', '', { y: -48, fontSize: fontSize.body, bold: true, color: palette.gold }),
  ]);

const skeleton = <const N extends string>(name: N, file: string) => part(Skeleton, node(name, { comps: [comp(Skeleton, { file })] }));

export const tree = () =>
  screen([
    clothGround(),
    veil(),
    skeleton('sp_bg_effect', 'eff_jinji_bg.json'),
    node('floor', { y: -186 }, [
      platform('node_stage_item1'),
      platform('node_stage_item2'),
      platform('node_stage_item3'),
      platform('node_stage_item4'),
      skeleton('sp_stage_effect', 'eff_jinji_loop.json'),
      skeleton('sp_player_effect1', 'jinji_01.json'),
      skeleton('sp_player', 'anim_jinji.json'),
      skeleton('sp_player_effect2', 'jinji_02.json'),
      skeleton('sp_rise_reward', 'coin_taizi.json'),
    ]),
    panel('node_tv', { size: [860, 150], y: 256 }, [
      text('lb_matchName', '', { y: 48, fontSize: fontSize.body, color: palette.soft }),
      row('facts', { y: 4, gap: 40 }, [
        text('lb_rank', '', { family: 'title', fontSize: fontSize.heading, color: palette.gold }),
        text('lb_result', '', { fontSize: fontSize.lead, bold: true }),
        text('lb_totalCount', '', { fontSize: fontSize.lead }),
        text('surCountLab', '', { fontSize: fontSize.lead }),
      ]),
      text('outlook', '', { size: [820, 32], shrink: true, y: -44, fontSize: fontSize.body }),
    ]),
    part(
      FBOScreenRegionComponent,
      node('node_capture_rank', { size: [126, 54], comps: [comp(FBOScreenRegionComponent, { autoUpdateWhenStart: false })] }, [
        text('badge', '', { size: [126, 54], shrink: true, family: 'title', fontSize: 44, color: palette.redDeep }),
      ]),
    ),
    skeleton('sp_enter_reward', 'coin_fullscreen.json'),
  ]);

export default view('promoteResultWait', PromotResultView, tree);
