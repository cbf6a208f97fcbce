import { comp, node, part, seal } from '../../../engine';
import { AvatarFrameCpnt } from '../../components/AvatarFrameCpnt';
import { sprite, type NodeProps } from '../kit';

/** A player's head with its frame, 128 units wide. */
export const avatar = <const N extends string>(name: N, props: NodeProps = {}) =>
  seal(
    part(
      AvatarFrameCpnt,
      node(name, { size: [128, 128], ...props, comps: [comp(AvatarFrameCpnt)] }, [
        node('mask', {}, [sprite('img', { sizeMode: 'custom', round: true }, { size: [88, 88] })]),
        sprite('frame'),
      ]),
    ),
  );
