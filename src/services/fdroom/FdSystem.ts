import { sdkconst } from '../../framework/sdkconst';

/** Tells whether the player sits at a friend room's table. */
export class FdSystem {
  static readonly instance = new FdSystem();

  /** False in the hall. The room data says nothing about it: every table has some. */
  isFdTable(): boolean {
    const table = sdkconst.gameSystemMgr.curGameSystem?.gameData;
    if (!table) return false;
    const { matchinfo, startMatchinfo } = sdkconst.userMatch;
    // until the server has let the player in, the table's match is the one he was sent to
    const match = [matchinfo, startMatchinfo].find(info => info?.matchId === table.matchId);
    return match?.isFdTableMatch() ?? false;
  }
}
