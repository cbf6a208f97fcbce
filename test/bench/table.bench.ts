import { type Bench, runInPage } from './Bench';

const bench: Bench = {
  name: 'A table of 144 tiles with faces and marks, and 15 texts; every tile moves each frame',
  async run(context) {
    const { drawCalls, milliseconds } = await runInPage<Record<string, number>>(context, 'table.page.ts');
    return { 'draw calls a frame (aim: 10 or fewer)': drawCalls, 'script time a frame': `${milliseconds.toFixed(2)} ms` };
  },
};
export default bench;
