import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { director, Node } from '../../engine';
import { advance, resetScene } from '../../engine/testing';
import { HeadlessHost, type MiniGameApi, setHost } from '../../host';
import { ChannelID } from '../ChannelID';
import { GameConfig } from '../GameConfig';
import { sdkconst } from '../sdkconst';
import { autoAuthorize, checkRecord } from './permissions';
import { canOpenCustomerService } from './platform';
import { cutToSaveImageToPhotosByNode, shareScreenshotMessage } from './screenshots';

type Answer = { success(result: object): void; fail(error: object): void };

let device: HeadlessHost;
let toasts: string[];
beforeEach(() => {
  device = new HeadlessHost();
  setHost(device);
  toasts = [];
  Object.assign(sdkconst, { uiManager: { showInRootAsync: ({ data }: { data: { tips: string } }) => toasts.push(data.tips) } });
});
afterEach(() => vi.restoreAllMocks());

/** A platform whose player has allowed these, and answers when he is asked. */
function platform(authSetting: object | null, answers: boolean): void {
  device.miniGame = {
    getSetting: ({ success, fail }: Answer) => (authSetting ? success({ authSetting }) : fail({})),
    authorize: ({ success, fail }: Answer) => (answers ? success({}) : fail({})),
  } as unknown as MiniGameApi;
}

const outcome = async (ask: typeof checkRecord) => {
  const ends: string[] = [];
  await ask(
    () => ends.push('yes'),
    () => ends.push('over'),
  );
  return ends.join();
};

it('asks a mini-game’s player for his name, and nobody else', async () => {
  const ends = [await outcome(autoAuthorize)];
  for (const [allowed, answers] of [
    [true, false],
    [false, true],
    [false, false],
  ]) {
    platform({ 'scope.userInfo': allowed }, answers);
    ends.push(await outcome(autoAuthorize));
  }
  expect(ends).toEqual(['yes', 'yes', 'yes', 'over']);
});

it('asks for the microphone from the second time on', async () => {
  const ends = [await outcome(checkRecord)];
  platform({ 'scope.record': true }, false);
  ends.push(await outcome(checkRecord));
  platform({}, false);
  ends.push(await outcome(checkRecord));
  expect([ends, toasts]).toEqual([['yes', 'yes', 'over'], []]);
  for (const [settings, answers] of [
    [{}, false],
    [{}, true],
    [null, true],
  ] as const) {
    platform(settings, answers);
    expect(await outcome(checkRecord)).toBe('over');
  }
  expect(toasts).toEqual(['请打开麦克风权限', '麦克风权限已打开，请开始语音', '权限获取失败，请重试']);
});

it.each([
  [ChannelID.WeChat, false, true],
  [ChannelID.Official, true, true],
  [ChannelID.Oppo, true, false],
  [ChannelID.Web, false, false],
])('on channel %i, in an app: %s, there are people who help: %s', (channel, isInApp, isOpen) => {
  vi.spyOn(GameConfig, 'Channel', 'get').mockReturnValue(channel);
  device.native = isInApp ? { os: 'android', call: () => {} } : null;
  expect(canOpenCustomerService()).toBe(isOpen);
});

it('takes a picture of a node as the canvas shows it, and saves and shares it', async () => {
  resetScene();
  const node = new Node();
  director.canvas.addChild(node);
  node.setContentSize(200, 100);
  node.setPosition(-540, 310);
  const taken: unknown[] = [];
  device.miniGame = {} as MiniGameApi;
  Object.assign(device.screen, {
    canvas: { width: 2560, height: 1440 },
    savePicture: async (_canvas: unknown, { rect }: { rect: object }) => taken.push(rect) && 'a.png',
  });
  vi.spyOn(GameConfig, 'Channel', 'get').mockReturnValue(ChannelID.WeChat);
  const shared: unknown[] = [];
  let album: string[] | null = [];
  const imageUnit = { saveImageToPhotosAlbumAsync: async (file: string) => void album!.push(file) };
  Object.assign(sdkconst, { sdkMgr: { channel: { imageUnit, shareAppMessage: async (card: object) => shared.push(card) } } });
  const save = (ask: typeof checkRecord) => {
    const end = outcome(ask);
    advance();
    return end;
  };
  const ends = [await save((onOk, onFail) => cutToSaveImageToPhotosByNode(node, onOk, onFail))];
  const [saved] = album;
  album = null;
  ends.push(await save((onOk, onFail) => cutToSaveImageToPhotosByNode(node, onOk, onFail)));
  expect([ends, saved, taken[0], toasts]).toEqual([
    ['yes', 'over'],
    'a.png',
    { x: 0, y: 0, width: 400, height: 200 },
    ['比赛二维码图片已保存在手机相册!', '保存失败，请授权!'],
  ]);
  const sharing = shareScreenshotMessage(5, '来玩', 1, 2, 3, 4);
  advance();
  await sharing;
  expect([taken[2], shared]).toEqual([{ x: 1, y: 2, width: 3, height: 4 }, [{ title: '来玩', imageUrl: 'a.png', query: 'gameid=5' }]]);
});
