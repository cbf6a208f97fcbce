import { Button, comp, node } from '../../engine';
import { GameConfig } from '../../framework/GameConfig';
import { showToast } from '../../framework/helpers/toast';
import { sdkconst } from '../../framework/sdkconst';
import { BaseView } from '../../framework/ui/BaseView';
import { button, picture, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive } from '../../framework/ui/view';
import { switchButton } from '../../framework/ui/widgets/toggles';
import { clearStorage } from '../../framework/utils/repair';
import { StorageUtil } from '../../framework/utils/StorageUtil';
import { MahjongSoundProxy } from '../../mahjong/effects/MahjongSoundProxy';
import { MahjongStorageKey } from '../../mahjong/model/def/MahjongStorageKey';
import { Mgr } from '../Mgr';
import { PAGE } from '../../framework/ui/pageScreen';

const { DoubleClick, ValueOpen, ValueClose } = MahjongStorageKey;

const line = <const N extends string>(name: N, caption: string, explanation: string, y: number) =>
  picture('line', 'row_ivory.png', { size: [900, 92], y }, [
    text('caption', caption, { align: 'left', x: -416, y: 14, bold: true, fontSize: fontSize.lead, color: palette.ink }),
    text('explanation', explanation, { align: 'left', x: -416, y: -20, fontSize: fontSize.body, color: palette.inkSoft }),
    switchButton(name, { x: 372 }),
  ]);

const tree = () =>
  node('setting', { size: PAGE }, [
    picture('sheet', 'sheet_ivory.png', { size: [980, 560], y: 14 }, [
      line('ToggerBGM', '游戏音乐：', '大厅和牌桌的背景音乐', 198),
      line('ToggerFX', '游戏音效：', '按键、出牌和报牌的声音', 96),
      line('ToggerDoubleClick', '双击出牌：', '连点两下打出一张牌，关掉以后点一下就打出', -6),
      picture('line', 'row_ivory.png', { size: [900, 92], y: -108 }, [
        text('caption', '一键修复：', { align: 'left', x: -416, y: 14, bold: true, fontSize: fontSize.lead, color: palette.ink }),
        text('explanation', '游戏异常时试试，本机的设置会还原，下次进入需重新登录', {
          align: 'left',
          x: -416,
          y: -20,
          fontSize: fontSize.body,
          color: palette.inkSoft,
        }),
        button('BtnFix', '修复', { kind: 'jade', size: [150, 60], fontSize: 26, x: 346, y: 2 }),
      ]),
      node('TextVerArea', { size: [300, 60], y: -208, comps: [comp(Button)] }, [text('TextVer', '', { color: palette.inkSoft })]),
    ]),
  ]);

/** Switches that act at once and stay. */
class NodeSetting extends BaseView<typeof tree, void> {
  override onLoad(): void {
    this.parts.TextVer.string = `Ver: ${GameConfig.Version}`;
  }

  override addEvent(): void {
    super.addEvent();
    const { ToggerBGM, ToggerFX, ToggerDoubleClick, BtnFix, TextVerArea } = this.parts;
    this.onPart(ToggerBGM, 'toggle', this._onToggleBGM);
    this.onPart(ToggerFX, 'toggle', () => void (sdkconst.audioMgr.isEffectPause = !ToggerFX.isChecked));
    this.onPart(ToggerDoubleClick, 'toggle', () =>
      StorageUtil.setLocalData(DoubleClick, ToggerDoubleClick.isChecked ? ValueOpen : ValueClose),
    );
    this.tap(BtnFix, this._onRepaire);
    this.tap(TextVerArea, () => Mgr.debugMgr.clickToOpen());
  }

  override show(): void {
    const { ToggerBGM, ToggerFX, ToggerDoubleClick } = this.parts;
    const { isMusicPause, isEffectPause } = sdkconst.audioMgr;
    ToggerBGM.isChecked = !isMusicPause;
    ToggerFX.isChecked = !isEffectPause;
    ToggerDoubleClick.isChecked = StorageUtil.getLocalData(DoubleClick, ValueOpen) === ValueOpen;
  }

  private _onToggleBGM(): void {
    const isOff = !this.parts.ToggerBGM.isChecked;
    sdkconst.audioMgr.isMusicPause = isOff;
    // the device is given the piece anew, for the next time it is switched on
    if (isOff) MahjongSoundProxy.Instance.playBg(MahjongSoundProxy.Instance.getBgPath());
  }

  /** All that this device keeps goes, but for the accounts made on it; the switches are as in a new game. */
  private _onRepaire(): void {
    clearStorage();
    sdkconst.audioMgr.isMusicPause = sdkconst.audioMgr.isEffectPause = false;
    this.show();
    showToast('修复完成');
  }
}

export const settingPage = () => alive(NodeSetting, tree());
