import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { director, instantiate, Label, type Node, Sprite } from '../../../engine';
import { tap } from '../../../engine/testing';
import { installSpriteLoading } from '../../../framework/asset/spriteLoading';
import { AvatarFrameCpnt } from '../../../framework/components/AvatarFrameCpnt';
import { sdkconst } from '../../../framework/sdkconst';
import { Spine } from '../../../framework/spine/Spine';
import { MatchInfo } from '../../../services/data/MatchInfo';
import { DecoCategory } from '../../../services/def/DecoDef';
import { EnumItem } from '../../../services/def/ItemDef';
import { CharacterEmotionDef } from '../../model/def/CharacterEmotionDef';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongSoundDef } from '../../model/def/MahjongSoundDef';
import { redDragonTable } from '../../model/testing/redDragonTable';
import characterInfo from './characterInfo.prefab';
import boxing from './emotions/emotionEffectBoxingView_v2.prefab';
import { EmotionEffectView } from './emotions/EmotionEffectView';
import { showFigure } from './CharacterInfo';
import type { CharacterManager } from './CharacterManager';
import { ScoreAction } from './ScoreAction';
import scoreAction from './scoreAction.prefab';
import { seatPlace } from './seatPlaces';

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

it('shows a player’s picture, and his name as far as his plate has room', () => {
  const named = ['清风', '清风明月照大江'].map(name => {
    game.player(2).nickName = name;
    seats.initData();
    return seats.characterInfoMap_[MahjongDef.Side.SIDE_OPPOSITE].parts.lb_name.string;
  });
  expect(named).toEqual(['清风', '清风明月...']);
  expect(seats.characterInfoMap_[MahjongDef.Side.SIDE_OPPOSITE].parts.avatar.face.file).toBe('head_3.png');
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

const sent = () => game.client.sent.filter(({ name }) => name === 'cproto.EmoteSendReq');
const tapSeat = (side = 2) => {
  seats.characterInfoMap_[side].node.emit('touch-start');
  seats.characterInfoMap_[side].node.emit('click');
};

it('says at a player’s seat who he is, and more of him on his card', () => {
  Object.assign(game.player(2), {
    nickName: '一二三四五六七八',
    items: { [EnumItem.EXP]: 6001 },
    equipped: { [DecoCategory.AVATAR_FRAME]: 4 },
  });
  const frame = vi.spyOn(AvatarFrameCpnt.prototype, 'setFrameDecoId');
  seats.initData();
  tapSeat(1);
  const card = root.findChild('card1')!;
  const names = [seats.characterInfoMap_[1].parts.lb_name, card.findChild('nick')!.getComponent(Label)!].map(({ string }) => string);
  const pictures = ['bg', 'levelBadge'].map(name => card.findChild(name)!.getComponent(Sprite)!.file);
  expect([names, pictures]).toEqual([
    ['一二三四...', '一二三四五六七...'],
    ['table_panel.png', 'ui_honor_badge_gold.png'],
  ]);
  expect(frame).toHaveBeenCalledWith(4);
  expect(['emoji', 'emojiother'].map(name => card.findChild(name)!.active)).toEqual([false, true]);
});

it('sends what the player feels from his own card, the only one open, unless he has switched that off', () => {
  const { EMOTION_ID_VICTORY, EMOTION_ID_ANGRY } = CharacterEmotionDef;
  game.table.emotionCostInfo.self = { [EMOTION_ID_ANGRY]: 100 };
  tapSeat(2);
  const other = root.findChild('card2')!.children[0];
  tapSeat(3);
  expect(other.active).toBe(false);
  const prices = [1, 2, 3, 4].map(n => root.findChild(`own${n}`)!.getChildByName('cost')!);
  expect(prices.map(price => price.active && price.getComponentInChildren(Label)!.string)).toEqual([false, false, '100', false]);
  vi.spyOn(sdkconst.audioMgr, 'isDuanyuPause', 'get').mockReturnValueOnce(true);
  for (let i = 0; i < 2; i++) root.findChild('own1')!.emit('click');
  expect(game.client.toasts).toEqual(['局内互动已关闭，您可在设置里打开']);
  expect(sent()).toMatchObject([{ fields: { emote_id: EMOTION_ID_VICTORY, to_seat: -1 } }]);
  tapSeat(3);
  expect(root.findChild('countdown')!.getComponent(Label)!.string).toBe('5s');
});

it('throws what the player can pay for, and not again at once', () => {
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
  expect(sent()).toHaveLength(1);
  game.client.wait(8000);
  director.tick(0.1);
  throwIt(2);
  expect(sent()).toHaveLength(2);
  tapSeat();
  tapSeat();
  expect(card().active).toBe(false);
});

it('keeps his card open at the second of two taps on a player', () => {
  const isOpen = [5, 0.4, 1].map(seconds => {
    game.client.run(seconds);
    tap(seats.characterInfoMap_[2].node);
    return root.findChild('card2')!.children[0].active;
  });
  expect(isOpen).toEqual([true, true, false]);
});

it('swings the glove from who throws it to who is hit, with a sound, and is gone after that', () => {
  const heard = vi.spyOn(sdkconst.audioMgr, 'playEffect').mockClear();
  const steps: [animation: string | undefined, x: number, y: number][] = [];
  vi.spyOn(Spine.prototype, 'playAnimation').mockImplementation(function (this: Spine, _file, animation) {
    steps.push([animation, this.node.x, this.node.y]);
  });
  const { SIDE_LEFT, SIDE_BOTTOM } = MahjongDef.Side;
  const glove = instantiate(boxing);
  root.addChild(glove);
  const [startPos, endPos] = [SIDE_LEFT, SIDE_BOTTOM].map(seatPlace);
  glove.getComponent(EmotionEffectView)!.playEmotion({ fromSide: SIDE_LEFT, toSide: SIDE_BOTTOM, startPos, endPos });
  for (let i = 0; i < 40; i++) director.tick(0.1);
  expect([steps.map(([animation]) => animation), glove.isValid]).toEqual([['d00', 'qjst_baozha'], false]);
  expect(steps.at(-1)!.slice(1)).toEqual([endPos.x, endPos.y]);
  expect(heard.mock.calls).toEqual([[MahjongSoundDef.EMOTION_BOXING]]);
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

it('ends a running flight of scores when the next begins, so that nothing waits for it', () => {
  const node = instantiate(scoreAction);
  root.addChild(node);
  const scores = node.getComponent(ScoreAction)!;
  const ended: string[] = [];
  scores.addScoreLabel([-5, 0, 0, 5]);
  scores.startAction(() => ended.push('first'));
  scores.addScoreLabel([5, 0, 0, -5]);
  expect(ended).toEqual(['first']);
  scores.startAction(() => ended.push('second'));
  game.client.run(0.7);
  expect(ended).toEqual(['first']);
  game.client.run(0.2);
  expect(ended).toEqual(['first', 'second']);
});
