import { comp, node, SafeArea, Widget } from '../../engine';
import { showToast } from '../../framework/helpers/toast';
import { sdkconst } from '../../framework/sdkconst';
import { button, picture, text } from '../../framework/ui/kit';
import { fontSize } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { MahjongSoundProxy } from '../../mahjong/effects/MahjongSoundProxy';
import { MahjongEventDef } from '../../mahjong/model/def/MahjongEventDef';
import { MahjongSoundDef } from '../../mahjong/model/def/MahjongSoundDef';
import { tell } from '../../mahjong/model/msg/TableMessages';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { Route } from '../../services/def/GameDef';
import { sendRequest } from '../../services/requests';
import { clothGround, veil } from '../parts/cloth';
import { Appear } from '../parts/motion';
import { exitButton, WaysOnWindow } from './WaysOnWindow';

const tree = () =>
  screen([
    clothGround(),
    veil(),
    node('frame', { size: [1280, 720], comps: [comp(SafeArea)] }, [
      picture('host', 'host.png', { scale: 0.8, y: 100 }),
      text('words', '上一局已经结束，随时可以接着打', { y: -118, family: 'title', fontSize: fontSize.heading }),
      node('btns', { size: [620, 100], comps: [comp(Widget, { bottom: 64, horizontalCenter: 0 })] }, [
        exitButton('离开', { size: [220, 78], x: -190, comps: [comp(Appear, { seconds: 0.5 })] }),
        button('btn_continue', '再来一局', { kind: 'red', size: [340, 96], fontSize: 42, x: 120, comps: [comp(Appear, { seconds: 1.5 })] }),
      ]),
    ]),
  ]);

export interface RestViewOpenData {
  matchid: number;
  serverid: string;
}

/** Between two games of a coin room, for a player without a table: one more, or out of the room. */
export class RestView extends WaysOnWindow<typeof tree, RestViewOpenData | null | void> {
  protected override get next(): RestViewOpenData | null {
    return this._data ?? null;
  }

  protected override get onContinueDeclined(): undefined {
    return undefined;
  }

  override onEnable(): void {
    super.onEnable();
    MahjongSoundProxy.Instance.playEffectByName(MahjongSoundDef.GAME_JIESUAN_PAIZI);
    tell(MahjongEventDef.GAME_LAND_RESULT_OPEN);
  }

  override onDestroy(): void {
    sdkconst.assetManager.releaseBundleAssets('module_game_landResult');
  }

  override onClickExit(): void {
    const { next } = this;
    if (next) sendRequest(Route.island, ApiMsgEnum.ExitMatchReq, {}, next);
    else showToast('您已经不在这个房间了');
    this.hide();
  }
}

export default view('restView', RestView, tree);
