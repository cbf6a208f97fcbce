import { GameConfig } from '../framework/GameConfig';
import { maskedJson, type MaskOptions } from '../framework/log/secrets';

const PREVIEW_LENGTH = 4096;

type Fields = Record<string, unknown>;

const isRecord = (value: unknown): value is Fields => typeof value === 'object' && value !== null;

/** The part of an envelope worth showing: the answer, of a table message the inner one. */
function extractNetPayload(value: unknown): unknown {
  if (!isRecord(value)) return value;
  const data = isRecord(value.data) ? value.data : undefined;
  const ack = data?.ack ?? value.ack;
  if (!isRecord(ack)) return ack ?? value.data ?? value;
  if (!isRecord(ack.msg)) return ack;
  return ack.msg.ack ?? ack.msg;
}

/** Indented JSON without secrets, cut to a preview unless verbose logging is on. */
export function formatNetJsonPreview(value: unknown, maxLength = PREVIEW_LENGTH, options: MaskOptions = {}): string {
  const text = safeJson(value, { ...options, indent: 2 });
  if (GameConfig.OpenLogVerbose || text.length <= maxLength) return text;
  return `${text.slice(0, maxLength)}\n... [已截断，共 ${text.length} 字符；Debug 面板开「详细JSON」可看全量]`;
}

/** Logs a body on its way to the server. */
export function logNetSend(tag: string, body: unknown, extra = ''): void {
  if (!GameConfig.OpenLog) return;
  write(extra ? `${tag} ${extra}` : tag, formatNetJsonPreview(body, PREVIEW_LENGTH, { toServer: true }));
}

/** Logs a message of the server, with its name and for a table message the inner name. */
export function logNetRecv(tag: string, envelope: unknown, name = '', innerName = ''): void {
  if (!GameConfig.OpenLog) return;
  const head = [tag, name, name && innerName].filter(Boolean).join(' ');
  write(head, GameConfig.OpenLogVerbose ? safeJson(envelope) : formatNetJsonPreview(extractNetPayload(envelope)));
}

function write(head: string, text: string): void {
  if (GameConfig.OpenLogVerbose) return console.warn(head, text);
  console.warn(head);
  console.warn(text);
}

function safeJson(value: unknown, options?: MaskOptions): string {
  try {
    return maskedJson(value, options) ?? String(value);
  } catch {
    return String(value);
  }
}

/** Plain lines of the network code, written while logging is on. Errors go straight to the console. */
export const netLog = {
  info(...args: unknown[]): void {
    if (GameConfig.OpenLog) console.log(...args);
  },
  warn(...args: unknown[]): void {
    if (GameConfig.OpenLog) console.warn(...args);
  },
};
