// Ahead of a single step, such as `npm run build`: installs the packages and draws the art, as far as they are missing.
import { ensureAssets, ensurePackages } from './setup.mjs';

await ensurePackages();
await ensureAssets();
