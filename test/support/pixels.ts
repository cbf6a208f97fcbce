import { createCanvas, loadImage, type SKRSContext2D } from '@napi-rs/canvas';

/** A screenshot, or a picture's data address, on a canvas that tells the colours of its pixels. */
export async function pixelsOf(picture: Buffer | string): Promise<SKRSContext2D> {
  const image = await loadImage(picture);
  const context = createCanvas(image.width, image.height).getContext('2d');
  context.drawImage(image, 0, 0);
  return context;
}
