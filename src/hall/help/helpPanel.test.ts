import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { startClient } from '../../../test/support/client';
import { sdkconst } from '../../framework/sdkconst';
import { mount } from '../../framework/ui/testing/mount';
import { sampleMatch } from '../../results/testing/sampleTable';
import { GameType } from '../../services/def/GameDef';
import helpPanel from './helpPanel.prefab';

beforeEach(() => void startClient());
afterEach(() => void vi.restoreAllMocks());

it('shows the winning hands by their tab of the help, whose way back sounds unlike other buttons', () => {
  const playEffect = vi.spyOn(sdkconst.audioMgr, 'playEffect').mockImplementation(() => {});
  const { parts, click, close } = mount(helpPanel, { gameType: GameType.MJHZXL });
  const pages = () => [parts.GameHelp, parts.PxjsHelp].map(({ node }) => node.active);
  expect(pages()).toEqual([true, false]);
  parts.toggle.tab('pxjs').emit('click');
  expect(pages()).toEqual([false, true]);
  playEffect.mockClear();
  click('closeBtn');
  close();
  expect(playEffect.mock.calls).toEqual([['click_return.mp3']]);
});

it.each([
  ['血流麻将', GameType.MJXL, 'CDXLHelpView.prefab', 'help_pxjs_xl_01.webp'],
  ['血战麻将', GameType.MJXZ, 'CDXZHelpView.prefab', 'help_pxjs_xz_01.webp'],
  ['大众麻将', GameType.MJDZ, 'DZHelpView.prefab', 'help_pxjs_dz_01.webp'],
  ['推倒胡', GameType.MJTDH, 'GDTDHHelpView.prefab', 'help_pxjs_tdh_01.webp'],
  ['哈尔滨麻将', GameType.MJHAEB, 'HAEBHelpView.prefab', undefined],
  // that of the running table
  ['红中血流', undefined, 'HZXLHelpView.prefab', 'help_pxjs_hzxl_01.webp'],
])('explains %s by its own rules and its own winning hands, if it has such a page', (name, gameType, rules, hands) => {
  sampleMatch();
  const load = vi.spyOn(sdkconst.assetManager, 'load');
  const { parts } = mount(helpPanel, { gameType });
  expect(parts.title.string).toBe(`${name}帮助`);
  expect([load.mock.calls[0]![0], parts.toggle.node.active, parts.pictures.children[0]?.name]).toEqual([rules, !!hands, hands]);
  // both end at the sheet's lower edge
  const [rulesEnd, handsEnd] = [parts.GameHelp, parts.PxjsHelp].map(({ node }) => node.y - node.height / 2);
  expect(rulesEnd).toBe(handsEnd);
});
