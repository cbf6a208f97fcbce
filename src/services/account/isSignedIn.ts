import { sdkconst } from '../../framework/sdkconst';
import { networkNewMgr, NetworkState } from '../../network/NetworkNewManager';

/** The server is there, and no login is missing or waits for its answer. */
export function isLineOpen(): boolean {
  const { isLoginMissing, isSigningIn } = sdkconst.networkMgr;
  return networkNewMgr.getState() === NetworkState.Connected && !isLoginMissing && !isSigningIn;
}

/** Whether the server takes the player's requests just now. */
export const isSignedIn = (): boolean => sdkconst.userinfo.userId !== '' && isLineOpen();
