import { sdkconst } from '../framework/sdkconst';
import { ActivityDataService } from './ActivityDataService';
import { ActivityMgr } from './ActivityMgr';
import { BankruptGiftPopupController } from './bankrupt/BankruptGiftPopupController';
import { ActivityPopupMgr } from './popups/ActivityPopupMgr';
import { activityRules } from './rules/rules';

/** Starts the activities; runs once, before anybody signs in. */
export function ActivityInit(isDiyMatch: () => boolean): void {
  for (const rule of activityRules) ActivityMgr.getInstance().register(rule);
  ActivityDataService.getInstance().init();
  sdkconst.activityPopups = ActivityPopupMgr.create(isDiyMatch);
  sdkconst.bankruptGift = BankruptGiftPopupController.getInstance();
}
