import { afterEach, beforeEach, expect, it } from 'vitest';
import { GameConfig } from '../framework/GameConfig';
import { Inject } from '../framework/log/Inject';
import { settings } from '../framework/settings';
import { Json2Base64 } from '../framework/utils/StringUtil';
import { MessageType } from './codec/Message';
import { AnyTypeUrlPrefix } from './def/ApiMsgEnum';
import { formatNetJsonPreview } from './NetMessageLog';
import { NetworkNewManager } from './NetworkNewManager';
import { typedRequest } from './ReqEnvelope';
import { ScriptedHost } from './testing/ScriptedSocket';
import { Surroundings } from './testing/services';

const SECRET = 'do-not-tell';

const REQUESTS: [string, string[]][] = [
  ['cproto.LoginReq', ['password']],
  ['cproto.RegisterReq', ['password']],
  ['cproto.TokenLoginReq', ['token']],
  ['cproto.WxLoginReq', ['code']],
  ['cproto.WxAppLoginReq', ['code']],
  ['cproto.AppleLoginReq', ['identity_token', 'nonce']],
  ['cproto.AlipayLoginReq', ['auth_code']],
  ['cproto.OppoLoginReq', ['token']],
  ['cproto.HwLoginReq', ['authorization_code']],
  ['cproto.VivoLoginReq', ['auth_token']],
  ['cproto.HonorLoginReq', ['union_token']],
  ['cproto.MiLoginReq', ['session_id']],
  ['cproto.PhysOrdSubmitReq', ['phone', 'recv_name', 'addr']],
  ['cproto.CreatePayOrderReq', ['session_id', 'session_key']],
  ['cproto.ConfirmHuaweiPayReq', ['purchase_token']],
  ['cproto.ConfirmApplePayReq', ['signed_transaction']],
];
const ANSWERS: [string, string[]][] = [
  ['cproto.LoginAck', ['token']],
  ['cproto.RegisterAck', ['token']],
  ['cproto.WxLoginAck', ['session_key']],
  ['cproto.CsTokenAck', ['identifier_hash']],
  ['cproto.CreatePayOrderAck', ['pay_params']],
];

const fields = (members: string[]) => Object.fromEntries(members.map(member => [member, SECRET]));

let lines: string[];
let reports: string[];
let host: ScriptedHost;
let session: NetworkNewManager;
const original = { ...console };

beforeEach(() => {
  lines = [];
  reports = [];
  const note = (...args: unknown[]) => void lines.push(args.map(arg => (arg instanceof Error ? arg.stack : JSON.stringify(arg))).join(' '));
  for (const channel of ['log', 'info', 'warn', 'error'] as const) console[channel] = note;
  host = new ScriptedHost();
  host.httpPost = async (_url, body) => {
    reports.push(body);
    return { status: 200, text: '' };
  };
  new Surroundings();
  GameConfig.ReportErrorToFeishu = true;
  settings.errorReportHook = 'https://example.com/hook';
  Inject.openLog();
  session = new NetworkNewManager();
  session.connect();
  host.socket.welcome();
});
afterEach(() => {
  Object.assign(console, original);
  GameConfig.ReportErrorToFeishu = GameConfig.OpenLogVerbose = false;
  settings.errorReportHook = '';
});

it.each([false, true])('no log line of a message holds a secret (verbose: %s)', verbose => {
  GameConfig.OpenLogVerbose = verbose;
  for (const [name, members] of REQUESTS) {
    const body = { req: typedRequest(name, fields(members)) };
    session.sendAsyncMessage('account.player.message', body);
    session.sendNotify('account.player.message', body);
    expect(lines.join('\n')).toContain(name);
  }
  for (const [name, members] of ANSWERS) {
    host.socket.receiveAnswer(name, fields(members));
    expect(lines.join('\n')).toContain(name);
    const inner = Json2Base64({ ack: { '@type': AnyTypeUrlPrefix + name, ...fields(members) } });
    host.socket.receiveAnswer('cproto.ActRewardAck', { msg: inner });
    host.socket.receiveMessage({ ack: fields(members) }, { type: MessageType.Response, id: 999, err: true });
  }
  host.socket.receiveMessage(`{"ack":{"token":"${SECRET}"`);
  expect([...lines, ...reports].filter(line => line.includes(SECRET))).toEqual([]);
});

it('masks what an error line hands to the report', () => {
  console.error('failed', { login: { token: SECRET, account: 'me' } });
  expect(reports).toHaveLength(1);
  expect(reports[0]).toContain('account');
  expect(reports[0]).not.toContain(SECRET);
});

it('leaves the message itself as it is', () => {
  session.sendAsyncMessage('account.player.message', { req: typedRequest('cproto.LoginReq', { password: SECRET }) });
  expect(host.socket.messages[0].body).toMatchObject({ req: { password: SECRET } });
});

it('shows what happened at the table without its wrapping', () => {
  host.socket.receiveAnswer('cproto.TableMsgAck', { msg: Json2Base64({ ack: { '@type': 'x/pbmj.MJDiscardAck', seat: 2, tile: 257 } }) });
  expect(lines.at(-1)).toContain('pbmj.MJDiscardAck');
  expect(lines.at(-1)).not.toContain('TableMsgAck');
});

it('cuts long bodies to a preview', () => {
  const textOf = (length: number) => 'x'.repeat(length - 2);
  expect(formatNetJsonPreview(textOf(4096))).toHaveLength(4096);
  expect(formatNetJsonPreview(textOf(4097))).toBe(`"${'x'.repeat(4095)}\n... [已截断，共 4097 字符；Debug 面板开「详细JSON」可看全量]`);
  const loop: Record<string, unknown> = {};
  loop.self = loop;
  expect(formatNetJsonPreview(loop)).toBe('[object Object]');
});
