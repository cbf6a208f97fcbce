import { expect, it, vi } from 'vitest';
import { director } from '../engine';
import { HeadlessHost } from '../host';
import { boot } from './boot';

vi.mock('../engine/pixi/PixiRenderer', () => ({ PixiRenderer: { start: () => new Promise(() => {}) } }));

it('may sound from the first touch on, is silent while another app is in front, and tells when it is back', () => {
  vi.stubGlobal('PREFAB_PICTURES', {});
  const device = new HeadlessHost();
  const told: string[] = [];
  for (const name of ['unlock', 'suspend', 'resume'] as const) vi.spyOn(device.audio, name).mockImplementation(() => void told.push(name));
  for (const name of ['hide', 'show']) director.on(name, () => told.push(name));
  void boot(device, { baseUrl: '' });
  for (const listener of device.touchListeners) listener({ phase: 'start', id: 1, x: 0, y: 0 });
  device.emit('hide');
  device.emit('show', { query: {}, scene: 0 });
  expect(told).toEqual(['unlock', 'suspend', 'hide', 'resume', 'show']);
});
