import { LauchMgr } from './LauchMgr';
import { NewUserGuideMgr } from './guide/NewUserGuideMgr';

/** What the hall starts once and others reach through it. */
export const Mgr = {
  launchMgr: new LauchMgr(),
  newUserGuideMgr: new NewUserGuideMgr(),

  init(): void {
    Mgr.launchMgr.init();
    Mgr.newUserGuideMgr.init();
  },
};
