import { beforeEach, expect, it } from 'vitest';
import { director, node } from '../../engine';
import { sdkconst } from '../sdkconst';
import { BaseWindow } from './BaseView';
import { TestScreen } from './testing/testScreen';
import { view } from './view';

let screen: TestScreen;
let opened: number;

class Dialog extends BaseWindow {
  override onOpenOver() {
    opened++;
  }
}

const dialog = view('dialog', Dialog, () => node('root', {}, [node('sheet')]));
const rest = () => {
  for (let i = 0; i < 10; i++) director.tick(0.1);
};

beforeEach(() => {
  screen = new TestScreen();
  opened = 0;
});

it('keeps a window that is opened again while it fades out', async () => {
  const name = screen.add(dialog, 'dialog');
  const shown = (await screen.open(name))!;
  rest();
  shown.getComponent(Dialog)!._clickToHide();
  director.tick(0.05);
  expect(shown.opacity).toBeLessThan(255);
  expect(await screen.open(name)).toBe(shown);
  rest();
  expect([sdkconst.uiManager.hasInView(name), shown.opacity, shown.getChildByName('sheet')!.scale, opened]).toEqual([true, 255, 1, 1]);
});

it('shows a kept window again in full, though it was closed in the middle of a movement or out of sight', async () => {
  const name = screen.add(dialog, 'dialog');
  const shown = (await screen.open(name))!;
  director.tick(0.05);
  shown.active = false;
  sdkconst.uiManager.hideByName(name);
  rest();
  expect(await screen.open(name)).toBe(shown);
  rest();
  expect([shown.activeInHierarchy, shown.opacity, opened]).toEqual([true, 255, 1]);
});

it('closes by a tap beside it, but not by the second tap on what opened it', async () => {
  const name = screen.add(
    view('closable', Dialog, () => node('root', {}, [node('mask'), node('sheet', {}, [node('closeBtn')])])),
    'closable',
  );
  const shown = (await screen.open(name))!;
  const tapBeside = () => {
    shown.getChildByName('mask')!.emit('click');
    rest();
    return sdkconst.uiManager.hasInView(name);
  };
  expect(tapBeside()).toBe(true);
  expect(tapBeside()).toBe(false);
});
