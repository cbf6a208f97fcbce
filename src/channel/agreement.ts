import { settings } from '../framework/settings';
import { sdkconst } from '../framework/sdkconst';
import { StorageUtil } from '../framework/utils/StorageUtil';
import { host } from '../host';

export const LoginEvent = {
  /** The player has accepted privacy policy and service agreement. */
  AgreeAll: 'Login_Event_AgreeAll',
} as const;

declare module '../framework/event/payloads' {
  interface EventPayloads {
    [LoginEvent.AgreeAll]: void;
  }
}

const AGREED = 'login_agreed';

/** Whether nobody may sign in on this device before he has agreed. The mini-game platform asks its players itself. */
export const mustAgree = (): boolean =>
  !host.miniGame && Boolean(settings.privacyPolicy || settings.serviceAgreement) && !StorageUtil.getLocalData(AGREED, false);

export function agree(): void {
  StorageUtil.setLocalData(AGREED, true);
  sdkconst.msgCenter.notify(LoginEvent.AgreeAll);
}
