import { ActivityMgr } from './ActivityMgr';
import type { ActivityDataRecord } from './rules/BaseActivityRule';

/** Gives windows the record that they write their panel into. */
export class ActivityService {
  private static instance: ActivityService | null = null;

  static getInstance(): ActivityService {
    return (this.instance ??= new ActivityService());
  }

  /** A new record when there is none yet; undefined for an activity without a rule. */
  getActivityData(activityId: number): ActivityDataRecord | undefined {
    const activities = ActivityMgr.getInstance();
    return activities.getActivityData(activityId) ?? activities.getRule(activityId)?.initActivityData();
  }
}
