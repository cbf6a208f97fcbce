import { NewUserGuideMgr } from './guide/NewUserGuideMgr';

/** What the hall starts once and others reach through it. */
export const Mgr = {
  newUserGuideMgr: new NewUserGuideMgr(),

  init(): void {
    Mgr.newUserGuideMgr.init();
  },
};
