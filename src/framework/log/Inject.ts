import { host } from '../../host';
import { GameConfig } from '../GameConfig';
import { settings } from '../settings';
import { dateFormat } from '../timer/timeTexts';
import { maskedJson } from './secrets';

type Channel = 'log' | 'info' | 'warn' | 'error';

const NATIVE_LEVEL: Record<Channel, string> = { log: 'i', info: 'i', warn: 'w', error: 'e' };
const REPORT_WINDOW = 60_000;
const REPORTS_PER_WINDOW = 20;
const REPORT_LENGTH = 3500;
const REPORT_TIMEOUT = 5000;
/**
 * How browsers say that a file was lost with the line, and the game that a view was given up with it. It happens to every phone, and while
 * the site is away to all of them at once. Of code they say the same when a release lacks it, and nobody else would tell.
 */
const LOST_LINE = /Failed to fetch(?! dynamically)|Load failed|NetworkError when attempting|was closed while it was loading/;

/** Routes the console as the configuration wants it and posts error reports. */
export class Inject {
  private static feishuWindowStart = -Infinity;
  private static feishuWindowCount = 0;

  /** Chooses the console's mode for the rest of the run. */
  static init(): void {
    if (GameConfig.OpenLog) Inject.openLog();
    else if (GameConfig.ReportErrorToFeishu) Inject.openFeishuErrorOnly();
    else for (const channel of ['log', 'info', 'warn', 'error'] as const) console[channel] = () => {};
  }

  /** Every line with the time in front, on native Android in the native log too. */
  static openLog(): void {
    for (const channel of ['log', 'info', 'warn', 'error'] as const) {
      const print = console[channel].bind(console);
      console[channel] = (...args: unknown[]) => {
        if (channel === 'error' && GameConfig.ReportErrorToFeishu) Inject.reportFeishuError(...args);
        const line = [dateFormat('HH:MM:SS', new Date()), ...(channel === 'log' ? args : tagged(args))];
        print(...line);
        logNatively(channel, line);
      };
    }
  }

  /** Silent but for errors, which are printed and reported. */
  static openFeishuErrorOnly(): void {
    const print = console.error.bind(console);
    for (const channel of ['log', 'info', 'warn'] as const) console[channel] = () => {};
    console.error = (...args: unknown[]) => {
      Inject.reportFeishuError(...args);
      try {
        print(...args);
      } catch {
        // a log line never fails the code that writes it
      }
    };
    console.error('[Inject]', 'feishu error report on (OpenLog=off)');
  }

  /** Posts one error line to the webhook, at most 20 a minute. */
  static reportFeishuError(...args: unknown[]): void {
    const now = Date.now();
    if (now - Inject.feishuWindowStart > REPORT_WINDOW) {
      Inject.feishuWindowStart = now;
      Inject.feishuWindowCount = 0;
    }
    if (Inject.feishuWindowCount >= REPORTS_PER_WINDOW) return;
    try {
      const text = reportText(args);
      if (!settings.errorReportHook || LOST_LINE.test(text)) return;
      Inject.feishuWindowCount++;
      const body = JSON.stringify({ msg_type: 'text', content: { text } });
      const options = { headers: { 'Content-Type': 'application/json' }, timeout: REPORT_TIMEOUT };
      host.httpPost(settings.errorReportHook, body, options).catch(() => {});
    } catch {
      // a report never fails the code that logs
    }
  }

  static stringifyLogArg(arg: unknown): string {
    if (arg instanceof Error) return `${arg.name}: ${arg.message}\n${arg.stack ?? ''}`.trim();
    if (typeof arg === 'string') return arg;
    try {
      return maskedJson(arg) ?? String(arg);
    } catch {
      return String(arg);
    }
  }
}

const tagged = ([first, ...rest]: unknown[]) => [`【${Inject.stringifyLogArg(first)}】`, ...rest];

function logNatively(channel: Channel, line: unknown[]): void {
  if (host.native?.os !== 'android') return;
  try {
    const signature = '(Ljava/lang/String;Ljava/lang/String;)V';
    host.native.call('JsLogBridge', 'log', signature, NATIVE_LEVEL[channel], line.map(Inject.stringifyLogArg).join(' '));
  } catch {
    // the console has the line
  }
}

function reportText(args: unknown[]): string {
  const message = args.map(Inject.stringifyLogArg).join(' | ');
  const shown = message.length > REPORT_LENGTH ? message.slice(0, REPORT_LENGTH) + '...(truncated)' : message;
  const env = [host.kind, host.device().os, `ver=${GameConfig.Version}`, `env=${GameConfig.Env}`].join(' / ');
  const time = dateFormat('YYYY-mm-dd HH:MM:SS', new Date());
  return ['[KeloMahjong][console.error]', 'Time: ' + time, 'Env: ' + env, 'Message: ' + shown].join('\n');
}
