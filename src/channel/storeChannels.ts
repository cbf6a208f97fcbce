import { ChannelID } from '../framework/ChannelID';
import { StoreChannel } from './android/StoreChannel';
import { registerCallbackObjects } from './bridges';
import { HuaweiChannel } from './huawei/HuaweiChannel';
import { OfficialChannel } from './official/OfficialChannel';
import { channelClasses } from './SDKManager';
import { WXChannel } from './wx/WXChannel';

/* What the game needs inside an app or a mini-game, and no browser has to load. Import it before the channel is made. */

for (const store of [ChannelID.Oppo, ChannelID.Vivo, ChannelID.Honor, ChannelID.Mi]) channelClasses.set(store, StoreChannel);
channelClasses.set(ChannelID.WeChat, WXChannel);
channelClasses.set(ChannelID.Huawei, HuaweiChannel);
channelClasses.set(ChannelID.Official, OfficialChannel);
registerCallbackObjects();
