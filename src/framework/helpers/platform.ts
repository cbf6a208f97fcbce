import { director, type Node } from '../../engine';
import { host, type Rect } from '../../host';
import { ChannelID } from '../ChannelID';
import { GameConfig } from '../GameConfig';

export const isWx = (): boolean => GameConfig.Channel === ChannelID.WeChat;
export const isApp = (): boolean => host.native !== null;
export const canOpenCustomerService = (): boolean => GameConfig.Channel !== ChannelID.Oppo && (isWx() || isApp());

/** Where a node is on the screen, in its points. */
export const screenPlaceOf = (node: Node): Rect => director.view.boxToFrame(node.getBoundingBoxToWorld());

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
