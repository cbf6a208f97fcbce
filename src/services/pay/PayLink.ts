import { sdkconst } from '../../framework/sdkconst';
import { LOGIN_ANSWERS } from '../../network/def/answerGroups';
import type { MessageName } from '../../network/def/ApiMsgEnum';
import { ErrorCode } from '../../network/def/ErrorCode';
import { EventId, type NetStateChange, WssState } from '../../network/def/EventDef';
import type { OnRefused } from '../../network/ErrorSystem';
import { networkNewMgr, NetworkState } from '../../network/NetworkNewManager';
import { Route } from '../def/GameDef';
import { sendRequest } from '../requests';

/** The way to the pay service. It is open while somebody is signed in: before that the server would only ask for a login. */
export class PayLink {
  private isSignedIn = false;
  /** The server has asked for a login instead of answering, so that the next sign-in says nothing about its health. */
  private wasTurnedAway = false;

  /**
   * `onOpen` runs after every sign-in, with false where only a refused request has led to it; `onLost` when a new socket has taken
   * the place of the old one and its answers.
   */
  constructor(onOpen: (isFresh: boolean) => void, onLost: () => void) {
    const { msgCenter } = sdkconst;
    msgCenter.on(EventId.NET_STATE_CHANGE, this, ({ param }: NetStateChange) => {
      if (param !== WssState.OPEN) return;
      this.isSignedIn = false;
      onLost();
    });
    for (const name of LOGIN_ANSWERS) {
      msgCenter.on(name, this, () => {
        const isFresh = !this.wasTurnedAway;
        this.isSignedIn = true;
        this.wasTurnedAway = false;
        onOpen(isFresh);
      });
    }
  }

  get isOpen(): boolean {
    return this.isSignedIn && networkNewMgr.getState() === NetworkState.Connected;
  }

  /** Returns the request's id. */
  send(name: MessageName, fields: Record<string, unknown>, onRefused: OnRefused): number {
    return sendRequest(Route.pay, name, fields, {
      onRefused: refusal => {
        this.wasTurnedAway = refusal.code === ErrorCode.LOGIN_INVALID;
        if (this.wasTurnedAway) this.isSignedIn = false;
        onRefused(refusal);
      },
    });
  }
}
