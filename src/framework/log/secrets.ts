/** Credentials and personal data that no log line or report may show. */
const SECRET_MEMBERS = new Set([
  'password',
  'token',
  'auth_code',
  'authorization_code',
  'identity_token',
  'nonce',
  'auth_token',
  'union_token',
  'session_id',
  'session_key',
  'purchase_token',
  'signed_transaction',
  'identifier_hash',
  'hmac',
  'pay_params',
  'phone',
  'addr',
  'recv_name',
  'idcard',
  'realname',
]);

export interface MaskOptions {
  indent?: number;
  /** Bodies for the server carry a login code under `code`; in answers that is an error's number. */
  toServer?: boolean;
}

/** JSON text of a value with "***" in place of every secret, at any depth. Undefined where JSON has no text for it. */
export function maskedJson(value: unknown, { indent, toServer = false }: MaskOptions = {}): string | undefined {
  const mask = (key: string, member: unknown) => (SECRET_MEMBERS.has(key) || (toServer && key === 'code') ? '***' : member);
  return JSON.stringify(value, mask, indent);
}
