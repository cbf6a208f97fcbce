import { beforeEach, describe, expect, it, vi } from 'vitest';
import { startClient } from '../../../test/support/client';
import { sdkconst } from '../../framework/sdkconst';
import { HeadlessHost, setHost } from '../../host';
import { CustomerService } from './CustomerService';

describe('customer service', () => {
  let device: HeadlessHost;
  let client: ReturnType<typeof startClient>;

  beforeEach(() => {
    device = new HeadlessHost();
    device.native = { os: 'ios', call: () => undefined };
    setHost(device);
    client = startClient();
    sdkconst.userinfo.userId = '57';
  });

  const answer = { identifier: '57', identifier_hash: 'signed', nickname: '小 明', avatar: 'https://a.b/c.png', channel: 'ios' };

  it.each([
    ['https://cs.example/chat', 'https://cs.example/chat?identifier=57&hmac=signed&nickname=%E5%B0%8F%20%E6%98%8E'],
    ['https://cs.example/chat?a=1#top', 'https://cs.example/chat?a=1&identifier=57&hmac=signed&nickname=%E5%B0%8F%20%E6%98%8E'],
    ['   ', null],
    ['javascript:alert(1)', null],
  ])('opens the page "%s" once', (h5_url, page) => {
    const log = vi.spyOn(console, 'log');
    CustomerService.open();
    CustomerService.open();
    expect(client.sent).toHaveLength(1);
    client.say('cproto.CsTokenAck', { ...answer, h5_url });
    client.say('cproto.CsTokenAck', { ...answer, h5_url });
    if (page) {
      expect(device.openedUrls).toHaveLength(1);
      expect(device.openedUrls[0].startsWith(page)).toBe(true);
      expect(device.openedUrls[0].endsWith('#top')).toBe(h5_url.endsWith('#top'));
    } else expect([device.openedUrls, client.toasts]).toEqual([[], ['客服暂不可用']]);
    expect(JSON.stringify(log.mock.calls)).not.toContain('signed');
  });

  it('lets the HarmonyOS app open the page', () => {
    const posted: string[][] = [];
    device.native = { os: 'harmony', call: () => undefined };
    device.harmony = { postMessage: (...message) => void posted.push(message) };
    CustomerService.open();
    client.say('cproto.CsTokenAck', { ...answer, h5_url: 'https://cs.example' });
    client.wait(8001);
    expect([posted, client.toasts]).toEqual([[['openExternalUrl', expect.stringMatching(/^https:\/\/cs\.example\?identifier=57/)]], []]);
  });

  it('gives up when no answer comes, and may be asked again after an error', () => {
    CustomerService.open();
    client.say('cproto.ErrorAck', { code: 1 });
    CustomerService.open();
    expect(client.sent).toHaveLength(2);
    client.wait(8001);
    client.say('cproto.CsTokenAck', { ...answer, h5_url: 'https://cs.example' });
    expect([device.openedUrls, client.toasts]).toEqual([[], ['客服暂不可用']]);
  });

  it('asks a stranger to sign in first', () => {
    sdkconst.userinfo.userId = '';
    CustomerService.open();
    expect([client.sent, client.toasts]).toEqual([[], ['请先登录']]);
  });
});
