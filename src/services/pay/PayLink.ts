import { sdkconst } from '../../framework/sdkconst';
import { LOGIN_ANSWERS } from '../../network/def/answerGroups';
import type { MessageName } from '../../network/def/ApiMsgEnum';
import { ErrorCode } from '../../network/def/ErrorCode';
import { EventId, type NetStateChange, WssState } from '../../network/def/EventDef';
import { networkNewMgr, NetworkState } from '../../network/NetworkNewManager';
import { Route } from '../def/GameDef';
import { sendRequest } from '../requests';

/** `detail` is for the machine, `reason` for the player. */
type Refused = (reason: string, detail: string) => void;

/** The way to the pay service. It is open while somebody is signed in: before that the server would only ask for a login. */
export class PayLink {
  private isSignedIn = false;
  /** By request id. */
  private readonly refusals = new Map<number, Refused>();

  /** `onOpen` runs after every sign-in, `onLost` when a new socket has taken the place of the old one and its answers. */
  constructor(onOpen: () => void, onLost: () => void) {
    const { msgCenter, errorSystem } = sdkconst;
    msgCenter.on(EventId.NET_STATE_CHANGE, this, ({ param }: NetStateChange) => {
      if (param !== WssState.OPEN) return;
      this.isSignedIn = false;
      this.refusals.clear();
      onLost();
    });
    for (const name of LOGIN_ANSWERS) {
      msgCenter.on(name, this, () => {
        this.isSignedIn = true;
        onOpen();
      });
    }
    errorSystem.registerRequestOwner((code, message, detail, { id }) => {
      const refused = this.refusals.get(id);
      if (!refused) return false;
      this.refusals.delete(id);
      if (code === ErrorCode.LOGIN_INVALID) this.isSignedIn = false;
      refused(message || String(code), detail);
      return code !== ErrorCode.LOGIN_INVALID;
    });
  }

  get isOpen(): boolean {
    return this.isSignedIn && networkNewMgr.getState() === NetworkState.Connected;
  }

  /** Returns the request's id. Its refusal goes to `onRefused` and is shown nowhere else. */
  send(name: MessageName, fields: Record<string, unknown>, onRefused: Refused): number {
    const id = sendRequest(Route.pay, name, fields);
    if (id) this.refusals.set(id, onRefused);
    return id;
  }

  /** A request has had its answer. */
  answered(id: number): void {
    this.refusals.delete(id);
  }
}
