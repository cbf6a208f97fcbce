import { beforeEach, describe, expect, it, vi } from 'vitest';
import { sdkconst } from '../../../framework/sdkconst';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { tell } from '../../model/msg/TableMessages';
import { tiles } from '../../model/testing/redDragonTable';
import { SichuanFan } from '../sichuan/fanIds';
import { openScene } from './openScene';

describe.each(['mjxl', 'mjsc'] as const)('%s', name => {
  let table: ReturnType<typeof openScene>;
  beforeEach(() => void (table = openScene(name)));

  it('sounds when the user has chosen his missing suit', () => {
    const heard = vi.spyOn(sdkconst.audioMgr, 'playEffect');
    tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId: Event.MJE_REQ_FIX_MISSING, color: 1 });
    expect(heard).toHaveBeenCalledWith('huanpaiyx.mp3');
  });

  it.each([
    ['the user', true],
    ['the server', false],
  ])('sounds once when %s has chosen what the user gives away', (_who, isUser) => {
    const heard = [vi.spyOn(sdkconst.audioMgr, 'playEffect'), vi.spyOn(sdkconst.audioMgr, 'playVoice')].map(spy => spy.mockClear());
    const given = tiles('123w');
    table.say('pbmj.MJSwapTilesAck', { requestid: 4 });
    if (isUser) {
      table.table.getExchangeTileIds().push(...given);
      tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId: Event.MJE_REQ_EXCHANGE_SELECT });
    }
    table.say('pbmj.MJSwapFinishAck', { seat: 0, tiles: given });
    const sounds = name === 'mjsc' ? ['huanpaiyx.mp3', 'huanpaiSCF.mp3'] : ['huanpaiyx.mp3'];
    expect(heard.flatMap(({ mock }) => mock.calls.map(([file]) => file))).toEqual(sounds);
  });

  it('has its own sound for a win in one suit', () => {
    const heard = vi.spyOn(sdkconst.audioMgr, 'playEffect').mockClear();
    table.say('pbmj.MJHuAck', { pao_seat: 1, hu_data: [{ seat: 2, hu_types: [SichuanFan.ONE_SUIT, 1] }] });
    expect(heard.mock.calls.map(([file]) => file)).toContain(name === 'mjsc' ? 'm_qingwin_pao.mp3' : 'm_qingwin_zimo.mp3');
  });

  it('says so when the user alone keeps the suit of most of his tiles', () => {
    const heard = vi.spyOn(sdkconst.audioMgr, 'playVoice');
    table.deal('123456789w 1t 2t 3t 4t 5t');
    table.say('pbmj.MJDingQueResultAck', { colors: [2, 0, 0, 0] });
    for (let i = 0; i < 30; i++) table.client.wait(100);
    table.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE);
    expect(heard.mock.calls.map(([file]) => file)).toContain('duzhanyise.mp3');
  });
});
