import { node, Sprite, tween } from '../../../engine';
import { sprite } from '../../../framework/ui/kit';
import type { Done, EffectAttrParam } from '../../effects/EffectLayer';
import { EffectManager } from '../../effects/EffectManager';
import { PushDownFan } from './fanIds';

/** The player and the name come from both sides and stand a moment; in seconds. */
const SLIDE = { distance: 360, seconds: 0.5, stands: 0.5, fades: 0.25 };
const PLAYER_SCALE = (0.92 * 1280) / 2752;

export class TDHEffectManager extends EffectManager {
  override playEffectBySide(id: number, side: number, onDone?: Done, noSound?: boolean, place?: EffectAttrParam | null): void {
    if (id === PushDownFan.FOUR_KONGS) this.playFourKongs(side, onDone);
    else super.playEffectBySide(id, side, onDone, noSound, place);
  }

  override isEffectFullScreen(id: number): boolean {
    return id === PushDownFan.FOUR_KONGS || super.isEffectFullScreen(id);
  }

  private playFourKongs(side: number, onDone?: Done): void {
    const player = sprite('bg', {}, { scale: PLAYER_SCALE, x: -SLIDE.distance });
    const name = sprite('fg', {}, { x: SLIDE.distance });
    const show = node('fourKongs', { y: -30, opacity: 0 }, [player, name]);
    const owner = this.newOwner(side);
    if (owner) show.addChild(owner);
    const end = this.playOwn(show, onDone);
    if (!end) return;
    let loading = 2;
    const slide = () => {
      if (--loading > 0 || !show.isValid) return;
      show.opacity = 255;
      for (const each of [player, name])
        tween(each)
          .to(SLIDE.seconds, { x: 0 }, { easing: t => 1 - (1 - t) ** 8 })
          .start();
      tween(show)
        .delay(SLIDE.seconds + SLIDE.stands)
        .to(SLIDE.fades, { opacity: 0 }, { easing: 'sineIn' })
        .call(end)
        .start();
    };
    player.getComponent(Sprite)!.setSFAsync('sidajingang_role.png', slide);
    name.getComponent(Sprite)!.setSFAsync('sidajingang_text.png', slide);
  }
}
