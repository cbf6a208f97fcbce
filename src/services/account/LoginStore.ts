import { StorageUtil } from '../../framework/utils/StorageUtil';
import { host } from '../../host';

const TOKEN = 'app_login_token';
const PROVIDER = 'app_login_identity_provider';
const OPEN_ID = 'app_login_openid';
const UNION_ID = 'app_login_unionid';

export interface LoginIdentity {
  provider: '' | 'wechat_app' | 'vivo';
  openId: string;
  unionId: string;
}

/** What the device keeps of a login: the token for the next start and the store identity that goes with it. */
export const loginStore = {
  getToken: (): string => StorageUtil.getLocalData(TOKEN, ''),

  /** A login without a new token keeps the old one. */
  saveToken(token: string | undefined): void {
    if (token) StorageUtil.setLocalData(TOKEN, token);
  },

  getIdentity: (): LoginIdentity => ({
    provider: StorageUtil.getLocalData(PROVIDER, '') as LoginIdentity['provider'],
    openId: StorageUtil.getLocalData(OPEN_ID, ''),
    unionId: StorageUtil.getLocalData(UNION_ID, ''),
  }),

  saveIdentity({ provider, openId, unionId }: LoginIdentity): void {
    StorageUtil.setLocalData(PROVIDER, provider);
    if (openId) StorageUtil.setLocalData(OPEN_ID, openId);
    if (unionId) StorageUtil.setLocalData(UNION_ID, unionId);
  },

  clearIdentity(): void {
    for (const key of [PROVIDER, OPEN_ID, UNION_ID]) host.storage.remove(key);
  },

  clear(): void {
    host.storage.remove(TOKEN);
    loginStore.clearIdentity();
  },
};
