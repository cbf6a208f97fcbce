import { sdkconst } from '../../framework/sdkconst';
import { networkNewMgr, NetworkState } from '../../network/NetworkNewManager';

/** There is a connection, and no login waits for its answer over it. */
export const isLineOpen = (): boolean => networkNewMgr.getState() === NetworkState.Connected && !sdkconst.networkMgr.isSigningIn;

/** Whether the server takes the player's requests just now. */
export const isSignedIn = (): boolean => sdkconst.userinfo.userId !== '' && isLineOpen();
