import { sdkconst } from '../framework/sdkconst';
import { Base642Json, Uint8ArrayToString } from '../framework/utils/StringUtil';
import type { MessageRecord } from './codec/Message';
import { ApiMsgEnum, messageNameOf } from './def/ApiMsgEnum';
import { EventId } from './def/EventDef';
import type { Answer, MsgEnvelope } from './def/MsgEnvelope';
import { logNetRecv, netLog } from './NetMessageLog';
import { handleServerResponse } from './normalise';

type Body = Record<string, unknown> & { ack?: Answer };

const nameOf = (answer: Answer | null | undefined): string => messageNameOf(answer?.['@type']);

/** Publishes a message of the server under its name. False when it has none. */
export function publishMessage(message: MessageRecord): boolean {
  const { err, type, id, route } = message;
  const body = parseBody(message.data);
  const name = nameOf(body?.ack);
  if (!body?.ack || !name) return false;

  const envelope = (data: Record<string, unknown> & { ack: Answer }, msgType = name): MsgEnvelope => ({
    err,
    type,
    id,
    route,
    data,
    msgType,
  });
  const { msgCenter } = sdkconst;
  const ack = body.ack;
  msgCenter.notify('message:' + name, envelope({ ...body, ack }));

  if (name === ApiMsgEnum.ActPanelAck || name === ApiMsgEnum.ActRewardAck) {
    const inner = activityAnswer(ack);
    if (inner) msgCenter.notify(nameOf(inner), envelope({ ack: handleServerResponse(nameOf(inner), inner) }, nameOf(inner)));
    return true;
  }

  const inner = name === ApiMsgEnum.TableMsgAck ? tableAnswer(ack) : undefined;
  if (inner === null) return true;
  const answer = envelope({ ...body, ack: inner ? { ...ack, msg: { ack: inner } } : handleServerResponse(name, ack) });
  logNetRecv('<===RecvMessage:', answer, name, nameOf(inner));
  msgCenter.notify(name, answer);
  if (name === ApiMsgEnum.EmoteAck) msgCenter.notify(EventId.EMOTE_ACK_MSG, answer as MsgEnvelope<any>);
  return true;
}

function parseBody(data: Uint8Array): Body | null {
  try {
    return JSON.parse(Uint8ArrayToString(data)) as Body | null;
  } catch {
    // the parser's own error quotes the body, and this one ends in the log
    throw new Error(`message body of ${data.length} bytes is no JSON`);
  }
}

/** What happened at the table, taken out of its Base64 wrapping. */
function tableAnswer(ack: Answer): Answer | null {
  if (!ack.msg) return null;
  const inner = Base642Json<Body>(String(ack.msg))?.ack;
  if (!inner) {
    netLog.warn('TableMsgAck parse msg failed');
    return null;
  }
  return handleServerResponse(nameOf(inner), inner);
}

/** An activity's own answer, or the wrapper itself when it carries none. */
function activityAnswer(ack: Answer): Answer | null {
  const document = ack.msg ? Base642Json<Body>(String(ack.msg)) : ack;
  const inner = ack.msg ? (document?.ack ?? document) : document;
  if (nameOf(inner as Answer | null)) return inner as Answer;
  netLog.warn('<===RecvMessage: ActivityAck 无内层 ack 或 @type，忽略');
  return null;
}
