import { comp, node, part } from '../../../engine';
import { Spine, SPINE_EVENTS } from '../../../framework/spine/Spine';
import { BaseComponent } from '../../../framework/ui/BaseView';
import { picture } from '../../../framework/ui/kit';
import { currentTable } from '../../model/currentTable';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { tell } from '../../model/msg/TableMessages';
import { HIDDEN_TILE } from '../../model/tiles/Tile';
import { smallTile } from '../../table/panels/SmallTile';
import { holdMoney } from '../../table/play/holds';
import type { ExtraWidget } from '../../table/widgets';
import { HarbinEvent } from './events';
import type { HarbinData } from './HarbinData';

/** Right of the clock, as the wall is left of it. */
const PLACE = { x: 152, y: 62, scale: 0.74 };
const TILE = { width: 60, y: -14 };

export const baoTree = () =>
  node('bao', {}, [
    picture('HaebBaoPai', 'haeb_bao_panel.png', { ...PLACE, active: false }, [
      picture('ImgBaoPai', 'haeb_bao_cover.png', { y: TILE.y }, [picture('mahjong_bao', 'mahjong_bao.png')]),
      smallTile('Tile', TILE.width, { y: TILE.y, active: false }),
      part(Spine, node('SpineEffect', { scale: 0.55, active: false, comps: [comp(Spine)] })),
    ]),
  ]);

/** The bao, covered until the user is told. Whatever the server says next waits until he has seen it. */
export class BaoPanel extends BaseComponent<typeof baoTree> implements ExtraWidget {
  private release = () => {};

  override addEvent(): void {
    super.addEvent();
    this.listen(Event.MJE_GAME_BEGIN, this.refresh);
    this.listen(HarbinEvent.KAN_BAO, this.reveal);
  }

  override onDisable(): void {
    super.onDisable();
    this.reset();
  }

  override reset(): void {
    this.endReveal();
    this.parts.HaebBaoPai.node.active = false;
  }

  refresh(): void {
    const table = currentTable<HarbinData>();
    this.parts.HaebBaoPai.node.active = table?.hasGameBegin() === true;
    this.showTile(table?.baoTileID ?? HIDDEN_TILE);
  }

  private showTile(tileId: number): void {
    const { ImgBaoPai, Tile } = this.parts;
    ImgBaoPai.node.active = tileId === HIDDEN_TILE;
    Tile.node.active = tileId !== HIDDEN_TILE;
    Tile.tileId = tileId;
  }

  private reveal({ tileId }: { tileId: number }): void {
    this.endReveal();
    const { HaebBaoPai, SpineEffect } = this.parts;
    HaebBaoPai.node.active = true;
    SpineEffect.node.active = true;
    this.release = holdMoney(MahjongDef.HoldMsg.HOLD_BIT_PAOMA);
    SpineEffect.on(SPINE_EVENTS.EVENT, () => this.showTile(tileId), this);
    const end = () => {
      this.showTile(tileId);
      this.endReveal();
    };
    SpineEffect.on(SPINE_EVENTS.COMPLETE, end, this);
    SpineEffect.playAnimation('haeb_bao.json', 'animation', false, end);
  }

  private endReveal(): void {
    const { SpineEffect } = this.parts;
    SpineEffect.offAll();
    SpineEffect.node.active = false;
    this.release();
    this.release = () => {};
    tell(HarbinEvent.BAO_SEEN);
  }
}
