import { type ActivityId, ActivityStatus } from '../def/ActivityDef';

/** An activity in the server's list. */
export interface ActBrief {
  activity_id: number;
  name: string;
  status: number;
  /** Seconds as decimal text, empty for one without an end. */
  end_ts: string;
}

/** What the client knows of one activity. */
export interface ActivityDataRecord {
  status: ActivityStatus;
  /** The last panel, written by the activity's window. */
  data: unknown;
  /** ms */
  lastUpdateTime: number;
}

/** What is special about an activity outside its window. */
export abstract class BaseActivityRule {
  abstract readonly activityId: ActivityId;

  initActivityData(): ActivityDataRecord {
    return { status: ActivityStatus.NOT_ACTIVATED, data: null, lastUpdateTime: 0 };
  }

  syncStatusFromServer(record: ActivityDataRecord, status: ActivityStatus): ActivityDataRecord {
    return { ...record, status };
  }

  onRewardClaimed(record: ActivityDataRecord, _answer: Record<string, unknown>): ActivityDataRecord {
    return record;
  }

  /** Whether the hall should open the activity's window by itself now. */
  shouldShowPopup?(record: ActivityDataRecord | undefined, brief: ActBrief | undefined): boolean;
  /** The hall has opened it. */
  onPopupShown?(): void;
  /** A window in place of the usual one. */
  getPopupPrefabName?(record: ActivityDataRecord | undefined, brief: ActBrief | undefined): string | undefined;
}
