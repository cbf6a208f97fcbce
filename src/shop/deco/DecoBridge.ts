import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { FaceMgr } from '../../mahjong/table/FaceMgr';
import type { Answers } from '../../network/def/answers';
import { LOGIN_ANSWERS } from '../../network/def/answerGroups';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { EventId, type NetStateChange, WssState } from '../../network/def/EventDef';
import type { MsgEnvelope } from '../../network/def/MsgEnvelope';
import { networkNewMgr, NetworkState } from '../../network/NetworkNewManager';
import type { DecoCategory } from '../../services/def/DecoDef';
import { DecoMgr } from './DecoMgr';

/** Keeps the decorations, and the look of the table with them, in step with the server. */
export class DecoBridge {
  static init(): void {
    const { msgCenter } = sdkconst;
    // the player's record has been filled before the views hear of these
    for (const name of LOGIN_ANSWERS) msgCenter.on(convertMsg2ViewMsg(name), DecoBridge, DecoBridge.apply);
    for (const name of [ApiMsgEnum.PlayerInfoAck, ApiMsgEnum.EquipDecoAck, ApiMsgEnum.UnequipDecoAck] as const)
      msgCenter.on(convertMsg2ViewMsg(name), DecoBridge, DecoBridge.apply);
    msgCenter.on(convertMsg2ViewMsg(ApiMsgEnum.DecoInfoAck), DecoBridge, DecoBridge.onDecoInfo);
    msgCenter.on(convertMsg2ViewMsg(ApiMsgEnum.TablePlayerAck), DecoBridge, DecoBridge.onTablePlayer);
    msgCenter.on(EventId.NET_STATE_CHANGE, DecoBridge, DecoBridge.onNetState);
  }

  /** Asks for the player's decorations of a category; the view event of "cproto.DecoInfoAck" tells that they are there. */
  static request(category: DecoCategory): void {
    if (networkNewMgr.getState() !== NetworkState.Connected) return;
    DecoMgr.Instance.markRequestCategory(category);
    sdkconst.accountSystem.DecoInfoReq(category);
  }

  private static apply(): void {
    const { equipped } = sdkconst.userinfo;
    DecoMgr.Instance.updateEquipped(equipped);
    FaceMgr.Instance.applyEquipped(equipped);
  }

  private static onDecoInfo({ items }: Answers['cproto.DecoInfoAck']): void {
    DecoMgr.Instance.updateItems(items);
  }

  private static onNetState({ param }: NetStateChange): void {
    if (param === WssState.OPEN) DecoMgr.Instance.forgetRequests();
  }

  /** The player's own seat tells what he wears at the table. */
  private static onTablePlayer({ data }: MsgEnvelope<Answers['cproto.TablePlayerAck']>): void {
    const { uid, equipped } = data.ack;
    if (!uid || String(uid) !== String(sdkconst.userinfo.userId) || Object.keys(equipped).length === 0) return;
    sdkconst.userinfo.equipped = equipped;
    DecoBridge.apply();
  }
}
