import type { Toggle } from '../../../engine';
import { convertMsg2ViewMsg, sdkconst } from '../../../framework/sdkconst';
import { BaseWindow } from '../../../framework/ui/BaseView';
import { StorageUtil } from '../../../framework/utils/StorageUtil';
import { LOGIN_ANSWERS } from '../../../network/def/answerGroups';
import { ApiMsgEnum } from '../../../network/def/ApiMsgEnum';
import { DecoCategory } from '../../../services/def/DecoDef';
import { MahjongSoundDef } from '../../model/def/MahjongSoundDef';
import { MahjongStorageKey } from '../../model/def/MahjongStorageKey';
import { chooseVoice } from '../../model/voices';
import { showsBigDiscards } from '../hands/BigDiscard';
import type { tree } from './GameSettingView.prefab';

const CATEGORY = { cloth: DecoCategory.MJ_TABLE, back: DecoCategory.MJ_TILE_BACK } as const;

interface Setting {
  isOn(): boolean;
  set(isOn: boolean): void;
}

/** By the names of their switches. Each is kept on the device. */
const SETTINGS = {
  music: { isOn: () => !sdkconst.audioMgr.isMusicPause, set: isOn => void (sdkconst.audioMgr.isMusicPause = !isOn) },
  effects: { isOn: () => !sdkconst.audioMgr.isEffectPause, set: isOn => void (sdkconst.audioMgr.isEffectPause = !isOn) },
  dialect: {
    isOn: () => !sdkconst.audioMgr.isFangyanPause,
    set(isOn) {
      sdkconst.audioMgr.isFangyanPause = !isOn;
      chooseVoice();
    },
  },
  maleVoice: {
    isOn: () => sdkconst.audioMgr.sex === MahjongSoundDef.SEX_MALE,
    set(isOn) {
      sdkconst.audioMgr.sex = isOn ? MahjongSoundDef.SEX_MALE : MahjongSoundDef.SEX_FEMALE;
      chooseVoice();
    },
  },
  quiet: { isOn: () => sdkconst.audioMgr.isDuanyuPause, set: isOn => void (sdkconst.audioMgr.isDuanyuPause = isOn) },
  bigDiscard: {
    isOn: showsBigDiscards,
    set: isOn => StorageUtil.setLocalData(MahjongStorageKey.BigDiscard, isOn ? MahjongStorageKey.ValueOpen : MahjongStorageKey.ValueClose),
  },
  doubleTap: {
    isOn: () => StorageUtil.getLocalData(MahjongStorageKey.DoubleClick, MahjongStorageKey.ValueOpen) === MahjongStorageKey.ValueOpen,
    set: isOn => StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, isOn ? MahjongStorageKey.ValueOpen : MahjongStorageKey.ValueClose),
  },
} satisfies Record<string, Setting>;

/** The table's sounds, its touches and its looks. */
export class GameSetting extends BaseWindow<typeof tree, void> {
  override addEvent(): void {
    super.addEvent();
    for (const name of Object.keys(SETTINGS) as (keyof typeof SETTINGS)[]) {
      const toggle: Toggle = this.parts[name];
      toggle.isChecked = SETTINGS[name].isOn();
      this.onPart(toggle, 'toggle', () => SETTINGS[name].set(toggle.isChecked));
    }
    this.onPart(this.parts.looks, 'choose', this.askForSets);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.DecoInfoAck), ({ items }) => this.parts.sets.setItems(items));
    // after a new sign-in what was asked before has no answer
    this.listen([ApiMsgEnum.EquipDecoAck, ApiMsgEnum.UnequipDecoAck, ...LOGIN_ANSWERS].map(convertMsg2ViewMsg), this.askForSets);
  }

  override show(): void {
    this.askForSets();
  }

  private askForSets(): void {
    const category = CATEGORY[this.parts.looks.chosen ?? 'cloth'];
    this.parts.sets.category = category;
    sdkconst.accountSystem.DecoInfoReq(category);
  }
}
