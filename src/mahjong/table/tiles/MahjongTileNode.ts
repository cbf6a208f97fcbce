import { Color, Component, Node, Sprite } from '../../../engine';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongUtil } from '../../model/tiles/MahjongUtil';
import { FaceMgr } from '../FaceMgr';
import { MahjongLayoutDef as Layout } from '../MahjongLayoutDef';
import { MahjongTileInfo, type TileLayoutRecord, type TileTextureRecord } from '../MahjongTileInfo';
import { BOTTOM, LEFT, OWN, RIGHT } from '../tableGeometry';
import { bodyOf } from './tileBody';

const { TILE_STATE_STAND, TILE_STATE_SHOWGROUP, TILE_STATE_DISCARD, TILE_STATE_TING } = Layout;
const { TING_SIGN } = MahjongDef;
const LIFT = 30;

export interface TileViewData {
  /** -1 for a hidden tile. */
  id: number;
  side: number;
  /** Place in its row, from 0. */
  index: number;
  /** A `MahjongLayoutDef.TILE_STATE_...`. */
  state: number;
  /** The hand holds its drawn tile. */
  isDrawStage?: boolean;
  isAnGang?: boolean;
  /** The kong's fourth tile was kept from an earlier turn. */
  isAfterBugang?: boolean;
}

const NO_TILE: Required<TileViewData> = {
  id: -1,
  side: BOTTOM,
  index: 0,
  state: TILE_STATE_STAND,
  isDrawStage: false,
  isAnGang: false,
  isAfterBugang: false,
};

/** [red, green, blue, opacity] of a veil over the tile. */
const VEILS: Readonly<Record<number, readonly [number, number, number, number]>> = {
  [Layout.MASK_TYPE_ENABLE]: [0, 0, 0, 153],
  [Layout.MASK_TYPE_DISCARD]: [28, 238, 6, 90],
  [Layout.MASK_TYPE_YIPAOSHUANGXIANG]: [0, 0, 0, 102],
  [Layout.MASK_TYPE_HUN]: [252, 255, 87, 102],
  [Layout.MASK_HANDSELECT_SAME]: [84, 0, 0, 76.5],
};
const PLAIN_VEIL = [0, 0, 0, 127.5] as const;

type MarkName = 'lai' | 'tileArrow' | 'callMark' | 'mask' | 'tingSign' | 'buArrow' | 'discardArrow' | 'cornerMark' | 'exchangePoint';

/** What lies on the tile's face leans with it; the rest stands over the tile. `z` orders them. */
const MARKS: Readonly<Record<MarkName, { onFace: boolean; file?: string; x: number; y: number; z: number }>> = {
  lai: { onFace: true, file: 'face_icon_lain.png', x: -15, y: 28, z: 1 },
  callMark: { onFace: true, file: 'ting_mark.png', x: 22, y: -36, z: 2 },
  tileArrow: { onFace: true, x: 0, y: -36, z: 4 },
  mask: { onFace: false, x: 0, y: 0, z: 5 },
  buArrow: { onFace: false, file: 'arrow_bu.png', x: 0, y: 0, z: 6 },
  discardArrow: { onFace: false, file: 'discard_ring.png', x: 0, y: 0, z: 7 },
  cornerMark: { onFace: false, x: 28, y: 42, z: 8 },
  exchangePoint: { onFace: false, file: 'exchange_point.png', x: 0, y: -55, z: 9 },
  tingSign: { onFace: false, x: 0, y: 80, z: 10 },
};

/** Arrows by the side that they point to from a face that stands upright for the user, clockwise. */
const ARROWS = ['hu_left.png', 'hu_up.png', 'hu_right.png', 'hu_down.png'];
/** Quarter turns that bring an arrow back when the face lies on its side and takes it along. */
const TURNED_BACK: Readonly<Record<number, number | undefined>> = { [LEFT]: 3, [RIGHT]: 1 };

/** One tile anywhere on the table: a body for its place, the face of its kind bent into the body's perspective, and marks. */
export class MahjongTileNode extends Component {
  private data = NO_TILE;
  private body!: Sprite;
  private face!: Sprite;
  private bodyImage = '';
  private showsFace = false;
  private readonly marks = new Map<MarkName, Sprite>();

  private cornerFile: string | null = null;
  private fromSide: number | null = null;
  private restingMask: number | null = null;
  private isLifted = false;
  private lift = LIFT;
  private touchable = true;
  private exchangeable = false;
  private signType: number = TING_SIGN.TING_SIGN_TYPE_NONE;

  /** The parts are needed before the tile is shown for the first time. */
  build(): void {
    this.body ??= this.addSprite('tileBase', this.node, 0);
    this.face ??= this.addSprite('tileTexture', this.node, 1);
  }

  // --- what it shows

  initData(data: TileViewData): void {
    this.reset();
    this.data = { ...NO_TILE, ...data };
    this.draw();
  }

  /** Changes what is given and keeps the marks. */
  updateTile(data: Partial<TileViewData>): void {
    if ((Object.keys(data) as (keyof TileViewData)[]).every(key => data[key] === this.data[key])) return;
    this.data = { ...this.data, ...data };
    this.draw();
  }

