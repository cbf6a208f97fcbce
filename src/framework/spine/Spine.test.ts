import { TextureAtlas } from '@esotericsoftware/spine-core';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { director, Node, Sprite, type SpriteAtlas, SpriteFrame, Texture } from '../../engine';
import { SkeletonAsset } from '../../engine/skeleton/SkeletonAsset';
import type { AssetManager } from '../asset/AssetManager';
import { sdkconst } from '../sdkconst';
import { Spine, SPINE_EVENTS } from './Spine';
import { SpineAttachmentUtil } from './SpineAttachmentUtil';

type Done = (error: Error | null, data: SkeletonAsset | null) => void;

const animations = { first: {}, second: { events: [{ time: 0.5, name: 'ring' }] } };
const bones = [{ name: 'root' }, { name: 'arm', parent: 'root', x: 40, y: 5 }];
const slots = [{ name: 'text', bone: 'arm' }];
const json = JSON.stringify({ skeleton: { spine: '4.3.0' }, bones, slots, events: { ring: {} }, animations });
const data = (name: string) =>
  SkeletonAsset.read(name, json, new TextureAtlas('page.png\nsize:8,8\n'), [new Texture('page.png', 8, 8, null)]);

let cached: Record<string, SkeletonAsset>;
let loads: Record<string, Done>;
let player: Spine;

beforeEach(async () => {
  cached = { 'there.json': await data('there.json') };
  loads = {};
  sdkconst.assetManager = {
    getAsset: (file: string) => cached[file] ?? null,
    getAssetBundleInfo: (file: string) => (file === 'unknown.json' ? null : { name: 'bundle' }),
    // every request holds the data until it has been called back
    load: (file: string, _type: string, _progress: null, done: Done) => {
      const earlier = loads[file];
      loads[file] = (error, data) => {
        data?.addRef();
        earlier?.(error, data);
        done(error, data);
        data?.decRef();
      };
    },
  } as unknown as AssetManager;
  const node = new Node('effect');
  player = node.addComponent(Spine);
  director.canvas.addChild(node);
});

describe('skeleton player', () => {
  it('fails at once for a file that no bundle has', () => {
    const fail = vi.fn();
    player.playAnimation('unknown.json', '', false, fail);
    expect([fail.mock.calls.length, loads]).toEqual([1, {}]);
  });

  it('plays the last of two files, whichever comes first, and tells the other one', async () => {
    const ends: string[] = [];
    player.playAnimation(
      'a.json',
      'first',
      false,
      () => ends.push('a failed'),
      null,
      () => ends.push('a loaded'),
    );
    player.playAnimation('b.json', 'second', false, null, null, () => ends.push('b loaded'));
    loads['b.json'](null, await data('b.json'));
    const late = await data('a.json');
    loads['a.json'](null, late);
    expect([ends, player.SpineData?.name, player.skeleton.animation, late.isValid]).toEqual([
      ['b loaded', 'a failed'],
      'b.json',
      'second',
      false,
    ]);
  });

  it('leaves the data to the others who wait for it when one has gone on', async () => {
    const node = new Node('other');
    const other = node.addComponent(Spine);
    director.canvas.addChild(node);
    player.playAnimation('a.json');
    other.playAnimation('a.json');
    player.playAnimation('b.json');
    const a = await data('a.json');
    loads['a.json'](null, a);
    expect([other.SpineData, a.isValid, player.SpineData]).toEqual([a, true, null]);
    node.destroy();
    expect(a.isValid).toBe(true);
  });

  it('chooses the default animation, then the one played before, then the first', () => {
    player.skeleton.defaultAnimation = 'second';
    player.playAnimation('there.json');
    expect(player.animation).toBe('second');
    player.skeleton.defaultAnimation = '';
    player.playAnimation('there.json');
    expect(player.animation).toBe('second');
    player.stop();
    player.playAnimation('there.json');
    expect(player.animation).toBe('first');
  });

  it('plays a stretch of an animation, as often as the one before', () => {
    player.playAnimation('there.json', 'first', true);
    player.playAnimationEx('there.json', 'second', undefined, 0.2, 0.4);
    expect(player.trickEntry).toMatchObject({ animation: { name: 'second' }, loop: true, animationStart: 0.2, animationEnd: 0.4 });
  });

  it('ends every load with its callback, failed and empty ones too', () => {
    const log = vi.spyOn(console, 'error').mockImplementation(() => {});
    const done = vi.fn();
    player.loadAnimation('', done);
    player.loadAnimation('there.json', done);
    player.loadAnimation('gone.json', done);
    loads['gone.json'](new Error('offline'), null);
    expect([done.mock.calls.length, log.mock.calls[0][0]]).toEqual([3, 'error for url: gone.json']);
    log.mockRestore();
  });

  it('hands over an event, and rests after it was disabled until asked again', () => {
    const heard: string[] = [];
    player.on(SPINE_EVENTS.EVENT, (event: { name: string }) => heard.push(event.name));
    player.playAnimation('there.json', 'second');
    player.skeleton.update(0.6);
    player.node.active = false;
    player.node.active = true;
    expect([heard, player.paused, player.animation]).toEqual([['ring'], true, '']);
    player.playAnima('first');
    expect(player.paused).toBe(false);
  });

  it('plays one animation after the other, and the last as often as it is told', () => {
    const heard = vi.fn();
    player.playAnimation('there.json', 'first');
    player.on(SPINE_EVENTS.EVENT, heard);
    player.playAnimationQueue([{ name: 'second', loop: true }]);
    for (let i = 0; i < 12; i++) player.skeleton.update(0.2);
    expect(heard.mock.calls.length).toBeGreaterThan(1);
  });

  it('plays what was asked for while it was hidden', () => {
    player.node.active = false;
    player.playAnimation('there.json', 'second');
    player.node.active = true;
    expect([player.skeleton.animation, player.skeleton.paused]).toEqual(['second', false]);
  });

  it('puts a picture into a slot or lays it over, twice its size when it is small', () => {
    player.playAnimation('there.json');
    const frame = new SpriteFrame('text.png', new Texture('text.png', 60, 40, null));
    frame.texture.keep();
    const atlas = { getSpriteFrame: () => frame } as unknown as SpriteAtlas;
    SpineAttachmentUtil.setRegion(player.skeleton, atlas, 'text.png', 'text', true);
    expect(player.findAttachment('text')).toMatchObject({ width: 120, height: 80 });
    player.changeSlot('text', new Texture('rank.png', 30, 20, null), 0, 0, 2, 1);
    expect(player.findAttachment('text')).toMatchObject({ width: 60, height: 20 });
    player.clearSlot('text');
    for (let i = 0; i < 2; i++) SpineAttachmentUtil.attachSlotTextOverlay(player.node, player.skeleton, 'text', frame);
    player.skeleton.findSlot('text')!.pose.color.a = 0.5;
    director.tick(0.1);
    const overlays = player.node.children.filter(({ name }) => name === '__slotTextOverlay');
    expect(overlays.map(({ x, y, scaleX, opacity }) => [x, y, scaleX, opacity].map(Math.round))).toEqual([[40, 5, 2, 128]]);
    expect(overlays[0].getComponent(Sprite)!.spriteFrame).toBe(frame);
    player.clearSpine();
    director.tick(0.1);
    expect(overlays[0].opacity).toBe(0);
  });
});
