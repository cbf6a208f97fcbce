import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it } from 'vitest';
import { startServer } from '../server/server';
import { ManualClock } from '../server/testing/ManualClock';
import { init } from '../src/app/init';
import { openPayments } from '../src/app/openPayments';
import type { WebLogin } from '../src/channel/WebLogin';
import { GameConfig } from '../src/framework/GameConfig';
import { gameUpdate, sdkconst } from '../src/framework/sdkconst';
import { networkNewMgr } from '../src/network/NetworkNewManager';
import { ShopType } from '../src/services/def/ShopDef';
import { parseShopInfo, type ShopGoods } from '../src/shop/goods';
import { fakeWindows } from './support/windows';

async function until(happened: () => unknown): Promise<void> {
  while (!happened()) {
    gameUpdate();
    await new Promise(setImmediate);
  }
}

it('buys sycee in a browser, where the order counts as paid after a moment', async () => {
  const dataDir = await mkdtemp(join(tmpdir(), 'purchase-'));
  const clock = new ManualClock();
  const lines: string[] = [];
  const server = await startServer({ port: 0, dataDir, clock, log: (_area, text) => lines.push(text) });
  GameConfig.WS_PROD = `ws://127.0.0.1:${server.port}/ws`;
  GameConfig.OpenLog = false;
  try {
    openPayments();
    init();
    fakeWindows();
    let goods: ShopGoods[] | null = null;
    sdkconst.msgCenter.on('view:cproto.ShopAck', {}, ({ shopInfo }: { shopInfo: string }) => (goods = parseShopInfo(shopInfo)));
    sdkconst.networkMgr.connect();
    await until(() => networkNewMgr.wssState());
    (sdkconst.sdkMgr.channel.getLogin() as WebLogin).register('buyer', 'geheim-123');
    await until(() => sdkconst.userinfo.userId);
    const { sycee } = sdkconst.userinfo;

    sdkconst.accountSystem.ShopReq(ShopType.Sycee);
    await until(() => goods);
    const { ID, Name } = goods![1]!;
    sdkconst.accountSystem.PurchaseReq(ShopType.Sycee, ID, false);
    await until(() => server.lobby.find(sdkconst.userinfo.userId)?.orders);
    expect([Name, sdkconst.userinfo.sycee]).toEqual(['120元宝', sycee]);
    await until(() => {
      clock.advance(100);
      return sdkconst.userinfo.sycee > sycee;
    });
    expect(sdkconst.userinfo.sycee).toBe(sycee + 120);
    expect(lines.join('\n')).toContain('takes no money');
  } finally {
    networkNewMgr.close();
    await server.close();
    await rm(dataDir, { recursive: true });
  }
});
