import { host } from '../../host';

/** Opens a web page outside the game; false when that can't be done. HarmonyOS may still tell later that it failed. */
export function openPage(address: string): boolean {
  if (host.native?.os !== 'harmony') return host.openUrl(address);
  try {
    if (!host.harmony) throw new Error('no message port');
    host.harmony.postMessage('openExternalUrl', address);
    return true;
  } catch (error) {
    console.error('openExternalUrl failed', error);
    return false;
  }
}
