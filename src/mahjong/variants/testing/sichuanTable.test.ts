import { beforeEach, describe, expect, it, vi } from 'vitest';
import { Sprite } from '../../../engine';
import { tap } from '../../../engine/testing';
import { Spine } from '../../../framework/spine/Spine';
import { skipEffects } from '../../effects/testing/skipEffects';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEffectDef as Table } from '../../model/def/MahjongEffectDef';
import { ScoreReason } from '../../model/def/TableNumbers';
import { tile } from '../../model/testing/redDragonTable';
import { MahjongCommonScene } from '../../table/MahjongCommonScene';
import { MahjongLayoutDef as Layout } from '../../table/MahjongLayoutDef';
import { SichuanFan } from '../sichuan/fanIds';
import { rootsEffect } from '../sichuan/look';
import { openScene } from './openScene';

const { SIDE_OPPOSITE, SIDE_RIGHT } = MahjongDef.Side;

describe.each(['mjxl', 'mjsc'] as const)('%s', name => {
  let table: ReturnType<typeof openScene>;
  let play: ReturnType<typeof skipEffects>;
  beforeEach(() => {
    table = openScene(name);
    table.deal('9b 123456789w 1123w');
    table.client.run(2);
    play = skipEffects();
  });

  it.each<[string, string, object, effect: number, side: number]>([
    ['two roots', 'pbmj.MJHuAck', { pao_seat: 1, hu_data: [{ seat: 2, hu_types: [20], gen: 2 }] }, rootsEffect(2), SIDE_OPPOSITE],
    ['kong money given back', 'pbmj.MJScoreChangeAck', { score_reason: ScoreReason.REFUND, scores: [0, -3, 3, 0] }, Table.EFFECT_TUIYU, SIDE_RIGHT], // prettier-ignore
    ['kong money passed on', 'pbmj.MJScoreChangeAck', { score_reason: ScoreReason.TRANSFER, scores: [0, -3, 3, 0] }, Table.EFFECT_ZHUANYI, SIDE_RIGHT], // prettier-ignore
  ])('tells of %s', (_case, message, fields, effect, side) => {
    table.say(message, fields);
    expect(play.mock.calls.map(call => call.slice(0, 2))).toContainEqual([effect, side]);
  });

  it('lets players read who has paid whom, unless a win ends their play', () => {
    table.say('pbmj.MJScoreChangeAck', { scores: [-4, 4, 0, 0], pao_seat: 0 });
    expect(table.root.findChild('btnFlow')!.active).toBe(name === 'mjxl');
  });

  it('shows beside the final scores with what each winner has won, and whether he has gained by the hand', () => {
    const hu_data = [SichuanFan.ONE_SUIT, SichuanFan.TRIPLETS].map((fan, i) => ({ seat: i + 1, hu_types: [fan, 1] }));
    table.say('pbmj.MJScoreChangeAck', { scores: [-6, 4, 2, 0], pao_seat: 0, hu_data });
    table.client.run(2);
    const badge = vi.spyOn(Spine.prototype, 'playAnimation').mockClear();
    table.say('pbmj.MJResultAck', { player_results: [-6, 9, -3, 0].map((win_score, seat) => ({ seat, win_score })) });
    table.client.run(2.5);
    const scores = table.root.findChild('resultView')!.findChild('labels')!.children;
    expect(scores.map(({ opacity }) => opacity)).toEqual([255, 255, 255, 255]);
    const fans = table.root.findChild('winTypes')!.children.map(type => type.active && type.getComponent(Sprite)!.file);
    expect(fans).toEqual([false, 'cdxl_txt_pph.png', 'cdxl_txt_qys.png', false]);
    const badges = badge.mock.calls.filter(([file]) => file === MahjongDef.MAHJONT_EFFECT_FEN_SPINE);
    expect(badges.map(([, animation]) => animation)).toEqual(['lan', 'huang']);
  });

  it('leaves a winner his hand only where he plays on', () => {
    const playsOn = name === 'mjxl';
    const { own } = table.root.getComponent(MahjongCommonScene)!.playView.mahjongBoard_;
    table.say('pbmj.MJDiscardAck', { seat: 0, tile: tile('9b') });
    table.client.run(1);
    table.say('pbmj.MJHuAck', { pao_seat: 1, tile: tile('1w'), hu_data: [0, 2].map(seat => ({ seat, hu_types: [20] })) });
    table.client.run(2);
    tap(own.tileViewList_[3].node.convertToWorldSpaceAR({ x: 0, y: 0 }));
    const [won] = own.huProxy_.getHuTileViews();
    const isShared = won.node.findChild('mask')?.active;
    const place = playsOn ? Layout.TILE_STATE_HU : Layout.TILE_STATE_WON;
    expect([own.getSelectedTileId() !== undefined, isShared, won.getState()]).toEqual([playsOn, true, place]);
  });
});
