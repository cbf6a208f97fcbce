import { expect, it, vi } from 'vitest';
import { director, instantiate } from '../../../../engine';
import { resetScene } from '../../../../engine/testing';
import { installSpriteLoading } from '../../../../framework/asset/spriteLoading';
import { MahjongEventDef } from '../../../model/def/MahjongEventDef';
import { tell } from '../../../model/msg/TableMessages';
import { redDragonTable } from '../../../model/testing/redDragonTable';
import { HZXLFan as Fan } from '../def/HZXLFanDef';
import { FITTINGS } from '../table/mahjonghzxlScene.prefab';
import { HZXLSuggestCom } from './HZXLSuggestCom';
import { getSuggestFanExample } from './SuggestFanExamples';

it('advises fans as soon as the server names some, until the player has won', () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  resetScene();
  installSpriteLoading();
  const game = redDragonTable();
  const node = instantiate(FITTINGS.btn_suggest);
  director.canvas.addChild(node);
  const { bg, fanlabel } = node.getComponent(HZXLSuggestCom)!.parts;
  tell(MahjongEventDef.SET_SUGGEST_FAN_VIS, true);
  expect(bg.node.active).toBe(false);
  game.deal('7t123w456w33345tzz');
  game.say('pbmj.MJRcmdFanAck', { fans: [Fan.WIN_TYPE_QIN_YI_SE, Fan.WIN_TYPE_PING_HU, Fan.WIN_TYPE_QI_DUI] });
  expect([bg.node.active, fanlabel.string]).toEqual([true, '清一色,七对']);
  tell(MahjongEventDef.SET_SUGGEST_FAN_VIS, false);
  expect(bg.node.active).toBe(false);
});

it('shows the example that comes first in its own table', () => {
  expect(getSuggestFanExample([Fan.WIN_TYPE_QIN_YI_SE, Fan.WIN_TYPE_QI_DUI])?.fanType).toBe(Fan.WIN_TYPE_QI_DUI);
  expect(getSuggestFanExample([Fan.WIN_TYPE_DI_HE])).toBeUndefined();
});
