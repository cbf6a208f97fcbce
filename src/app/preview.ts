import { director } from '../engine';
import { sdkconst } from '../framework/sdkconst';
import { picture, stretch } from '../framework/ui/kit';
import { palette } from '../framework/ui/palette';
import type { Sample } from '../framework/ui/Sample';

/** Files "<prefab name>.sample.ts" beside the prefabs. */
const samples = import.meta.glob<{ default: Sample }>('../**/*.sample.ts');

async function sampleOf(prefabName: string): Promise<Sample> {
  const stem = prefabName.replace(/\.prefab$/, '');
  const path = Object.keys(samples).find(file => file.endsWith(`/${stem}.sample.ts`));
  return path ? (await samples[path]()).default : {};
}

const ground = () => picture('previewGround', 'white.png', { size: [1280, 720], color: palette.cloth, comps: [stretch()] });

/** Opens one view alone, with its sample data and a sample player: `?view=tipWindow.prefab`, and `&state=` for another sample. */
export async function preview(view: string, state = ''): Promise<void> {
  const name = view.endsWith('.prefab') ? view : `${view}.prefab`;
  Object.assign(sdkconst.userinfo, { userId: '100482', nickName: '阿榕', figureId: 12, coin: 128_400, sycee: 360, vip: 3000, exp: 5200 });
  director.canvas.addChild(ground(), -1);
  const sample = await sampleOf(name);
  const { data, prepare, play } = sample.states?.[state] ?? sample;
  prepare?.();
  sdkconst.uiManager.showInRootAsync({
    name,
    data: typeof data === 'function' ? data() : data,
    finishCb(error) {
      const node = sdkconst.uiManager.getUIDataByName(name)?.node;
      if (node) play?.(node);
      console.log('[preview]', error ? `failed: ${error.message}` : `shown: ${name}`);
    },
  });
}
