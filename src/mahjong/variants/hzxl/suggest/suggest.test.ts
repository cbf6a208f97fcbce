import { expect, it, vi } from 'vitest';
import { director, instantiate } from '../../../../engine';
import { resetScene } from '../../../../engine/testing';
import { installSpriteLoading } from '../../../../framework/asset/spriteLoading';
import { mount } from '../../../../framework/ui/testing/mount';
import { redDragonTable, tiles } from '../../../model/testing/redDragonTable';
import { HZXLFan as Fan } from '../def/HZXLFanDef';
import { HZXL_TABLE } from '../table/mahjonghzxlScene.prefab';
import { HZXLSuggestCom } from './HZXLSuggestCom';
import hzxlSuggestView from './hzxlSuggestView.prefab';
import { getSuggestFanExample, SUGGEST_FAN_EXAMPLES } from './SuggestFanExamples';

it('advises fans beside the notch as soon as the server names some, until the player has won', () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  resetScene();
  director.view.resize(844, 390, 3, { left: 47, right: 47, top: 0, bottom: 21 });
  installSpriteLoading();
  const game = redDragonTable();
  const node = instantiate(HZXL_TABLE.extras[1]);
  director.canvas.addChild(node);
  const { bg, fanlabel } = node.getComponent(HZXLSuggestCom)!.parts;
  expect(bg.node.active).toBe(false);
  game.deal('7t123w456w33345tzz');
  game.say('pbmj.MJRcmdFanAck', { fans: [Fan.WIN_TYPE_QIN_YI_SE, Fan.WIN_TYPE_PING_HU, Fan.WIN_TYPE_QI_DUI] });
  expect([bg.node.active, fanlabel.string]).toEqual([true, '清一色、七对']);
  bg.node.emit('click');
  expect(game.client.opened.at(-1)?.name).toBe('hzxlSuggestView.prefab');
  expect(bg.node.getBoundingBoxToWorld().x).toBeGreaterThan(director.view.safeArea().x);
  game.say('pbmj.MJHuAck', { pao_seat: 1, tile: 1, hu_data: [{ seat: 0, hu_types: [20, 1] }] });
  expect(bg.node.active).toBe(false);
});

it('teaches whole hands only', () => {
  for (const { fanType, melds = '', hand = '', pair = '' } of SUGGEST_FAN_EXAMPLES) {
    const size = 3 * melds.split(' ').filter(Boolean).length + tiles(`${hand} ${pair}`).length;
    expect({ fanType, size }).toEqual({ fanType, size: 14 });
  }
});

it('lays an example out side by side, the fourth tile of a kong on top', () => {
  redDragonTable().table.suggestFan = [Fan.WIN_TYPE_SI_AN_KE];
  const { titleLabel, description, tileContainer } = mount(hzxlSuggestView).parts;
  const { children } = tileContainer;
  const [low, high] = [children.filter(({ y }) => y === 0), children.filter(({ y }) => y > 0)];
  expect(description.string).toMatch(/^四暗刻：./);
  expect([titleLabel.string, new Set(low.map(({ x }) => x)).size, high.length]).toEqual(['四暗刻', 14, 1]);
});

it('shows the example that comes first in its own table', () => {
  expect(getSuggestFanExample([Fan.WIN_TYPE_QIN_YI_SE, Fan.WIN_TYPE_QI_DUI])?.fanType).toBe(Fan.WIN_TYPE_QI_DUI);
  expect(getSuggestFanExample([Fan.WIN_TYPE_DI_HE])).toBeUndefined();
});
