/** Keys of the device's local storage that several places share. */
export enum StorageKeyDef {
  ScopeUserInfo = 'ScopeUserInfo',
  /** Organisation whose matches a launch link led to. */
  DiyOrgId = 'DiyOrgId',
}
