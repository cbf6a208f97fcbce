import { beforeEach, expect, it, vi } from 'vitest';
import { comp, director, node, Sprite } from '../../engine';
import { sdkconst } from '../sdkconst';
import { AvatarFrameCpnt, resolveAvatarFrameDecoId } from './AvatarFrameCpnt';

const named = vi.fn();
const remote = vi.fn();

beforeEach(() => {
  vi.clearAllMocks();
  Object.assign(Sprite.prototype, { setSFAsyncEx: named, setRemoteSFAsync: remote });
  Object.assign(sdkconst, { userinfo: { userId: '57', avatarUrl: 'http://heads.example/a', figureId: 12 } });
});

function makeAvatar(): AvatarFrameCpnt {
  const avatar = node('avatar', { comps: [comp(AvatarFrameCpnt)] }, [
    node('mask', {}, [node('img', { comps: [comp(Sprite)] })]),
    node('frame', { x: 10, y: 20, comps: [comp(Sprite)] }),
  ]);
  director.canvas.addChild(avatar);
  return avatar.getComponent(AvatarFrameCpnt)!;
}

it('shows the own picture from its address, and built-in heads else, also where that can’t be had', () => {
  const avatar = makeAvatar();
  avatar.updateUI(57);
  expect(remote.mock.calls).toEqual([['https://heads.example/a', '.jpg', expect.any(Function)]]);
  remote.mock.calls[0][2]();
  sdkconst.userinfo.avatarUrl = '';
  for (const id of [57, 84, 83, -5]) avatar.updateUI(id);
  expect(named.mock.calls.map(([file]) => file)).toEqual(['head_12.png', 'head_12.png', 'head_1.png', 'head_83.png', 'head_1.png']);
});

it('moves every frame from the same place', () => {
  const avatar = makeAvatar();
  const place = () => {
    const { x, y } = avatar.node.getChildByName('frame')!;
    return [x, y];
  };
  avatar.setFrameDecoId(0);
  expect([place(), named.mock.calls[0][0]]).toEqual([[9, 18], 'txk_m_01.png']);
  avatar.setFrameDecoId(4);
  expect(place()).toEqual([10, 27]);
  expect([resolveAvatarFrameDecoId({ 1: 3 }), resolveAvatarFrameDecoId({}, { 1: 5 }), resolveAvatarFrameDecoId(null)]).toEqual([3, 5, 1]);
});
