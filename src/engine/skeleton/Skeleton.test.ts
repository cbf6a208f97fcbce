import { TextureAtlas } from '@esotericsoftware/spine-core';
import { describe, expect, it, vi } from 'vitest';
import { SpriteFrame } from '../assets/SpriteFrame';
import { Texture } from '../assets/Texture';
import { Node } from '../core/Node';
import { Skeleton } from './Skeleton';
import { SkeletonAsset } from './SkeletonAsset';

const atlas = 'page.png\nsize:64,64\npma:false\nold\nbounds:0,0,20,10\nother\nbounds:20,0,20,10\n';
const region = (name: string, x = 0) => ({ [name]: { x, width: 20, height: 10 } });
const json = JSON.stringify({
  skeleton: { spine: '4.3.0' },
  bones: [{ name: 'root' }, { name: 'arm', parent: 'root', x: 100, y: 50, rotation: 90 }],
  slots: [
    { name: 'text', bone: 'arm', attachment: 'old' },
    { name: 'free', bone: 'root' },
  ],
  skins: [{ name: 'default', attachments: { text: { ...region('old', 30), ...region('other') } } }],
  events: { ring: {} },
  animations: {
    hit: {
      slots: { text: { attachment: [{ time: 0, name: 'old' }], alpha: [{ value: 1 }, { time: 1, value: 0 }] } },
      events: [{ time: 0.5, name: 'ring' }],
    },
    rest: { bones: { arm: { translate: [{ time: 2 }] } } },
  },
});

function asset(): Promise<SkeletonAsset> {
  return SkeletonAsset.read('hero.json', json, new TextureAtlas(atlas), [new Texture('page.png', 64, 64, null)]);
}

function player(data: SkeletonAsset): Skeleton {
  const skeleton = new Node().addComponent(Skeleton);
  skeleton.skeletonData = data;
  return skeleton;
}

describe('skeleton', () => {
  it('plays, queues and tells each kind of happening to its one listener', async () => {
    const hero = player(await asset());
    const heard: string[] = [];
    hero.listeners.event = () => heard.push('replaced');
    hero.listeners.event = event => heard.push(event.name);
    hero.listeners.complete = entry => heard.push(`${entry.animation!.name} done`);
    hero.setAnimation(0, 'hit');
    hero.addAnimation(0, 'rest');
    for (let i = 0; i < 32; i++) hero.update(0.1);
    expect(heard).toEqual(['ring', 'hit done', 'rest done']);
    expect(hero.animation).toBe('rest');
  });

  it('puts a picture into a slot of one instance only, and keeps it while animations show the old one', async () => {
    const shared = await asset();
    const [one, two] = [player(shared), player(shared)];
    const sheet = new Texture('names.png', 200, 100, null);
    sheet.keep();
    const frame = new SpriteFrame('name.png', sheet, { rect: { x: 100, y: 50, width: 40, height: 20 } });
    expect(one.setSlotPicture('text', frame, { width: 80, height: 40 })).toBe(true);
    expect(one.setSlotPicture('free', frame)).toBe(true);
    expect(one.setSlotPicture('missing', frame)).toBe(false);
    for (const each of [one, two]) {
      each.setAnimation(0, 'hit');
      each.update(0.1);
    }
    const shown = (each: Skeleton, slot: string) =>
      each.findSlot(slot)!.appliedPose.attachment as unknown as { width: number; name: string };
    expect([shown(one, 'text').width, shown(one, 'free').width, shown(two, 'text').width]).toEqual([80, 40, 20]);
    expect(sheet.refCount).toBe(2);
    one.setAttachment('free', null);
    one.node.destroy();
    expect([sheet.refCount, shared.refCount, two.skeletonData]).toEqual([0, 1, shared]);
  });

  it('tells where a slot is, y upwards', async () => {
    const place = player(await asset()).slotPlace('text')!;
    expect([place.x, place.y, place.angle, place.opacity].map(Math.round)).toEqual([100, 80, 90, 255]);
  });

  it('bears missing names, released data and a listener that takes the data away', async () => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
    const data = await asset();
    const hero = player(data);
    expect([hero.setAnimation(0, 'fly'), hero.setSkin('red')]).toEqual([null, false]);
    expect(warn).toHaveBeenCalledTimes(2);
    warn.mockRestore();
    hero.listeners.event = () => (hero.skeletonData = null);
    hero.setAnimation(0, 'hit');
    hero.update(0.6);
    hero.update(0.6);
    expect([hero.skeleton, data.isValid, data.textures]).toEqual([null, false, null]);
    hero.skeletonData = data;
    expect(hero.skeletonData).toBeNull();
  });
});
