import { ChannelID } from '../framework/ChannelID';
import { settings } from '../framework/settings';
import { host, type NativeBridge } from '../host';

type AndroidStore = ChannelID.Oppo | ChannelID.Vivo | ChannelID.Honor | ChannelID.Mi | ChannelID.Official;

interface StoreMark {
  channel: AndroidStore;
  /** Native class and method that know whether this build came from the store. */
  className: string;
  method: string;
  isPackage(name: string): boolean;
}

const OFFICIAL_PACKAGE_ID = settings.officialPackageId;
const endsWith = (suffix: string) => (name?: string) => name?.endsWith(suffix) ?? false;
export const matchOppoPackageSuffix = endsWith('.nearme.gamecenter');
export const matchVivoPackageSuffix = endsWith('.vivo');
export const matchHonorPackageSuffix = endsWith('.honor');
export const matchMiPackageSuffix = endsWith('.mi');

/** The stores of Android in the order in which they are asked. */
const STORES: StoreMark[] = [
  { channel: ChannelID.Oppo, className: 'OppoSDKBridge', method: 'isOppoChannel', isPackage: matchOppoPackageSuffix },
  { channel: ChannelID.Vivo, className: 'VivoSDKBridge', method: 'isVivoChannel', isPackage: matchVivoPackageSuffix },
  { channel: ChannelID.Honor, className: 'HonorSDKBridge', method: 'isHonorChannel', isPackage: matchHonorPackageSuffix },
  { channel: ChannelID.Mi, className: 'MiSDKBridge', method: 'isMiChannel', isPackage: matchMiPackageSuffix },
  {
    channel: ChannelID.Official,
    className: 'ChannelHelper',
    method: 'isOfficialChannel',
    isPackage: name => name !== '' && name === OFFICIAL_PACKAGE_ID,
  },
];

/** Native classes that know the package's name, the surest first. */
const PACKAGE_SOURCES = ['ChannelHelper', 'OppoSDKBridge', 'VivoSDKBridge', 'HonorSDKBridge', 'MiSDKBridge'];

let detected: ChannelID | null = null;
const isStore = new Map<AndroidStore, boolean>();

const android = (): NativeBridge | null => (host.native?.os === 'android' ? host.native : null);

/** Name of the Android package; empty elsewhere. */
export function getAndroidPackageName(): string {
  const native = android();
  for (const className of native ? PACKAGE_SOURCES : []) {
    try {
      const name = native!.call(className, 'getPackageName', '()Ljava/lang/String;');
      if (name) return String(name);
    } catch (error) {
      console.warn(`[ChannelUtil] ${className}.getPackageName failed`, error);
    }
  }
  return '';
}

function askStore({ channel, className, method, isPackage }: StoreMark): boolean {
  const native = android();
  if (!native) return false;
  const known = isStore.get(channel);
  if (known !== undefined) return known;
  let answer = false;
  try {
    answer = Boolean(native.call(className, method, '()Z'));
  } catch (error) {
    console.warn(`[ChannelUtil] ${method} native call failed`, error);
  }
  if (!answer && isPackage(getAndroidPackageName())) {
    console.warn(`[ChannelUtil] ${method}: told by the package`);
    answer = true;
  }
  isStore.set(channel, answer);
  return answer;
}

const isAndroidStore = (channel: AndroidStore) => (): boolean => askStore(STORES.find(store => store.channel === channel)!);

export const isOppoAndroidChannel = isAndroidStore(ChannelID.Oppo);
export const isVivoAndroidChannel = isAndroidStore(ChannelID.Vivo);
export const isHonorAndroidChannel = isAndroidStore(ChannelID.Honor);
export const isMiAndroidChannel = isAndroidStore(ChannelID.Mi);
export const isOfficialAndroidChannel = isAndroidStore(ChannelID.Official);
export const isHuaweiChannel = (): boolean => host.native?.os === 'harmony';
export const isOfficialIosChannel = (): boolean => host.native?.os === 'ios';
/** The official app on a phone. */
export const isOfficialNativeChannel = (): boolean => isOfficialAndroidChannel() || isOfficialIosChannel();

function detectAndroid(): ChannelID {
  const name = getAndroidPackageName();
  const byPackage = STORES.find(store => store.isPackage(name));
  if (byPackage) isStore.set(byPackage.channel, true);
  const store = byPackage ?? STORES.find(askStore);
  if (!store) console.error('[ChannelUtil] android native unknown channel, package=' + name);
  else console.log('[ChannelUtil] detected', ChannelID[store.channel], name);
  return store?.channel ?? ChannelID.Web;
}

function detect(): ChannelID {
  if (host.miniGame) return ChannelID.WeChat;
  if (isHuaweiChannel()) return ChannelID.Huawei;
  if (android()) return detectAndroid();
  return isOfficialIosChannel() ? ChannelID.Official : ChannelID.Web;
}

/** The store this build came from; found out once. */
export const detectChannel = (): ChannelID => (detected ??= detect());

export function resetChannelCache(): void {
  detected = null;
  isStore.clear();
}
