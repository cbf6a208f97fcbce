import { sdkconst } from '../../framework/sdkconst';
import { networkNewMgr, NetworkState } from '../../network/NetworkNewManager';

/** Whether the server takes the player's requests just now. */
export const isSignedIn = (): boolean =>
  sdkconst.userinfo.userId !== '' &&
  networkNewMgr.getState() === NetworkState.Connected &&
  !sdkconst.sdkMgr.channel.getLogin()?.isWaitingServerAck();
