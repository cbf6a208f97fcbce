import { ChannelID } from '../framework/ChannelID';
import { sdkconst } from '../framework/sdkconst';
import { UIStateType, type UIStateData } from '../framework/ui/UIEnum';
import { StoreChannel } from './android/StoreChannel';
import type { BaseChannel } from './BaseChannel';
import { registerCallbackObjects } from './bridges';
import { HuaweiChannel } from './huawei/HuaweiChannel';
import { OfficialChannel } from './official/OfficialChannel';
import { WebChannel } from './WebChannel';
import { WXChannel } from './wx/WXChannel';

declare module '../framework/sdkconst' {
  interface Services {
    sdkMgr: SDKManager;
  }
}

type ChannelClass = new (channelID: ChannelID) => BaseChannel;

const ChannelClassMap = new Map<ChannelID, ChannelClass>([
  [ChannelID.Develop, WebChannel],
  [ChannelID.Web, WebChannel],
  [ChannelID.WeChat, WXChannel],
  [ChannelID.Oppo, StoreChannel],
  [ChannelID.Huawei, HuaweiChannel],
  [ChannelID.Vivo, StoreChannel],
  [ChannelID.Honor, StoreChannel],
  [ChannelID.Mi, StoreChannel],
  [ChannelID.Official, OfficialChannel],
]);

/** Holds the one channel object of the run. */
export class SDKManager {
  private static _instance: SDKManager | null = null;
  private _channel: BaseChannel | null = null;

  static get instance(): SDKManager {
    return (this._instance ??= new SDKManager());
  }

  constructor() {
    sdkconst.msgCenter.on(UIStateType.Open, this, ({ prefabName }: UIStateData) => {
      if (/[Ss]cene\.prefab/.test(prefabName)) this._channel?.callGC();
    });
  }

  init(channelID: ChannelID): void {
    const Channel = ChannelClassMap.get(channelID);
    if (!Channel) throw new Error(`ChannelID ${channelID} 未注册`);
    this._channel = new Channel(channelID);
    registerCallbackObjects();
    this._channel.init();
  }

  get channel(): BaseChannel {
    return this._channel!;
  }
}
