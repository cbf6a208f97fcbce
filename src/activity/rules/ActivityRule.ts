import type { ActivityId, ActivityStatus } from '../def/ActivityDef';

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
}

/** What is special about an activity outside its window. */
export interface ActivityRule {
  readonly activityId: ActivityId;
  /** Whether the hall should open the activity's window by itself now. */
  shouldShowPopup?(status: ActivityStatus | undefined, brief: ActBrief | undefined): boolean;
  /** The hall has opened it. */
  onPopupShown?(): void;
}
