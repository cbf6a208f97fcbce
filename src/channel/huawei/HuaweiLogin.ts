import { sdkconst } from '../../framework/sdkconst';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { isHuaweiChannel } from '../ChannelUtil';
import { postToHarmony } from '../nativeCall';
import { StoreLogin, textOf, type StoreAnswer } from '../StoreLogin';

interface HuaweiCredential {
  authorizationCode: string;
  gamePlayerId: string;
  /** May be empty. */
  teamPlayerId: string;
}

export class HuaweiLogin extends StoreLogin<HuaweiCredential> {
  protected override readonly nativeTimeout = 10_000;
  protected override readonly isOneTime = true;

  constructor() {
    super('[HuaweiLogin]', [ApiMsgEnum.HwLoginAck]);
  }

  protected isOwnChannel = isHuaweiChannel;
  protected callStore = (): void => postToHarmony('huaweiLogin');

  protected readCredential(answer: StoreAnswer): HuaweiCredential | null {
    const authorizationCode = textOf(answer, 'authorizationCode', 'authorization_code', 'code');
    const gamePlayerId = textOf(answer, 'gamePlayerId', 'game_player_id');
    const teamPlayerId = textOf(answer, 'teamPlayerId', 'team_player_id');
    return authorizationCode && gamePlayerId ? { authorizationCode, gamePlayerId, teamPlayerId } : null;
  }

  protected sendCredential({ authorizationCode, gamePlayerId, teamPlayerId }: HuaweiCredential): void {
    sdkconst.accountSystem.HwLoginReq(authorizationCode, gamePlayerId, teamPlayerId);
  }
}
