import type { HostSound } from '../../host';
import { Asset } from './Asset';

/** A sound that is ready to play. */
export class SoundAsset extends Asset {
  constructor(
    name: string,
    readonly sound: HostSound,
  ) {
    super(name);
  }

  override get bytes(): number {
    return this.sound.bytes;
  }

  protected destroy(): void {
    this.sound.release();
  }
}
