import { expect, it, vi } from 'vitest';
import { tap } from '../../../engine/testing';
import { sdkconst } from '../../../framework/sdkconst';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongSoundDef } from '../../model/def/MahjongSoundDef';
import { mahjongReq } from '../../model/msg/MahjongReq';
import { networkNewMgr, NetworkState } from '../../../network/NetworkNewManager';
import { dealBeforeEach, fingerOn, game, isOpen, playView, say } from '../testing/dealtHand';

dealBeforeEach();

it('lets nobody touch the hand that the server plays, also when it is shown anew', () => {
  const lifted = () => {
    tap(fingerOn(1));
    return playView.mahjongBoard_.own.getSelectedTileId() !== undefined;
  };
  const trust = (isOn: boolean) => say('pbbase.TrustAck', { seat: 0, trust: isOn });
  game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE);
  // another player's is none of the user's business
  say('pbbase.TrustAck', { seat: 2, trust: true });
  expect(lifted()).toBe(true);
  trust(true);
  expect(lifted()).toBe(false);
  playView.refreshView();
  expect(lifted()).toBe(false);
  trust(false);
  expect(lifted()).toBe(true);
});

it('closes the sign that the server plays at the tap, without waiting for the answer, unless nobody hears of it', () => {
  const sign = () => sdkconst.uiManager.getUIDataByName('trustView.prefab');
  const heard = vi.spyOn(sdkconst.audioMgr, 'playEffect').mockClear();
  say('pbbase.TrustAck', { seat: 0, trust: true });
  expect(heard.mock.calls).toEqual([[MahjongSoundDef.GAME_TRUST]]);
  const send = vi.spyOn(mahjongReq, 'sendMahjongTrust').mockClear();
  const takeOver = () => (sign()!.inputParam.data as { callback(): void }).callback();
  const line = vi.mocked(networkNewMgr.getState).mockReturnValue(NetworkState.Disconnected);
  takeOver();
  expect(sign()).not.toBeNull();
  line.mockReturnValue(NetworkState.Connected);
  send.mockClear();
  takeOver();
  expect([sign(), send.mock.calls]).toEqual([null, [[0, false]]]);
  say('pbbase.TrustAck', { seat: 0, trust: false });
  expect(heard.mock.lastCall).toEqual([MahjongSoundDef.GAME_UNTRUST]);
});

it('offers no seat back to a player whose coins went while the server played for him', () => {
  say('pbbase.TrustAck', { seat: 0, trust: true });
  playView.refreshView();
  expect(isOpen('trustView')).toBe(true);
  say('pbbase.BankruptAck', { seat: 0, score: 1000 });
  playView.refreshView();
  expect(isOpen('trustView')).toBe(false);
});
