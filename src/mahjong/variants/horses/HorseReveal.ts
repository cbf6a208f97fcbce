import { BlockInput, comp, instantiate, node, part, prefab, Skeleton, tween } from '../../../engine';
import { closeWindows } from '../../../framework/helpers/openWindow';
import { sdkconst } from '../../../framework/sdkconst';
import { BaseComponent } from '../../../framework/ui/BaseView';
import { picture, stretch } from '../../../framework/ui/kit';
import { fadeAway } from '../../../framework/ui/transitions';
import { MahjongSoundProxy } from '../../effects/MahjongSoundProxy';
import { currentTable } from '../../model/currentTable';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongUtil } from '../../model/tiles/MahjongUtil';
import { holdMoney } from '../../table/play/holds';
import type { ExtraWidget } from '../../table/widgets';
import { HorseEvent } from './events';
import type { HorsesData, TurnedTiles } from './HorsesData';
import { revealPlaces } from './revealPlaces';

// all in seconds
const DIM = 0.4;
const FLIP_AT = 0.4;
/** Between two hits, and from a tile's turning to its flash when it is the first. */
const HIT_STEP = 8 / 30;
const FIRST_HIT = 12 / 30;
/** From the last flash until the hits are counted; then until the tiles go, and how much longer for two hits more. */
const BREATH = 0.4;
const COUNT_SHOWN = 1.2;
const CHEER = 0.5;
/** Without a hit there is little to see. */
const NO_HIT_SHOWN = 2;
/** The tiles have gone, and the money moves. */
const PAUSE = 0.5;

/** So many hits flash by an animation of their own; the tiles of later ones turn later. */
const HIT_ANIMATIONS = 8;
/** From here on hits flash together. */
const MOST_APART = 13;
const MOST_CHEERED = 16;

/** From so many hits on there are fireworks, and greater ones. */
const FIREWORKS = 3;
const GREAT_FIREWORKS = 6;
const LOUD = 4;

/** Seconds until the sounds are fetched: the tiles that are dealt come first. */
const SOUNDS_DELAY = 2;
const Sound = { FLIP: 'fanpai.mp3', HIT: 'zhongma.mp3', FEW: 'ma_1_3.mp3', MANY: 'ma_4_8.mp3' };

/** What is counted, by the animation that opens the reveal. */
const COUNTED: Readonly<Record<string, string>> = { zhongpai: '牌' };

const HIT_TILE = 'horse_hit.json';
const MISSED_TILE = 'horse_miss.json';

const skeleton = <const N extends string>(name: N, file: string, defaultAnimation = '') =>
  part(Skeleton, node(name, { active: false, comps: [comp(Skeleton, { file, defaultAnimation, loop: false })] }));

/** `title` is the animation that opens it. */
export const revealTree = (title: string) =>
  node('horseReveal', {}, [
    node('stage', { active: false, size: [1280, 720], comps: [comp(BlockInput), stretch()] }, [
      picture('mask', 'white.png', { size: [1280, 720], color: '#021512', comps: [stretch()] }),
      skeleton('streamers', 'horse_streamers.json'),
      skeleton('fireworks', 'horse_fireworks.json'),
      node('tiles'),
      skeleton('title', 'horse_title.json', title),
      skeleton('counter', 'ef_ma_number0_18.json'),
      // never shown themselves: they are there when the tiles need them
      skeleton('faces', 'horse_faces.json'),
      skeleton('hit', HIT_TILE),
      skeleton('miss', MISSED_TILE),
    ]),
  ]);

const turningTile = (isHit: boolean) =>
  prefab('turningTile', () => node('tile', { comps: [comp(Skeleton, { file: isHit ? HIT_TILE : MISSED_TILE, loop: false })] }));

/** Turns tiles over after a win. Those that hit flash one after the other and are counted; only then the money moves. */
export class HorseReveal extends BaseComponent<() => ReturnType<typeof revealTree>> implements ExtraWidget {
  private release = () => {};

  override onLoad(): void {
    this.scheduleOnce(() => {
      for (const file of Object.values(Sound)) sdkconst.assetManager.preload(file, 'audio', null, () => {});
    }, SOUNDS_DELAY);
  }

  override addEvent(): void {
    super.addEvent();
    this.listen(HorseEvent.TURNED, this.turnOver);
  }

  override onDisable(): void {
    super.onDisable();
    this.reset();
  }

  /** Who comes back before the hand is over sees it from its beginning. */
  refresh(): void {
    const table = currentTable<HorsesData>();
    if (table?.turned && !table.isResultDataStage()) this.turnOver(table.turned);
  }

