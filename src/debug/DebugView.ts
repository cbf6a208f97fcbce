import { GameConfig } from '../framework/GameConfig';
import { filterEmoji } from '../framework/helpers/texts';
import { showToast } from '../framework/helpers/toast';
import { UIUtil } from '../framework/helpers/UIUtil';
import { maskedJson } from '../framework/log/secrets';
import { sdkconst } from '../framework/sdkconst';
import { BaseWindow } from '../framework/ui/BaseView';
import { clearStorage } from '../framework/utils/repair';
import { host, type LaunchOptions } from '../host';
import { EffectManager } from '../mahjong/effects/EffectManager';
import { MahjongDef } from '../mahjong/model/def/MahjongDef';
import { type DebugGameTab, DebugGameTabs } from './DebugGameTabs';
import { DebugEvent, debugMgr } from './DebugMgr';
import type { tree } from './DebugView.prefab';
import type { Command } from './rows';

const { SIDE_BOTTOM, SIDE_OPPOSITE, SIDE_LEFT, SIDE_RIGHT } = MahjongDef.Side;
const SEATS = [
  ['本家', SIDE_BOTTOM],
  ['对家', SIDE_OPPOSITE],
  ['上家', SIDE_LEFT],
  ['下家', SIDE_RIGHT],
] as const;

/** Stored under such keys: ways into an account, and what was paid. */
const SECRET_KEY = /token|account|password|openid|unionid|order|purchase|receipt|pay/i;
/** ms until the panel has made room for an effect */
const CLOSING = 50;

/** Shows every effect on the running table, and has a few tools for those who look for a fault. */
export class DebugView extends BaseWindow<typeof tree, void> {
  private seat = 0;

  override get usePool(): boolean {
    return false;
  }

  override addEvent(): void {
    super.addEvent();
    const { games, editbox } = this.parts;
    this.onPart(games, 'choose', this._switchGameTab);
    // no key has one, and a phone's keyboard offers them
    this.onPart(editbox, 'editing-did-ended', () => void (editbox.string = filterEmoji(editbox.string)));
    this.listen(DebugEvent.DEBUG_LOG, this._onLogChange);
    host.on('show', this.onShow);
  }

  override removeEvent(): void {
    super.removeEvent();
    host.off('show', this.onShow);
  }

  override show(): void {
    this._onLogChange();
    this._switchGameTab(debugMgr.getLastGameTabId());
  }

  private readonly onShow = (options: LaunchOptions): void => debugMgr.addLog('切前台:' + maskedJson(options));

  private _switchGameTab(wanted: string): void {
    const id = wanted in DebugGameTabs ? (wanted as keyof typeof DebugGameTabs) : 'common';
    this.parts.games.chosen = id;
    debugMgr.setLastGameTabId(id);
    this.showCommands();
    debugMgr.addLog('调试分类:' + DebugGameTabs[id].label);
  }

  private showCommands(): void {
    const id = this.parts.games.chosen!;
    const { effects }: DebugGameTab = DebugGameTabs[id];
    const seat: Command = { label: '座位:' + SEATS[this.seat][0], isTool: true, run: () => this.nextSeat() };
    const previews = effects.map(([label, effect]): Command => ({ label, run: () => this._playPaixingEffect(label, effect) }));
    this.parts.commands.setRecords([...(id === 'common' ? this.tools : []), seat, ...previews]);
  }

  private nextSeat(): void {
    this.seat = (this.seat + 1) % SEATS.length;
    this.showCommands();
    debugMgr.addLog('番型预览座位:' + SEATS[this.seat][0]);
  }

  /** Closes the panel, so that the effect is seen on the table. */
  private _playPaixingEffect(label: string, effectId: number): void {
    const effects = EffectManager.getActive();
    if (!effects) {
      showToast('请先进入对局');
      return debugMgr.addLog('番型预览失败:无 EffectManager');
    }
    const [name, side] = SEATS[this.seat];
    debugMgr.addLog(`播番型:${label} id=${effectId} 座位:${name}`);
    debugMgr.hideDebugView();
    sdkconst.timer.once(CLOSING, effects, () => effects.playEffectBySide(effectId, side, null, true));
  }

  private get tools(): Command[] {
    const tool = (label: string, run: () => void): Command => ({ label, isTool: true, run });
    return [
      tool('日志开关', () => {
        GameConfig.OpenLog = !GameConfig.OpenLog;
        debugMgr.addLog(GameConfig.OpenLog ? '开启日志' : '关闭日志');
      }),
      tool('详细JSON', () => {
        GameConfig.OpenLogVerbose = !GameConfig.OpenLogVerbose;
        debugMgr.addLog(GameConfig.OpenLogVerbose ? '开启全量JSON(不截断)' : '关闭全量JSON');
      }),
      tool('打印缓存', () => {
        if (!this.key) return;
        console.log('DebugView', this.stored);
        debugMgr.addLog(this.stored);
      }),
      tool('清理缓存', () => {
        if (!this.key) return UIUtil.showNoticeWindow('清理缓存', '要清空本机的全部缓存吗？账号会保留。', clearStorage);
        debugMgr.addLog(this.stored);
        host.storage.remove(this.key);
      }),
      tool('获取启动参数', () => {
        if (!host.miniGame) return;
        const options = host.enterOptions();
        debugMgr.addLog(maskedJson(options) ?? '');
        debugMgr.addLog(maskedJson(options.query) ?? '');
      }),
    ];
  }

  private get key(): string {
    return this.parts.editbox.string.trim();
  }

  /** What lies under the key, as far as anybody may see it. */
  private get stored(): string {
    const value = host.storage.get(this.key) ?? '';
    if (SECRET_KEY.test(this.key)) return value && '***';
    try {
      return maskedJson(JSON.parse(value)) ?? '';
    } catch {
      return value;
    }
  }

  private _onLogChange(): void {
    const { log, noLog } = this.parts;
    noLog.node.active = debugMgr.logs.length === 0;
    log.setRecords(debugMgr.logs);
    log.scrollToOffset(debugMgr.logs.length, 0);
  }
}
