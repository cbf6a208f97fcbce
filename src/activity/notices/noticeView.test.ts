import { expect, it } from 'vitest';
import { startClient } from '../../../test/support/client';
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
