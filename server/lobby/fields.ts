import type { Fields } from '../transport/Connection';
import { Refusal, RefusalCode } from './Refusal';

/** The text in a request's field; nothing else passes. */
export function text(fields: Fields, name: string): string {
  const value = fields[name];
  if (typeof value !== 'string') throw new Refusal(RefusalCode.badRequest, '请求有误', name);
  return value;
}

export function number(fields: Fields, name: string): number {
  const value = fields[name];
  if (typeof value !== 'number' || !Number.isFinite(value)) throw new Refusal(RefusalCode.badRequest, '请求有误', name);
  return value;
}
