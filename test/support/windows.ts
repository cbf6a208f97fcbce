import { vi } from 'vitest';
import { sdkconst } from '../../src/framework/sdkconst';
import { UIData } from '../../src/framework/ui/UIData';
import type { UIInputParam } from '../../src/framework/ui/UIEnum';

/** Takes the place of the windows: they open at once and are only noted. Gives back all that were opened. */
export function fakeWindows(): UIInputParam[] {
  const opened: UIInputParam[] = [];
  const shown = new Map<string, UIData>();
  vi.spyOn(sdkconst.uiManager, 'showInRootAsync').mockImplementation(view => {
    opened.push(view);
    shown.set(view.name, new UIData(view));
  });
  vi.spyOn(sdkconst.uiManager, 'hideByName').mockImplementation(name => void shown.delete(name));
  vi.spyOn(sdkconst.uiManager, 'getUIDataByName').mockImplementation(name => shown.get(name) ?? null);
  return opened;
}
