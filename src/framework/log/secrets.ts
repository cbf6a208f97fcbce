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
  'sso_id',
  'openid',
  'unionid',
  'game_player_id',
  'team_player_id',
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

/** On the way to the server these are a login's code and a store's number for the player; in answers an error's and our own. */
const SECRET_TO_SERVER = new Set(['code', 'uid']);

export interface MaskOptions {
  indent?: number;
  toServer?: boolean;
}

/** JSON text of a value with "***" in place of every secret, at any depth. Undefined where JSON has no text for it. */
export function maskedJson(value: unknown, { indent, toServer = false }: MaskOptions = {}): string | undefined {
  const mask = (key: string, member: unknown) => (SECRET_MEMBERS.has(key) || (toServer && SECRET_TO_SERVER.has(key)) ? '***' : member);
  return JSON.stringify(value, mask, indent);
}