  /** The player has chosen other tiles. */
  updateFcae(): void {
    this.draw();
    for (const [name, sprite] of this.marks) if (MARKS[name].file) this.show(sprite, MARKS[name].file!);
    this.updateArrow(this.fromSide);
    if (this.marks.get('cornerMark')?.node.active) this.setCornerMark(this.cornerFile);
  }

  /** Goes back without its marks: else after many hands every tile would carry all of them. */
  onRecycled(): void {
    this.reset();
    for (const { node } of this.marks.values()) node.destroy();
    this.marks.clear();
  }

  reset(): void {
    const { node } = this;
    node.stopAllActions();
    Object.assign(node, { x: 0, y: 0, scale: 1, angle: 0, opacity: 255 });
    for (const sprite of this.marks.values()) sprite.node.active = false;
    this.fromSide = null;
    this.restingMask = null;
    this.isLifted = false;
    this.lift = LIFT;
    this.touchable = true;
    this.exchangeable = false;
    this.signType = TING_SIGN.TING_SIGN_TYPE_NONE;
  }

  private draw(): void {
    const { id, side, index, state, isDrawStage, isAnGang } = this.data;
    const isKnown = MahjongUtil.isValidTileId(id);
    const isFourth = index + 1 > 12;
    const isBack = this.forceBack() || (isAnGang && !isFourth) || (side !== BOTTOM && !isKnown);
    const place = { state, side, position: index + 1, isDrawStage, isBack: state === TILE_STATE_SHOWGROUP && isBack };
    const body = bodyOf(place);
    this.bodyImage = body?.image ?? '';
    this.body.node.active = body !== null;
    if (body) {
      this.show(this.body, body.image);
      this.body.node.scaleX = body.isMirrored ? -1 : 1;
    }
    this.showsFace = body !== null && body.showsFace && isKnown;
    this.face.node.active = this.showsFace;
    if (this.showsFace) {
      this.face.file = this.composeMahjongTileFaceTexture(MahjongUtil.tileId2Type(id));
      const asState = state === TILE_STATE_TING ? TILE_STATE_STAND : state;
      this.updateTextureInfo(MahjongTileInfo.getTileTextureInfo(asState, side, index + 1, isDrawStage));
    }
    const veil = this.marks.get('mask');
    if (veil?.node.active) this.fitVeil(veil);
  }

  /** Lays the face onto the body. */
  updateTextureInfo(info: TileTextureRecord | null): void {
    const { node } = this.face;
    node.active = info !== null;
    if (!info) return;
    node.angle = -info.rotation;
    node.scaleX = info.scaleX || info.scale || 1;
    node.scaleY = info.scaleY || info.scale || 1;
    node.skewX = info.skewX;
    node.skewY = info.skewY;
    node.setPosition(info.offsetX, info.offsetY);
  }

  /** Puts the tile into its place in the row; null hides it. */
  updateLayoutInfo(info: TileLayoutRecord | null): void {
    this.node.active = info !== null;
    if (!info) return;
    this.node.setPosition(info.x, info.y);
    this.node.scale = info.scale;
    this.node.zIndex = info.zorder;
  }

  /** File of a kind's face, in the player's set; a game with a face of its own answers differently. */
  protected composeMahjongTileFaceTexture(kind: number): string {
    return FaceMgr.Instance.composeTileFace(`mahjong_${kind}.png`);
  }

  /** True lets melds show their backs only. */
  protected forceBack(): boolean {
    return false;
  }

  // --- marks

  /** The corner badge of a wild tile. */
  setMaskHun(isWild: boolean): void {
    this.mark('lai', isWild && this.showsFace);
  }

  /** An arrow to the side that the tile came from; a self-drawn win has a sign of its own. */
  updateArrow(fromSide: number | null): void {
    const { side, state, isAnGang, isAfterBugang, index } = this.data;
    this.fromSide = fromSide;
    this.mark('buArrow', false);
    this.mark('tileArrow', false);
    if (fromSide === null || isAnGang) return;
    if (fromSide !== side) return this.mark('tileArrow', true, ARROWS[(fromSide + (TURNED_BACK[side] ?? 0)) % ARROWS.length]);
    if (state !== TILE_STATE_SHOWGROUP) return this.mark('tileArrow', true, 'hu_zimo.png');
    const place = MahjongTileInfo.getArrowInfo(state, side, index + 1, true);
    if (!place) return;
    this.mark('buArrow', true, isAfterBugang ? this.getGuobuGangRes() : 'arrow_bu.png');
    const { node } = this.marks.get('buArrow')!;
    node.setPosition(place.x, place.y);
    node.scale = place.scale;
  }

  protected getGuobuGangRes(): string {
    return 'arrow_Afterbu.png';
  }

  setTileMask(type: number): void {
    const [r, g, b, opacity] = VEILS[type] ?? PLAIN_VEIL;
    this.mark('mask', true, this.bodyImage);
    const veil = this.marks.get('mask')!;
    veil.node.color = new Color(r, g, b);
    veil.node.opacity = opacity;
    this.fitVeil(veil);
  }

