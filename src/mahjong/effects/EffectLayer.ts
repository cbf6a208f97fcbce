import { director, instantiate, Node, Sprite, type SpriteFrame, tween } from '../../engine';
import { sdkconst } from '../../framework/sdkconst';
import { Spine, SPINE_EVENTS } from '../../framework/spine/Spine';
import { SpineAttachmentUtil } from '../../framework/spine/SpineAttachmentUtil';
import { BaseComponent } from '../../framework/ui/BaseView';
import { currentTable } from '../model/currentTable';
import { MahjongDef } from '../model/def/MahjongDef';
import type { SpineEffect, StaticImageEffect } from './def/EffectConfig';
import effectSpine from './effectSpine.prefab';
import { ownerPlate } from './ownerPlate';

const { SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT, SIDE_BOTTOM } = MahjongDef.Side;

/** Over the covered tiles of each hand, and between river and hand of the user. */
const SEATS: Readonly<Record<number, readonly [x: number, y: number] | undefined>> = {
  [SIDE_LEFT]: [-440, 20],
  [SIDE_OPPOSITE]: [-40, 250],
  [SIDE_RIGHT]: [440, 20],
  [SIDE_BOTTOM]: [0, -170],
};
/** What concerns everybody shows over the clock, larger. */
const TABLE: readonly [x: number, y: number] = [0, 64];
const TABLE_SCALE = 1.5;
const SCREEN: readonly [x: number, y: number] = [0, -30];

/** How much larger an effect with a light below it is. */
const LIT = 1.6;
/** ms after which whoever waits for an effect goes on, even if it still plays */
const PATIENCE = 3500;
/** Seconds in which a name slides in or out. */
const SLIDE = 0.2;

/** A place and size that the caller chooses. */
export interface EffectAttrParam {
  posX: number;
  posY: number;
  scale: number;
}

export type Done = (() => void) | null;

/** One effect on its way. Whoever waits for it hears of its end once. */
class Show {
  constructor(
    readonly nodes: readonly Node[],
    private waiting: Done | undefined,
  ) {}

  tellEnd(): void {
    const { waiting } = this;
    this.waiting = null;
    waiting?.();
  }
}

/** Plays short animations over the table, as many at a time as come. */
export class EffectLayer extends BaseComponent {
  private readonly shows = new Set<Show>();
  /** The large skeletons that were played. Their data stays until the hand is over. */
  private readonly played = new Set<string>();
  private isClearing = false;

  override onDisable(): void {
    super.onDisable();
    this.resetEffectManager();
  }

  override reset(): void {
    this.resetEffectManager();
  }

  /** Wipes what is shown. Those who wait for it go on; what they ask for meanwhile ends at once. */
  resetEffectManager(): void {
    if (this.isClearing) return;
    this.isClearing = true;
    for (const show of [...this.shows]) this.end(show);
    this.isClearing = false;
    for (const file of this.played) sdkconst.assetManager.release(file, 'skeleton');
    this.played.clear();
  }

  /** Factor on the speed of every skeleton. */
  effectTimescale(): number {
    return 1;
  }

  /** Factor on the time that a name stands still. */
  getFanEffectDurationScale(): number {
    return 1;
  }

  playSpineAnimation(effect: SpineEffect, side: number, onDone?: Done, place?: EffectAttrParam | null): void {
    if (!this.canShow) return onDone?.();
    const isLit = effect.bgAnima !== undefined && side === SIDE_BOTTOM;
    const light = isLit ? this.addSkeleton(effect, side, LIT) : null;
    const node = this.addSkeleton(effect, side, isLit ? LIT : 1, place);
    const owner = effect.isFullScreen ? this.newOwner(side) : null;
    if (owner) this.node.addChild(owner);
    const show = this.begin(
      [light, node, owner].filter(each => each !== null),
      onDone,
    );
    const player = node.getComponent(Spine)!;
    const end = () => this.end(show);
    if (effect.isFullScreen) this.played.add(effect.url);
    player.on(SPINE_EVENTS.COMPLETE, end);
    light?.getComponent(Spine)!.playAnimation('eff_light_bg.json', effect.bgAnima);
    const play = (name: SpriteFrame | null) => {
      if (node.isValid) player.playAnimation(effect.url, effect.anime, false, end, null, () => dress(player, effect, name));
    };
    // the frame has mostly moved tiles already
    withPicture(effect.textImg, name => director.whenFree(() => play(name)));
  }

