import { comp, node, part, SafeArea, Skeleton } from '../../engine';
import { FBOScreenRegionComponent } from '../../framework/capture/FBOComponent';
import { button, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { row } from '../../framework/ui/widgets/line';
import { clothGround, veil } from '../parts/cloth';
import { TournamentResultView } from './TournamentResultView';

const skeleton = <const N extends string>(name: N, file: string, y = 0) =>
  part(Skeleton, node(name, { y, comps: [comp(Skeleton, { file })] }));

/** A number that is drawn aside, for the figure to hold. */
const region = <const N extends string, const L extends string>(
  name: N,
  label: L,
  [width, height]: [number, number],
  letters: number,
  color: string,
) =>
  part(
    FBOScreenRegionComponent,
    node(name, { size: [width, height], comps: [comp(FBOScreenRegionComponent, { autoUpdateWhenStart: false })] }, [
      text(label, '', { size: [width * 0.76, height], shrink: true, family: 'title', fontSize: letters, color }),
    ]),
  );

export const tree = () =>
  screen([
    clothGround(),
    veil(),
    node('frame', { size: [1280, 720], comps: [comp(SafeArea)] }, [
      node('stage', { x: -290, y: -40 }, [
        skeleton('sp_light_node', 'eff_jiesuan_01.json'),
        skeleton('sp_player', 'tournament_host.json'),
        skeleton('sp_caidai_node', 'eff_jiesuan_02.json'),
      ]),
      region('newRankReward', 'lb_rewardrank', [74, 60], 50, palette.gold),
      region('newRankNormal', 'lb_normalrank', [60, 44], 38, palette.redDeep),
      region('newRankTop1', 'lb_top1', [130, 36], 30, palette.white),
      node('node_const_txt', { x: 280, y: 220 }, [
        text('lb_matchname', '', { y: 40, size: [620, 50], shrink: true, family: 'title', fontSize: fontSize.title, color: palette.gold }),
        text('lb_playername', '', { y: -18, fontSize: fontSize.lead, bold: true }),
        text('lb_time', '', { y: -56, fontSize: fontSize.body, color: palette.soft }),
      ]),
      row('node_rewards', { x: 262, y: 10, gap: 14 }, []),
      row('btns', { x: 280, y: -240, gap: 18 }, [
        button('btn_back', '返回', { kind: 'quiet', size: [180, 78] }),
        button('btn_share', '炫耀一下', { kind: 'gold', size: [220, 78] }),
        button('btn_continue', '再报一场', { kind: 'red', size: [230, 86] }),
      ]),
    ]),
  ]);

export default view('tournamentResult', TournamentResultView, tree);
