import { ChannelID } from '../../src/framework/ChannelID';
import type { HeadlessHost, NativeBridge } from '../../src/host';
import type { CallbackObjects } from '../../src/channel/bridges';

/** A store's side of the bridge: it notes what the game asks for, and a test lets it answer when it likes, if at all. */
export interface TestStore {
  name: string;
  channel: ChannelID;
  /** Makes the device one of this store. `asked` gets a line for every login that the store is asked for. */
  install(device: HeadlessHost, asked: string[]): void;
  /** Object through which the store answers; null for the mini-game platform, which calls back. */
  callbacks: Exclude<keyof CallbackObjects, 'AppleIAPBridge'> | null;
  credential: Record<string, string>;
  request: [name: string, fields: Record<string, unknown>];
  answer: string;
}

const OFFICIAL = 'game';

const bridge = (os: NativeBridge['os'], store: string, asked: string[]): NativeBridge => ({
  os,
  call(className, method, _signature, ...texts) {
    if (method === 'login') return void asked.push([className, ...texts].join(' '));
    if (className !== 'ChannelHelper') return false;
    return method === 'getPackageName' ? store : method === 'isOfficialChannel' && store === OFFICIAL;
  },
});

const android = (suffix: string) => (device: HeadlessHost, asked: string[]) => {
  device.native = bridge('android', OFFICIAL + suffix, asked);
};

export const testStores: TestStore[] = [
  {
    name: 'Oppo',
    channel: ChannelID.Oppo,
    install: android('.nearme.gamecenter'),
    callbacks: 'OppoSDKBridge',
    credential: { Token: 'secret-1', sso_id: 'secret-2' },
    request: ['cproto.OppoLoginReq', { token: 'secret-1', sso_id: 'secret-2', invite_code: '' }],
    answer: 'cproto.OppoLoginAck',
  },
  {
    name: 'Vivo',
    channel: ChannelID.Vivo,
    install: android('.vivo'),
    callbacks: 'VivoSDKBridge',
    credential: { openid: 'secret-1', authToken: 'secret-2' },
    request: ['cproto.VivoLoginReq', { openid: 'secret-1', auth_token: 'secret-2', invite_code: '' }],
    answer: 'cproto.VivoLoginAck',
  },
  {
    name: 'Honor',
    channel: ChannelID.Honor,
    install: android('.honor'),
    callbacks: 'HonorSDKBridge',
    credential: { unionToken: 'secret-1' },
    request: ['cproto.HonorLoginReq', { union_token: 'secret-1', invite_code: '' }],
    answer: 'cproto.HonorLoginAck',
  },
  {
    name: 'Mi',
    channel: ChannelID.Mi,
    install: android('.mi'),
    callbacks: 'MiSDKBridge',
    credential: { uid: 'secret-1', session: 'secret-2' },
    request: ['cproto.MiLoginReq', { uid: 'secret-1', session_id: 'secret-2', invite_code: '' }],
    answer: 'cproto.MiLoginAck',
  },
  {
    name: 'HarmonyOS',
    channel: ChannelID.Huawei,
    install(device, asked) {
      device.native = bridge('harmony', '', asked);
      device.harmony = { postMessage: name => void (name === 'huaweiLogin' && asked.push(name)) };
    },
    callbacks: 'HuaweiSDKBridge',
    credential: { code: 'secret-1', game_player_id: 'secret-2' },
    request: ['cproto.HwLoginReq', { authorization_code: 'secret-1', game_player_id: 'secret-2', team_player_id: '', invite_code: '' }],
    answer: 'cproto.HwLoginAck',
  },
  {
    name: 'official app, WeChat',
    channel: ChannelID.Official,
    install: (device, asked) => void (device.native = bridge('ios', '', asked)),
    callbacks: 'WeChatSDKBridge',
    credential: { code: 'secret-1' },
    request: ['cproto.WxAppLoginReq', { code: 'secret-1', invite_code: '', main_game_type: '' }],
    answer: 'cproto.WxAppLoginAck',
  },
];

/** What else the official app signs in with. */
export const otherProviders: TestStore[] = [
  {
    name: 'Apple',
    channel: ChannelID.Official,
    install: (device, asked) => void (device.native = bridge('ios', '', asked)),
    callbacks: 'AppleAuthBridge',
    credential: { identityToken: 'secret-1' },
    request: ['cproto.AppleLoginReq', { identity_token: 'secret-1', nonce: '', invite_code: '', main_game_type: '' }],
    answer: 'cproto.AppleLoginAck',
  },
  {
    name: 'Alipay',
    channel: ChannelID.Official,
    install: android(''),
    callbacks: 'AlipaySDKBridge',
    credential: { authCode: 'secret-1' },
    request: ['cproto.AlipayLoginReq', { auth_code: 'secret-1', invite_code: '', main_game_type: '' }],
    answer: 'cproto.AlipayLoginAck',
  },
];
