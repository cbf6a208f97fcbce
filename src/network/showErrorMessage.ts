import { openWindow } from '../framework/helpers/openWindow';
import { maskedJson } from '../framework/log/secrets';
import { sdkconst } from '../framework/sdkconst';
import { Uint8ArrayToString } from '../framework/utils/StringUtil';
import type { MessageRecord } from './codec/Message';
import type { Refusal } from './ErrorSystem';
import { netLog } from './NetMessageLog';

interface ErrorBody {
  ack?: ErrorBody;
  code?: unknown;
  message?: unknown;
  detail?: unknown;
}

/** A message that the server framework itself marked as an error: no system hears it. Unless the request's sender deals with it, the player sees it as it came. */
export function showErrorMessage({ err, type, id, route, data }: MessageRecord): void {
  const text = Uint8ArrayToString(data);
  const refusal = readRefusal(text);
  if (refusal && sdkconst.errorSystem.tellSender(id, refusal)) return;
  const record = JSON.stringify({ err, type, id, route, data: text, msgType: '' });
  openWindow('tipWindow.prefab', { tips: '服务器返回错误信息：\n' + record, okBtnCallback: () => {} });
}

/** Logs the error as well; null for what isn't JSON. */
function readRefusal(text: string): Refusal | null {
  try {
    const body = JSON.parse(text) as ErrorBody;
    const { code, message = '', detail = '' } = body.ack ?? body;
    console.error('收到错误消息:', maskedJson(body));
    netLog.warn('错误码:', code, '错误消息:', message, '错误详情:', detail);
    return { code: Number(code), reason: String(message || code), detail: String(detail) };
  } catch {
    // What isn't JSON can't be masked, so that only its size is logged.
    console.error('收到错误消息:', `${text.length}个字符`);
    netLog.warn('JSON解析失败，尝试字符串匹配');
    return null;
  }
}
