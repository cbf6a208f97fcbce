import type { ActBrief, ActivityDataRecord, BaseActivityRule } from './rules/BaseActivityRule';

/** What the client knows of all activities. */
export class ActivityMgr {
  private static instance: ActivityMgr | null = null;
  /** Null until a player's first list has come. */
  private briefs: Map<number, ActBrief> | null = null;
  private readonly rules = new Map<number, BaseActivityRule>();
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

  register(rule: BaseActivityRule): void {
    this.rules.set(rule.activityId, rule);
  }

  getRule(activityId: number): BaseActivityRule | undefined {
    return this.rules.get(activityId);
  }

  getActivityData(activityId: number): ActivityDataRecord | undefined {
    return this.records.get(activityId);
  }

  setActivityData(activityId: number, record: ActivityDataRecord): void {
    this.records.set(activityId, record);
  }
}
