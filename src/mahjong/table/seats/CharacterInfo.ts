import { comp, type Node, node, Sprite } from '../../../engine';
import { resolveAvatarFrameDecoId } from '../../../framework/components/AvatarFrameCpnt';
import { formatCoins } from '../../../framework/helpers/amounts';
import { setPlayerFigure } from '../../../framework/helpers/avatars';
import { formatNickname } from '../../../framework/helpers/texts';
import { sdkconst } from '../../../framework/sdkconst';
import { Spine } from '../../../framework/spine/Spine';
import { BaseComponent } from '../../../framework/ui/BaseView';
import { isOwnUser } from '../../../framework/utils/users';
import { currentTable } from '../../model/currentTable';
import { MahjongDef } from '../../model/def/MahjongDef';
import type { MahjongPlayerInfo } from '../../model/state/MahjongPlayerInfo';
import type { SeatWidget } from '../widgets';
import type { seatTree } from './characterTree';
import { SEAT_SCALE } from './seatPlaces';

const SCORE_SCALE = 1.16;
/** Chinese characters for which a plate has room, and with dots behind them. */
const NAME_UNITS = { whole: 6, cut: 4 };

/** Cut rather than too small to read. */
function shortName(name: string): string {
  return formatNickname(name, NAME_UNITS.whole) === name ? name : formatNickname(name, NAME_UNITS.cut);
}

/** Shows a player's picture: his own where he has one, else that of the number he goes by. */
export function showFigure(player: Pick<MahjongPlayerInfo, 'avatar' | 'userId' | 'figureId'>, image: Sprite): void {
  const own = sdkconst.userinfo;
  const { avatar, userId } = player;
  const isAddress = /^https?:\/\//.test(avatar);
  const figureURL = isOwnUser(userId) && own.avatarUrl ? own.avatarUrl : isAddress ? avatar : '';
  setPlayerFigure(userId, Number(avatar) > 0 ? Number(avatar) : player.figureId, { figureURL }, image);
}

/** One player at the table: who he is, what he has, and whether it is his turn. */
export class CharacterInfo extends BaseComponent<typeof seatTree> implements SeatWidget {
  playInfo_: MahjongPlayerInfo | null = null;
  /** What the seat shows, null before the first score. */
  score_: number | null = null;
  private turnLight: Spine | null = null;

  override onLoad(): void {
    this.node.scale = SEAT_SCALE;
    this.parts.score.node.scale = SCORE_SCALE;
  }

  get badges(): Node {
    return this.parts.badges;
  }

  setPlayInfo(player: MahjongPlayerInfo): void {
    this.playInfo_ = player;
    this.refreshView();
  }

  refreshView(): void {
    if (!this.playInfo_) return;
    this.parts.lb_name.string = shortName(this.playInfo_.nickName);
    this.refreshAvatar();
  }

  refreshAvatar(): void {
    const player = this.playInfo_;
    if (!player) return;
    const { avatar } = this.parts;
    showFigure(player, avatar.face);
    const fallback = isOwnUser(player.userId) ? sdkconst.userinfo.equipped : null;
    avatar.setFrameDecoId(resolveAvatarFrameDecoId(player.equipped, fallback));
  }

  /** Nobody has less than nothing in a coin match. */
  setScore(score: number | undefined): void {
    if (score === undefined || score === null || !Number.isFinite(Number(score))) return;
    const isCoinMatch = currentTable()?.isLandMatch() ?? false;
    const isNobody = Number(this.playInfo_?.userId) === 0;
    this.score_ = isCoinMatch ? (isNobody ? 0 : Math.max(0, Number(score))) : Number(score);
    this.parts.score.string = formatCoins(this.score_);
  }

  setDealer(isDealer: boolean): void {
    this.parts.dealer.node.active = isDealer;
  }

  /** A light runs around the player whose turn it is. */
  showDiscardEffect(): void {
    this.turnLight ??= this.newTurnLight();
    this.turnLight.node.active = true;
    this.turnLight.playAnimation(MahjongDef.DISCARD_RES, 'animation', true);
  }

  hideDiscardEffect(): void {
    if (this.turnLight) this.turnLight.node.active = false;
  }

  override reset(): void {
    this.parts.score.string = '';
    this.score_ = null;
    this.setDealer(false);
    this.hideDiscardEffect();
  }

  private newTurnLight(): Spine {
    const light = node('discard_effect', { comps: [comp(Spine)] });
    this.parts.bg_kuang.addChild(light);
    return light.getComponent(Spine)!;
  }
}
