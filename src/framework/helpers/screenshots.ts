import { director, type Node } from '../../engine';
import { host } from '../../host';
import { sdkconst } from '../sdkconst';
import { captureScreen, isWx, screenPlaceOf } from './platform';
import { showToast } from './toast';

/** Saves what the screen shows of a node in the phone's album, on the mini-game platform only. */
export async function cutToSaveImageToPhotosByNode(node: Node, onOk?: () => void, onFail?: () => void): Promise<void> {
  const { canvas } = host.screen;
  if (!isWx() || !canvas) return;
  const { x, y, width, height } = screenPlaceOf(node);
  const scale = canvas.width / director.view.frameWidth;
  let file: string;
  try {
    file = await captureScreen(x * scale, y * scale, width * scale, height * scale);
  } catch (error) {
    console.error('no picture could be taken of the screen', error);
    return onFail?.();
  }
  try {
    await sdkconst.sdkMgr.channel.imageUnit!.saveImageToPhotosAlbumAsync(file);
  } catch {
    showToast('保存失败，请授权!');
    return onFail?.();
  }
  showToast('比赛二维码图片已保存在手机相册!');
  onOk?.();
}

/** Shares a picture of a part of the canvas, given in its pixels. */
export async function shareScreenshotMessage(
  gameId: number | string,
  title: string,
  ...area: [x: number, y: number, width: number, height: number]
): Promise<void> {
  if (!host.miniGame) return;
  try {
    const imageUrl = await captureScreen(...area);
    await sdkconst.sdkMgr.channel.shareAppMessage({ title, imageUrl, query: `gameid=${gameId}` });
  } catch (error) {
    console.error('the screen could not be shared', error);
  }
}
