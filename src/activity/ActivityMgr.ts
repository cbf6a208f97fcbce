import { ActivityStatus } from './def/ActivityDef';
import type { ActBrief, ActivityDataRecord, ActivityRule } from './rules/ActivityRule';

/** What the client knows of all activities. */
export class ActivityMgr {
  private static instance: ActivityMgr | null = null;
  /** Null until a player's first list has come. */
  private briefs: Map<number, ActBrief> | null = null;
  private readonly rules = new Map<number, ActivityRule>();
  private records = new Map<number, ActivityDataRecord>();

  static getInstance(): ActivityMgr {
    return (this.instance ??= new ActivityMgr());
  }

  get hasList(): boolean {
    return this.briefs !== null;
  }

  /** Another player has signed in. */
  forgetPlayer(): void {
    this.briefs = null;
    this.records = new Map();
  }

  setActBriefs(acts: readonly ActBrief[]): void {
    this.briefs = new Map(acts.map(act => [act.activity_id, act]));
  }

  getActBrief(activityId: number): ActBrief | undefined {
    return this.briefs?.get(activityId);
  }

  /** As the server's list has it. */
  statusOf(activityId: number): ActivityStatus {
    return this.getActBrief(activityId)?.status ?? ActivityStatus.NOT_ACTIVATED;
  }

  /** Something waits to be collected, in one of these activities or in any at all. */
  hasRedDot(activityIds: readonly number[] = [...(this.briefs?.keys() ?? [])]): boolean {
    return activityIds.some(id => this.statusOf(id) === ActivityStatus.CAN_CLAIM_REWARD);
  }

  register(rule: ActivityRule): void {
    this.rules.set(rule.activityId, rule);
  }

  getRule(activityId: number): ActivityRule | undefined {
    return this.rules.get(activityId);
  }

  getActivityData(activityId: number): ActivityDataRecord | undefined {
    return this.records.get(activityId);
  }

  /** What isn't given stays as it is. */
  setActivityData(activityId: number, record: Partial<ActivityDataRecord>): void {
    const before = this.records.get(activityId) ?? { status: ActivityStatus.NOT_ACTIVATED, data: null };
    this.records.set(activityId, { ...before, ...record });
  }
}
