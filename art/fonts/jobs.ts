import type { Job } from '../pipeline/job';
import { entranceCharacters, titleCharacters } from './characters';

const jobs: Job[] = [
  ...Object.entries({ title: titleCharacters, entrance: entranceCharacters }).map(([name, characters]): Job => ({
    name: `${name} font`,
    bundle: 'resources',
    inputs: ['art/fonts/title.ts'],
    key: characters,
    run: async () => (await import('./title')).cutTitleFont(`${name}.ttf`, characters()),
  })),
  ...['num_gold', 'num_blue', 'num_white', 'num_sum', 'num_clock', 'num_clock_red', 'num_award', 'num_coin', 'num_member', 'num_price'].map(
    (name): Job => ({
      name: `digits ${name}`,
      bundle: 'module_hall_common',
      inputs: ['art/fonts/digits.ts'],
      run: async () => (await import('./digits')).drawDigitFont(name),
    }),
  ),
];

export default jobs;
