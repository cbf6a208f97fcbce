import { tableOverText } from '../framework/helpers/data';
import { showToast } from '../framework/helpers/toast';
import { sdkconst } from '../framework/sdkconst';
import { ApiMsgEnum } from './def/ApiMsgEnum';
import { netLog } from './NetMessageLog';

const waitStartClientAckSeconds = 5;

/** After a reconnect at a table: the server must say soon after the login which table goes on, else the player goes back to the hall. */
export class StartClientWait {
  /** The answer is there, though it may still stand in the message queue. */
  came = false;

  /** Only what comes from now on counts. */
  reset(): void {
    this.came = false;
    sdkconst.timer.clearAll(this);
  }

  /** A player who sees a table has been signed in. */
  start(): void {
    if (!this.came) sdkconst.timer.once(waitStartClientAckSeconds * 1000, this, this.expire);
    // the table may have refused him when he came before the login was answered
    else if (!sdkconst.msgQueue.has(ApiMsgEnum.StartClientAck)) sdkconst.gameSystem.reqEnterMatch();
  }

  private expire(): void {
    if (!this.came) this.leave();
  }

  /** Leads him to the hall, if he isn't there. */
  leave(): void {
    this.reset();
    // the code of the game that he was sent to next may be missing
    const system = sdkconst.gameSystemMgr.tableOwner;
    // a login that failed has led away from the table
    if (!system || system.isReplay || !sdkconst.networkMgr.isInGame()) return;
    system.isLedAway = true;
    const text = tableOverText(sdkconst.userMatch.startMatchinfo?.matchType);
    const onHallOpen = () => {
      netLog.info('游戏中返回大厅');
      showToast(text);
    };
    if (system.gameData?.roomData) system.exitToHallFromGame(false, onHallOpen, false);
    else system.exitToHallFromGame(false, onHallOpen);
  }
}
