import { type Node, Sprite, tween } from '../../engine';
import { formatNickname } from '../../framework/helpers/texts';
import { panel, sprite, text } from '../../framework/ui/kit';
import { fontSize } from '../../framework/ui/palette';
import { row } from '../../framework/ui/widgets/line';
import type { MahjongPlayerInfo } from '../model/state/MahjongPlayerInfo';
import { showFigure } from '../table/seats/CharacterInfo';

const NAME_UNITS = 12;
/** Below the word, on the lower edge of its ribbon. */
const Y = -150;
// in seconds
const APPEARS_AT = 0.2;
const APPEARS_IN = 0.15;

/** A player's picture and name. */
export function ownerPlate(player: MahjongPlayerInfo): Node {
  const face = sprite('face', { sizeMode: 'custom', round: true }, { size: [42, 42] });
  const name = text('name', formatNickname(player.nickName, NAME_UNITS), { fontSize: fontSize.lead, bold: true });
  const plate = panel('owner', { size: [236, 52], y: Y, opacity: 0 }, [row('who', { gap: 8 }, [face, name])]);
  showFigure(player, face.getComponent(Sprite)!);
  tween(plate).delay(APPEARS_AT).to(APPEARS_IN, { opacity: 255 }).start();
  return plate;
}
