import { host } from '../host';
import { ChannelID } from './ChannelID';
import { settings } from './settings';

/** The running channel as the server knows it. */
export interface PlatformInfo {
  channel: string;
  app: boolean;
}

/** How the channel layer tells which store this build came from. */
export interface ChannelDetection {
  detectChannel(): ChannelID;
  resetChannelCache(): void;
}

const STORE_NAMES: Partial<Record<ChannelID, string>> = {
  [ChannelID.Oppo]: 'oppo_mj',
  [ChannelID.Huawei]: 'huawei_mj',
  [ChannelID.Vivo]: 'vivo_mj',
  [ChannelID.Honor]: 'honor_mj',
  [ChannelID.Mi]: 'mi_mj',
};

/** The configuration compiled into this build. */
export class GameConfig {
  static Version = '1.3.17.6';
  static Env = 'env_product';
  /** Logs to the console; the socket layer, queue and managers write their own lines only while it is set. */
  static OpenLog = true;
  /** Whole message bodies instead of previews. */
  static OpenLogVerbose = false;
  /** Posts error lines to the chat-bot webhook of the settings, where there is one. */
  static ReportErrorToFeishu = settings.errorReportHook !== '';

  static WS_PROD = settings.serverAddress;
  static WS_DEV = settings.serverAddress;

  /** Set at start-up, before anything asks for the channel. */
  static detection: ChannelDetection = { detectChannel: () => ChannelID.Web, resetChannelCache: () => {} };
  static channel_: ChannelID | null = null;

  static get Channel(): ChannelID {
    return (GameConfig.channel_ ??= GameConfig.detection.detectChannel());
  }

  static refreshChannel(): void {
    GameConfig.detection.resetChannelCache();
    GameConfig.channel_ = GameConfig.detection.detectChannel();
  }

  /** Whether the official Android build runs in its development environment. */
  static useDevEnvironment(): boolean {
    if (GameConfig.Channel !== ChannelID.Official || host.native?.os !== 'android') return false;
    try {
      return Boolean(host.native.call('WeChatSDKBridge', 'isDevEnvironment', '()Z'));
    } catch (error) {
      console.warn('[GameConfig] read DEV_ENV failed, fallback to production', error);
      return false;
    }
  }

  static get WebSocketUrl(): string {
    if (GameConfig.useDevEnvironment()) console.warn('[GameConfig] Android official dev environment', GameConfig.WS_DEV);
    return GameConfig.WS_PROD;
  }

  static get platform(): PlatformInfo {
    const channel = GameConfig.Channel;
    if (channel === ChannelID.WeChat) return { channel: host.device().os === 'ios' ? 'wx_ios_mj' : 'wx_mj', app: true };
    if (channel === ChannelID.Official) return { channel: host.native?.os === 'ios' ? 'ios_mj' : 'tqzen_mj', app: true };
    const store = STORE_NAMES[channel];
    return store ? { channel: store, app: true } : { channel: 'wx_mj', app: false };
  }
}
