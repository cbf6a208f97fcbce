import { expect, it } from 'vitest';
import { sdkconst } from '../../../framework/sdkconst';
import { mount } from '../../../framework/ui/testing/mount';
import { StorageUtil } from '../../../framework/utils/StorageUtil';
import { DecoCategory, DecoState } from '../../../services/def/DecoDef';
import { MahjongStorageKey } from '../../model/def/MahjongStorageKey';
import { game, sitDownBeforeEach } from '../testing/openPanel';
import GameSettingView from './GameSettingView.prefab';

const { ValueOpen: TWO_TAPS, ValueClose: ONE_TAP } = MahjongStorageKey;

sitDownBeforeEach();

it.each([
  ['music', [true, false, false, TWO_TAPS]],
  ['effects', [false, true, false, TWO_TAPS]],
  ['quiet', [false, false, true, TWO_TAPS]],
  ['doubleTap', [false, false, false, ONE_TAP]],
] as const)('the switch "%s" at the table changes that setting alone', (name, settings) => {
  const { audioMgr } = sdkconst;
  const { parts } = mount(GameSettingView);
  const flip = () => {
    parts[name].isChecked = !parts[name].isChecked;
    parts[name].node.emit('toggle');
    const taps = StorageUtil.getLocalData(MahjongStorageKey.DoubleClick, TWO_TAPS);
    return [audioMgr.isMusicPause, audioMgr.isEffectPause, audioMgr.isDuanyuPause, taps];
  };
  expect([flip(), flip()]).toEqual([settings, [false, false, false, TWO_TAPS]]);
});

it('lets the player put on at the table only the cloths that he has', () => {
  const window = mount(GameSettingView);
  const items = [DecoState.LOCKED, DecoState.UNLOCKED].map((state, i) => ({ category: DecoCategory.MJ_TABLE, id: i + 2, state, sort: i }));
  game.client.say('cproto.DecoInfoAck', { items });
  const asked = ['2', '3'].map(id => {
    window.parts.sets.node.getChildByName(id)!.emit('click');
    return game.client.sent.filter(({ name }) => name === 'cproto.EquipDecoReq').map(({ fields }) => fields.deco_id);
  });
  expect(asked).toEqual([[], [3]]);
});
