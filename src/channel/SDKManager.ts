import { ChannelID } from '../framework/ChannelID';
import { sdkconst } from '../framework/sdkconst';
import { UIStateType, type UIStateData } from '../framework/ui/UIEnum';
import type { BaseChannel } from './BaseChannel';
import { WebChannel } from './WebChannel';

declare module '../framework/sdkconst' {
  interface Services {
    sdkMgr: SDKManager;
  }
}

type ChannelClass = new (channelID: ChannelID) => BaseChannel;

/** Browsers need no other; `storeChannels` adds its own. */
export const channelClasses = new Map<ChannelID, ChannelClass>([
  [ChannelID.Develop, WebChannel],
  [ChannelID.Web, WebChannel],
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
    const Channel = channelClasses.get(channelID);
    if (!Channel) throw new Error(`ChannelID ${channelID} 未注册`);
    this._channel = new Channel(channelID);
    this._channel.init();
  }

  get channel(): BaseChannel {
    return this._channel!;
  }
}
