import type { ChannelID } from '../../framework/ChannelID';
import { host } from '../../host';
import { NetworkState, networkNewMgr } from '../../network/NetworkNewManager';
import { BaseChannel } from '../BaseChannel';
import { OfficialLogin } from './OfficialLogin';

/** The game's own app on Android and iOS. */
export class OfficialChannel extends BaseChannel {
  constructor(channelID: ChannelID) {
    super(channelID);
    this._loginUnit = new OfficialLogin();
  }

  /** A login that waited while another app was in front goes on. Who is in the game already is signed in again by his connection. */
  override init(): void {
    super.init();
    host.on('show', () => {
      const login = this.getLogin()!;
      if (networkNewMgr.getState() === NetworkState.Connected && !login.hasPlayer) login.login();
    });
  }
}
