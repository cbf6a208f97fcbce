import { comp, node, type Component, type Ctor, type Node } from '../../../engine';
import { Turning } from '../../components/Turning';
import { dim, panel, picture, text } from '../kit';
import { fontSize, palette } from '../palette';

/** The node tree of a cover that waits for something. */
export const waitCover = (name: string, caption: string, component: Ctor<Component>): Node =>
  node(name, { size: [1280, 720], comps: [comp(component)] }, [
    dim('mask', 1),
    panel('wait', { size: [320, 190] }, [
      picture('spinner', 'spinner.png', { y: 26, comps: [comp(Turning)] }),
      text('tips', caption, { y: -54, fontSize: fontSize.body, color: palette.soft }),
    ]),
  ]);
