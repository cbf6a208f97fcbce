import { comp, node, part, seal, Sprite, type Tree } from '../../../engine';
import { AvatarFrameCpnt } from '../../../framework/components/AvatarFrameCpnt';
import { picture, sprite, text } from '../../../framework/ui/kit';
import { palette } from '../../../framework/ui/palette';
import { alive } from '../../../framework/ui/view';
import { MahjongDef } from '../../model/def/MahjongDef';
import { CharacterInfo } from './CharacterInfo';
import { MissingIconAnim } from './MissingIconAnim';
import { PlayerCard } from './PlayerCard';
import { playerCardTree } from './playerCardTree';
import { seatParts, SIDES } from './seatPlaces';

export const seatTree = ({ plate, dealer, badges } = seatParts(MahjongDef.Side.SIDE_BOTTOM)) =>
  node('character', { size: [104, 132] }, [
    part(
      AvatarFrameCpnt,
      node('avatar', { y: 24, size: [80, 80], comps: [comp(AvatarFrameCpnt)] }, [
        node('bg_kuang'),
        seal(node('mask', {}, [sprite('img', { sizeMode: 'custom', round: true, file: 'head_1.png' }, { size: [74, 74] })])),
        node('frame', { scale: 0.8, comps: [comp(Sprite)] }),
      ]),
    ),
    picture('plate', 'changgui_zhuanyong.png', { size: [116, 48], ...plate }),
    text('lb_name', '', { fontSize: 19, x: plate.x, y: plate.y + 11, size: [110, 22], shrink: true }),
    text('score', '', {
      font: 'num_white.fnt',
      fontSize: 17,
      x: plate.x,
      y: plate.y - 10,
      size: [84, 20],
      shrink: true,
      color: palette.gold,
    }),
    picture('dealer', 'dealer_mark.png', { ...dealer, scale: 0.94, active: false }),
    node('badges', badges),
  ]);

const seat = (side: number) => Object.assign(alive(CharacterInfo, seatTree(seatParts(side))), { name: `character${side}` }) as Tree;

/** The card of a player, which opens by a tap. */
export const playerCard = () => alive(PlayerCard, playerCardTree());

/** The four players, their missing suits, and the places of their cards. */
export const tree = () =>
  node('characterInfo', {}, [
    node('seats', {}, SIDES.map(seat) as []),
    alive(MissingIconAnim, node('layermissing')),
    node('cards', {}, SIDES.map(side => node(`card${side}`)) as []),
  ]);
