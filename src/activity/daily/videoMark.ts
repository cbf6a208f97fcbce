import { type NodeProps, picture } from '../../framework/ui/kit';

/** Stands on a button that starts a video. */
export const videoMark = <const N extends string = 'adMark'>(props: NodeProps = {}, name = 'adMark' as N) =>
  picture(name, 'sign_video.png', { scale: 0.72, ...props });
