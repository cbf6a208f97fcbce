import { expect, it } from 'vitest';
import { licenceTexts } from './licences';

it('names no package that ships without its licence', () => {
  const parts = licenceTexts().split(/^-{80}$/m);
  expect(parts.length).toBeGreaterThan(1);
  expect(parts.filter(part => !part.trim().includes('\n'))).toEqual([]);
});
