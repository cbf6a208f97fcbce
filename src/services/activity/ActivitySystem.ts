import { ApiMsgEnum, type MessageName } from '../../network/def/ApiMsgEnum';
import { PASSED_ON } from '../../network/def/passedOn';
import type { TypedRequest } from '../../network/ReqEnvelope';
import { Route } from '../def/GameDef';
import { sendRequest } from '../requests';
import { BaseSystem } from '../system/BaseSystem';

declare module '../../framework/sdkconst' {
  interface Services {
    activitySystem: ActivitySystem;
  }
}

/** The wire form of the activities. It knows none of them: their windows build the operations and read the answers. */
export class ActivitySystem extends BaseSystem {
  constructor() {
    super();
    this.init();
  }

  override init(): void {
    for (const name of PASSED_ON.activity) this.hear(name, answer => answer);
  }

  ActsListReq(): void {
    this.send(ApiMsgEnum.ActsListReq);
  }

  ActPanelReq(activity_id: number): void {
    this.send(ApiMsgEnum.ActPanelReq, { activity_id });
  }

  /** A panel that is asked for with an operation of the activity's own. */
  activityPanelReq(activity_id: number, req: TypedRequest): void {
    this.send(ApiMsgEnum.ActPanelReq, { activity_id, req });
  }

  /** Every claim, draw, sign-in and purchase of an activity. */
  ActRewardReq(activity_id: number, req: TypedRequest): void {
    this.send(ApiMsgEnum.ActRewardReq, { activity_id, req });
  }

  ActPurchaseReq(package_id: number): void {
    this.send(ApiMsgEnum.ActPurchaseReq, { package_id });
  }

  ActEventReq(event_id: number, data: string): void {
    this.send(ApiMsgEnum.ActEventReq, { event_id, data });
  }

  RedpacketRcvPanelReq(sender_uid: string): void {
    this.send(ApiMsgEnum.RedpacketRcvPanelReq, { sender_uid });
  }

  private send(name: MessageName, fields?: Record<string, unknown>): void {
    sendRequest(Route.activity, name, fields);
  }
}
