import { expect, it, vi } from 'vitest';
import { startClient } from '../../../test/support/client';
import { Texture } from '../../engine';
import { sdkconst } from '../../framework/sdkconst';
import { mount } from '../../framework/ui/testing/mount';
import notice from './noticeView.prefab';

it.each([
  ['今晚维护', ''],
  ['', 'https://a.example/b.png'],
  ['今晚维护', 'https://a.example/b.png'],
])('tells “%s” and shows “%s”', (text, image) => {
  startClient();
  const { parts } = mount(notice, { text, image });
  expect([parts.text.node.active && parts.text.string, parts.image.node.active]).toEqual([text || false, !!image]);
});

it('tells nothing beside the picture of the notice before', () => {
  startClient();
  vi.spyOn(sdkconst.assetManager, 'loadRemote').mockImplementation((url, _options, done) => {
    if (url.endsWith('a.png')) done(null, new Texture('a', 100, 50, null));
  });
  const { view, parts } = mount(notice, { text: '今晚维护', image: 'https://a.example/a.png' });
  const height = () => parts.image.node.height;
  const before = height();
  view.show({ text: '新年快乐', image: 'https://a.example/b.png' });
  expect([before, height(), parts.image.spriteFrame]).toEqual([350, 0, null]);
});
