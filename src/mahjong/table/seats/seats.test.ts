import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { director, instantiate, type Node, type Sprite } from '../../../engine';
import { installSpriteLoading } from '../../../framework/asset/spriteLoading';
import { sdkconst } from '../../../framework/sdkconst';
import { MatchInfo } from '../../../services/data/MatchInfo';
import { CharacterEmotionDef } from '../../model/def/CharacterEmotionDef';
import { redDragonTable } from '../../model/testing/redDragonTable';
import characterInfo from './characterInfo.prefab';
import { showFigure } from './CharacterInfo';
import type { CharacterManager } from './CharacterManager';

let game: ReturnType<typeof redDragonTable>;
let root: Node;
let seats: CharacterManager;

beforeEach(() => {
  installSpriteLoading();
  game = redDragonTable();
  sdkconst.userinfo.userId = '1';
  sdkconst.userinfo.coin = 500;
  const match = Object.assign(new MatchInfo(), {
    matchId: 1,
    tableid: 5,
    gameTypeString: 'mjhzxl',
    matchTypeString: 'island',
    isPlaying: true,
  });
  sdkconst.userMatch.matchinfo = sdkconst.userMatch.startMatchinfo = match;
  game.table.emotionCostInfo = { enabled: true, self: {}, other: { [CharacterEmotionDef.PAYMENT_EMOTION_ID_BOXING]: 1000 }, flat: {} };
  root = instantiate(characterInfo);
  director.canvas.addChild(root);
  seats = root.components[0] as CharacterManager;
  seats.initData();
});
afterEach(() => {
  root.destroy();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

it('shows scores as the match counts them', () => {
  const shown = (score: number) => {
    seats.setScoreBySide(2, score);
    return seats.characterInfoMap_[2].parts.score.string;
  };
  expect([-2500, 9_999_999, 12_345_678, 123_456_789].map(shown)).toEqual(['0', '9,999,999', '12,345,678', '1.23亿']);
  sdkconst.userMatch.matchinfo!.matchTypeString = 'schedule';
  expect(shown(-2500)).toBe('-2,500');
});

it('throws what the player can pay for, and not again at once', () => {
  const sent = () => game.client.sent.filter(({ name }) => name === 'cproto.EmoteSendReq');
  const tapSeat = () => {
    seats.characterInfoMap_[2].node.emit('touch-start');
    seats.characterInfoMap_[2].node.emit('click');
  };
  const card = () => root.findChild('card2')!.children[0];
  const throwIt = (n: number) => card().findChild(`other${n}`)!.emit('click');
  tapSeat();
  throwIt(4);
  expect([sent(), game.client.toasts]).toEqual([[], ['金币不足，发送失败']]);
  throwIt(1);
  const fields = { emote_id: CharacterEmotionDef.MAGIC_EMOTION_ID_KISS, to_seat: 1 };
  expect(sent()).toMatchObject([{ route: 'mjhzxl.player.message', fields, scope: { matchid: 1, tableid: 5 } }]);
  expect(card().active).toBe(false);
  tapSeat();
  throwIt(1);
  game.client.wait(8000);
  director.tick(0.1);
  throwIt(2);
  expect(sent()).toHaveLength(2);
  tapSeat();
  tapSeat();
  expect(card().active).toBe(false);
});

it.each([
  ['http://heads.example/a', 7, 'https://heads.example/a'],
  ['12', 7, 'head_12.png'],
  ['', 7, 'head_7.png'],
  ['', 0, 'head_57.png'],
])('shows another player with avatar "%s" and figure %i as %s', (avatar, figureId, file) => {
  const show = vi.fn();
  showFigure({ avatar, figureId, userId: 57 }, { setSFAsyncEx: show, setRemoteSFAsync: show } as unknown as Sprite);
  expect(show.mock.calls[0]![0]).toBe(file);
});