  override reset(): void {
    sdkconst.timer.clearAll(this);
    this.clear();
    this.release();
  }

  private clear(): void {
    const { stage, tiles, streamers, fireworks, counter, title } = this.parts;
    stage.stopAllActions();
    stage.active = false;
    for (const tile of [...tiles.children]) tile.destroy();
    for (const each of [streamers, fireworks, counter, title]) each.node.active = false;
  }

  private turnOver({ tiles, hits }: TurnedTiles): void {
    this.reset();
    this.release = holdMoney(MahjongDef.HoldMsg.HOLD_BIT_PAOMA);
    // nothing is left to play for the user
    closeWindows('trustView');
    const { stage, mask, title, counter } = this.parts;
    const { counterY } = revealPlaces(tiles.length);
    Object.assign(stage, { active: true, opacity: 255 });
    mask.node.stopAllActions();
    mask.node.opacity = 0;
    tween(mask.node).to(DIM, { opacity: 200 }).start();
    title.node.y = counter.node.y = counterY;
    play(title, title.defaultAnimation);

    const count = tiles.filter(tile => hits.includes(tile)).length;
    this.after(FLIP_AT, () => this.flip(tiles, hits));
    if (count === 0) return this.after(NO_HIT_SHOWN, () => this.end());
    const countAt = FLIP_AT + FIRST_HIT + HIT_STEP * (Math.min(count, MOST_APART) - 1) + BREATH;
    this.after(countAt, () => this.showCount(count));
    this.after(countAt + COUNT_SHOWN + CHEER * Math.floor((Math.min(count, MOST_CHEERED) - 1) / 2), () => this.end());
  }

  private flip(tiles: readonly number[], hits: readonly number[]): void {
    const { tiles: places, scale } = revealPlaces(tiles.length);
    MahjongSoundProxy.Instance.playEffectByName(Sound.FLIP);
    let hit = 0;
    tiles.forEach((tile, i) => {
      const isHit = hits.includes(tile);
      if (isHit) hit++;
      const animation = isHit ? `baozha_pai0${Math.min(hit, HIT_ANIMATIONS)}` : 'anpai';
      const late = isHit ? HIT_STEP * Math.max(0, Math.min(hit, MOST_APART) - HIT_ANIMATIONS) : 0;
      this.after(late, () => this.turn(tile, isHit, animation, { ...places[i], scale }));
      if (isHit) this.after(FIRST_HIT + HIT_STEP * (Math.min(hit, MOST_APART) - 1), () => MahjongSoundProxy.Instance.playEffectByName(Sound.HIT)); // prettier-ignore
    });
  }

  private turn(tile: number, isHit: boolean, animation: string, place: object): void {
    const turning = instantiate(turningTile(isHit));
    Object.assign(turning, place);
    this.parts.tiles.addChild(turning);
    const skeleton = turning.getComponent(Skeleton)!;
    const face = `mahjong_${String(MahjongUtil.tileId2Type(tile)).padStart(2, '0')}`;
    skeleton.setAttachment('tipai_hongzhong', this.parts.faces.getAttachment('face', face));
    skeleton.setAnimation(0, animation);
    skeleton.update(0);
  }

  private showCount(count: number): void {
    const { counter, fireworks, streamers, title } = this.parts;
    counter.node.active = true;
    counter.setSkin(String(count));
    const counted = COUNTED[title.defaultAnimation];
    counter.setAnimation(0, 'animation');
    counter.update(0);
    if (counted) counter.setAttachment('马', counted);
    // each of several winners has his own
    const winners = currentTable()?.playerInfoMap.filter(player => player.isWin()) ?? [];
    if (winners.length > 1) counter.setAttachment('times', null);
    MahjongSoundProxy.Instance.playEffectByName(count >= LOUD ? Sound.MANY : Sound.FEW);
    if (count < FIREWORKS) return;
    const size = count >= GREAT_FIREWORKS ? 3 : 2;
    play(fireworks, `${size}ji_yanhua`);
    play(streamers, `${size}ji_caidai`);
  }

  private end(): void {
    fadeAway(this.parts.stage, () => this.clear());
    this.after(PAUSE, () => this.release());
  }

  private after(seconds: number, act: () => void): void {
    sdkconst.timer.once(seconds * 1000, this, act);
  }
}

function play(skeleton: Skeleton, animation: string): void {
  skeleton.node.active = true;
  skeleton.setAnimation(0, animation);
}
