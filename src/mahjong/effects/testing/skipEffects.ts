import { vi } from 'vitest';
import { EffectManager } from '../EffectManager';

/** Every effect at the table is over as soon as it begins. The spy tells which there were. */
export const skipEffects = () =>
  vi
    .spyOn(EffectManager.prototype, 'playEffectBySide')
    .mockClear()
    .mockImplementation((_effect, _side, done) => done?.());
