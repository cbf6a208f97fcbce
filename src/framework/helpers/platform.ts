import { director, type Node } from '../../engine';
import { host } from '../../host';
import { ChannelID } from '../ChannelID';
import { GameConfig } from '../GameConfig';
import { sdkconst } from '../sdkconst';
import { settings } from '../settings';
import { StorageUtil } from '../utils/StorageUtil';
import { showToast } from './toast';

const ASKED_FOR_MICROPHONE = 'AUTHORIZATION_PROMPT_FRIEND_VOICE';

export const isWx = (): boolean => GameConfig.Channel === ChannelID.WeChat;
export const isAndroid = (): boolean => host.native?.os === 'android';
export const isIOS = (): boolean => host.native?.os === 'ios';
export const isApp = (): boolean => host.native !== null;
export const canOpenCustomerService = (): boolean => GameConfig.Channel !== ChannelID.Oppo && (isWx() || isApp());
export const getChannelName = (): string => (isWx() ? '微信' : '');

export function navigateToMiniProgram(): void {
  if (GameConfig.Channel === ChannelID.Web) return;
  sdkconst.sdkMgr.channel.navigateToMiniProgram({ appId: settings.partnerAppId })?.catch(() => {});
}

/** Asks for the microphone on the mini-game platform, there only from the second time on; elsewhere it is free. */
export function checkRecord(onGranted?: () => void, onDone?: () => void): void {
  const api = host.miniGame;
  if (!api) return onGranted?.();
  const tell = (text: string) => {
    showToast(text);
    onDone?.();
  };
  api.getSetting?.({
    success: ({ authSetting }) => {
      if (authSetting['scope.record']) return onGranted?.();
      if (!StorageUtil.getLocalData(ASKED_FOR_MICROPHONE)) {
        StorageUtil.setLocalData(ASKED_FOR_MICROPHONE, true);
        return onDone?.();
      }
      api.authorize?.({
        scope: 'scope.record',
        success: () => tell('麦克风权限已打开，请开始语音'),
        fail: () => tell('请打开麦克风权限'),
      });
    },
    fail: () => tell('权限获取失败，请重试'),
  });
}

/** Takes a picture of a part of the canvas, given in canvas pixels from its top left corner. */
export function captureScreen(x: number, y: number, width: number, height: number): Promise<string> {
  const { canvas } = host.screen;
  if (!canvas) return Promise.reject(new Error('there is no canvas to take a picture of'));
  // the canvas keeps its pixels only until the frame has been shown
  return new Promise((resolve, reject) => {
    director.once('after-draw', () =>
      host.screen.savePicture(canvas, { rect: { x, y, width, height }, width, height }).then(resolve, reject),
    );
  });
}

/** Saves the part of the screen under a node to the phone's album; on the mini-game platform only. */
export async function cutToSaveImageToPhotosByNode(node: Node, onOk?: () => void, onFail?: () => void): Promise<void> {
  const { canvas } = host.screen;
  if (!isWx() || !canvas) return;
  const box = node.getBoundingBoxToWorld();
  const { visibleWidth, visibleHeight } = director.view;
  const sx = canvas.width / visibleWidth;
  const sy = canvas.height / visibleHeight;
  // world coordinates start in the middle of the screen and rise upwards
  const left = (box.x + visibleWidth / 2) * sx;
  const top = (visibleHeight / 2 - box.y - box.height) * sy;
  let file: string;
  try {
    file = await captureScreen(left, top, box.width * sx, box.height * sy);
  } catch (error) {
    console.error('[ZorvUtil] the screen could not be captured', error);
    return onFail?.();
  }
  try {
    const { imageUnit } = sdkconst.sdkMgr.channel;
    if (!imageUnit) throw new Error('this channel has no album');
    await imageUnit.saveImageToPhotosAlbumAsync(file);
  } catch {
    showToast('保存失败，请授权!');
    return onFail?.();
  }
  showToast('比赛二维码图片已保存在手机相册!');
  onOk?.();
}

/** Shares a picture of a part of the canvas. */
export async function shareScreenshotMessage(
  gameId: number | string,
  title: string,
  x: number,
  y: number,
  width: number,
  height: number,
): Promise<void> {
  if (!host.miniGame) return;
  try {
    const imageUrl = await captureScreen(x, y, width, height);
    sdkconst.sdkMgr.channel.shareAppMessage({ title, imageUrl, query: 'gameid=' + gameId });
  } catch (error) {
    console.error('[ZorvUtil] the picture to share could not be made', error);
  }
}
