import type { ChannelID } from '../framework/ChannelID';
import { BaseChannel } from './BaseChannel';
import { WebLogin } from './WebLogin';

/** The game in a browser. */
export class WebChannel extends BaseChannel {
  constructor(channelID: ChannelID) {
    super(channelID);
    this._loginUnit = new WebLogin();
  }
}
