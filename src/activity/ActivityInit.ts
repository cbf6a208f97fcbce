import { sdkconst } from '../framework/sdkconst';
import { ActivityDataService } from './ActivityDataService';
import { ActivityMgr } from './ActivityMgr';
import { BankruptGiftPopupController } from './bankrupt/BankruptGiftPopupController';
import { ActivityPopupMgr } from './popups/ActivityPopupMgr';
import * as rules from './rules/rules';

const RULES = [
  rules.BankruptGiftRule,
  rules.SpecialGiftpackRule,
  rules.IcebreakerRule,
  rules.InviteGiftRule,
  rules.NewUserLoginRule,
  rules.LuckyWheelRule,
  rules.ShareRedPacketRule,
  rules.LuckySignRule,
  rules.MealCheckinRule,
  rules.WelfareSevenDayRule,
  rules.PiggyBankRule,
  rules.activityDailyTaskRule,
  rules.NewUserGiftRule,
];

/** Starts the activities; runs once, before anybody signs in. */
export function ActivityInit(isDiyMatch: () => boolean): void {
  for (const Rule of RULES) ActivityMgr.getInstance().register(new Rule());
  ActivityDataService.getInstance().init();
  sdkconst.activityPopups = ActivityPopupMgr.create(isDiyMatch);
  sdkconst.bankruptGift = BankruptGiftPopupController.getInstance();
}
