import { host } from '../../host';

/** Keys that are the only way back into an account made on this device. */
const ACCOUNT_KEY = /_account_unique_id/;

/** Empties the device's storage but for the accounts made on it. */
export function clearStorage(): void {
  for (const key of host.storage.keys()) if (!ACCOUNT_KEY.test(key)) host.storage.remove(key);
}

/** Makes the game start as if it were new. The mini-game platform asks first, drops its cached files too and closes the game. */
export async function repair(): Promise<void> {
  if (!host.miniGame) return clearStorage();
  const confirmed = await host.showModal({
    title: '提示',
    content: '您确定要一键修复吗？修复后请重启手机，从最近使用的小程序中打开。',
    confirmText: '确定',
    cancelText: '取消',
  });
  if (!confirmed) return;
  const folder = `${host.files.userFolder}/gamecaches`;
  try {
    console.log('target', await host.files.list(folder));
    await host.files.remove(folder);
    console.log('target', await host.files.list(folder));
  } catch (error) {
    console.error('The cached files could not be removed:', error);
  }
  clearStorage();
  host.exit();
}