  /** Takes a veil away that came for a while. */
  unTileMask(): void {
    if (this.restingMask === null) this.mark('mask', false);
    else this.setTileMask(this.restingMask);
  }

  /** A veil that stays whenever no other one lies on the tile. */
  setRestingMask(type: number): void {
    this.restingMask = type;
    this.setTileMask(type);
  }

  private fitVeil(veil: Sprite): void {
    this.show(veil, this.bodyImage);
    veil.node.scaleX = this.body.node.scaleX;
  }

  /** Its discard declared the owner ready. */
  showCallMark(declaresTing: boolean): void {
    this.mark('callMark', declaresTing);
  }

  /** A `TING_SIGN` type: what discarding this own tile does for a ready hand. */
  showTingSign(type: number): void {
    if (!this.isOwnStanding) return;
    this.signType = type || TING_SIGN.TING_SIGN_TYPE_NONE;
    const isSuggested = type === TING_SIGN.TING_SIGN_TYPE_SUGGEST;
    this.mark(
      'tingSign',
      this.signType !== TING_SIGN.TING_SIGN_TYPE_NONE,
      isSuggested ? 'ting_sign_recommend.png' : 'ting_sign_common.png',
    );
  }

  getTileNodeTingSignType(): number {
    return this.signType;
  }

  /** Marks the newest discard of the table. */
  showDiscardMark(isNewest: boolean): void {
    if (this.data.state !== TILE_STATE_DISCARD) return;
    this.mark('discardArrow', isNewest);
    if (!isNewest) return;
    const { node } = this.marks.get('discardArrow')!;
    const { node: face } = this.face;
    // a frame around the face, leaning with it
    Object.assign(node, { scaleX: face.scaleX, scaleY: face.scaleY, skewX: face.skewX, angle: face.angle });
    node.setPosition(face.x, face.y);
  }

  /** A picture in the tile's corner, null for none. */
  setCornerMark(file: string | null): void {
    this.cornerFile = file;
    this.mark('cornerMark', file !== null);
    if (file !== null) this.marks.get('cornerMark')!.file = this.composeCornerMark(file);
  }

  /** File of a corner mark, in the player's set; a game with a mark of its own answers differently. */
  protected composeCornerMark(file: string): string {
    return FaceMgr.Instance.composeTileFace(file);
  }

  /** A golden bar at the foot of what came with the tile exchange. */
  showExchangePoint(isExchanged: boolean): void {
    if (this.data.state === TILE_STATE_STAND) this.mark('exchangePoint', isExchanged);
  }

  isExchangeBack(): boolean {
    return this.marks.get('exchangePoint')?.node.active ?? false;
  }

  private mark(name: MarkName, isOn: boolean, file = MARKS[name].file): void {
    let sprite = this.marks.get(name);
    if (!sprite && !isOn) return;
    const { onFace, x, y, z } = MARKS[name];
    if (!sprite) {
      sprite = this.addSprite(name, onFace ? this.face.node : this.node, z);
      sprite.node.setPosition(x, y);
      this.marks.set(name, sprite);
    }
    sprite.node.active = isOn;
    if (isOn && name !== 'cornerMark') this.show(sprite, file!);
  }

  private show(sprite: Sprite, file: string): void {
    sprite.file = FaceMgr.Instance.composeTileFace(file);
  }

  private addSprite(name: string, parent: Node, z: number): Sprite {
    const node = new Node(name);
    parent.addChild(node, z);
    return node.addComponent(Sprite);
  }

  // --- touch and place

  liftUp(offset = this.lift): void {
    if (this.isLifted) return;
    this.isLifted = true;
    this.lift = offset;
    this.node.y += offset;
  }

  liftDown(offset = this.lift): void {
    if (!this.isLifted) return;
    this.isLifted = false;
    this.lift = offset;
    this.node.y -= offset;
  }

  isUpper(): boolean {
    return this.isLifted;
  }

  getUpTileOffset(): number {
    return this.lift;
  }

  setTouchEnable(isTouchable: boolean): void {
    this.touchable = isTouchable;
  }

  isTouchEnable(): boolean {
    return this.touchable;
  }

  setExchangeClickEnable(isExchangeable: boolean): void {
    this.exchangeable = isExchangeable;
  }

  isExchangeClickEnable(): boolean {
    return this.exchangeable;
  }

  getTileSize(): { width: number; height: number } {
    const { width, height } = this.body.node;
    return width ? { width, height } : { width: OWN.width, height: OWN.height };
  }

  getTileId(): number {
    return this.data.id;
  }

  getTileColor(): number {
    return MahjongUtil.tileColor(this.data.id);
  }

  getState(): number {
    return this.data.state;
  }

  getSide(): number {
    return this.data.side;
  }

  getIndex(): number {
    return this.data.index;
  }

  private get isOwnStanding(): boolean {
    return this.data.side === BOTTOM && this.data.state === TILE_STATE_STAND;
  }
}