  playStaticImageEffect(effect: StaticImageEffect, side: number, onDone?: Done, place?: EffectAttrParam | null): void {
    if (!this.canShow) return onDone?.();
    const node = new Node('StaticImageEffect');
    const stroke = strokeFor(effect);
    if (stroke) addPicture(node, 'FanBg', stroke);
    node.scale = SEATS[side] ? 1 : TABLE_SCALE;
    this.put(node, SEATS[side] ?? TABLE, place);
    const show = this.begin([node], onDone);
    const { x } = node;
    Object.assign(node, { x: x - 60, opacity: 0 });
    const slide = () => {
      if (!node.isValid) return;
      tween(node)
        .to(SLIDE, { x, opacity: 255 }, { easing: 'sineOut' })
        .delay((effect.duration / 1000) * this.getFanEffectDurationScale())
        .to(SLIDE, { x: x + 120, opacity: 0 }, { easing: 'sineIn' })
        .call(() => this.end(show))
        .start();
    };
    addPicture(node, 'FanFg', effect.imgPath, slide);
  }

  /**
   * An effect that a game draws itself: its node is put on the layer. Gives back what ends it. It also ends when the layer is wiped,
   * and whoever waits for it hears of that once and never waits long. Null where nothing can be shown; the waiting is over then.
   */
  playOwn(node: Node, onDone?: Done): (() => void) | null {
    if (!this.canShow) {
      node.destroy();
      onDone?.();
      return null;
    }
    this.node.addChild(node);
    const show = this.begin([node], onDone);
    return () => this.end(show);
  }

  private get canShow(): boolean {
    return this.node.activeInHierarchy && !this.isClearing;
  }

  private begin(nodes: readonly Node[], onDone?: Done): Show {
    const show = new Show(nodes, onDone);
    this.shows.add(show);
    sdkconst.timer.once(PATIENCE, show, show.tellEnd);
    return show;
  }

  private end(show: Show): void {
    if (!this.shows.delete(show)) return;
    sdkconst.timer.clearAll(show);
    for (const node of show.nodes) node.destroy();
    show.tellEnd();
  }

  private addSkeleton(effect: SpineEffect, side: number, scale: number, place?: EffectAttrParam | null): Node {
    const node = instantiate(effectSpine);
    const seat = SEATS[side] ?? [0, 0];
    const [dx, dy] = effect.offset?.[side] ?? [0, 0];
    node.scale = effect.scale ?? 1;
    this.put(node, effect.isFullScreen ? SCREEN : [seat[0] + dx, seat[1] + dy], place);
    node.scale *= scale;
    node.getComponent(Spine)!.timeScale = (effect.speed ?? 1) * this.effectTimescale();
    return node;
  }

  /** Says below a word across the screen which other player it is about. */
  protected newOwner(side: number): Node | null {
    const player = side === SIDE_BOTTOM ? undefined : currentTable()?.getPlayerInfoBySide(side);
    return player ? ownerPlate(player) : null;
  }

  private put(node: Node, [x, y]: readonly [x: number, y: number] = [0, 0], place?: EffectAttrParam | null): void {
    node.setPosition(place?.posX ?? x, place?.posY ?? y);
    if (place) node.scale = place.scale;
    this.node.addChild(node);
  }
}

/** Puts a name or a choice of the skeleton's own pictures into its slots. */
function dress({ node, skeleton }: Spine, { slot, slots, attachment }: SpineEffect, name: SpriteFrame | null): void {
  if (name && slot) {
    if (SpineAttachmentUtil.shouldOverlaySlotText()) SpineAttachmentUtil.attachSlotTextOverlay(node, skeleton, slot, name);
    else SpineAttachmentUtil.setRegionBySpriteFrame(skeleton, name, slot, true);
  }
  if (attachment) for (const each of slots ?? []) skeleton.setAttachment(each, attachment);
}

/** Goes on at once with a picture that is there; null for one that can't be had. */
function withPicture(file: string | undefined, next: (frame: SpriteFrame | null) => void): void {
  const { assetManager } = sdkconst;
  const loaded = file ? assetManager.getAsset<SpriteFrame>(file, 'sprite-frame') : null;
  if (!file || loaded) next(loaded);
  else assetManager.load<SpriteFrame>(file, 'sprite-frame', null, (_, frame) => next(frame));
}

function addPicture(parent: Node, name: string, file: string, onShown?: () => void): void {
  const node = new Node(name);
  parent.addChild(node);
  node.addComponent(Sprite).setSFAsync(file, onShown);
}

function strokeFor({ fanLevel, displayName }: StaticImageEffect): string | null {
  if (!fanLevel || !displayName) return null;
  // the lowest level has no stroke for four characters
  const length = Math.min(displayName.length, fanLevel === 1 ? 3 : 4);
  return `lv${fanLevel}_${length <= 2 ? 'erzi' : length === 3 ? 'sanzi' : 'sizi'}.png`;
}
