import { ShareMgr } from '../activity/ShareMgr';
import { debugMgr } from '../debug/DebugMgr';
import { FaceMgr } from '../mahjong/table/FaceMgr';
import { DecoBridge } from '../shop/deco/DecoBridge';
import { LauchMgr } from './LauchMgr';
import { NewUserGuideMgr } from './guide/NewUserGuideMgr';

const launchMgr = new LauchMgr();

/** What the hall starts once and others reach through it. */
export const Mgr = {
  launchMgr,
  shareMgr: new ShareMgr(() => launchMgr.getDiyOrgId()),
  newUserGuideMgr: new NewUserGuideMgr(),
  faceMgr: FaceMgr.Instance,
  debugMgr,

  init(): void {
    Mgr.launchMgr.init();
    Mgr.shareMgr.init();
    Mgr.newUserGuideMgr.init();
    DecoBridge.init();
    Mgr.debugMgr.init();
  },
};
