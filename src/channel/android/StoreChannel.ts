import { ChannelID } from '../../framework/ChannelID';
import { BaseChannel } from '../BaseChannel';
import { HonorLogin, MiLogin, OppoLogin, VivoLogin } from './stores';

const logins = {
  [ChannelID.Oppo]: OppoLogin,
  [ChannelID.Vivo]: VivoLogin,
  [ChannelID.Honor]: HonorLogin,
  [ChannelID.Mi]: MiLogin,
};

/** One of the Android stores, which differ in their login alone. */
export class StoreChannel extends BaseChannel {
  constructor(channelID: ChannelID) {
    super(channelID);
    this._loginUnit = new logins[channelID as keyof typeof logins]();
  }
}
