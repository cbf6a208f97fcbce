import { comp, node, part, seal, Toggle, type TouchEvent, type Tree } from '../../../engine';
import { ClickSound } from '../../components/ClickSound';
import { type NodeProps, picture, text, THUMB } from '../kit';
import { SecondTap } from '../meant';
import { fontSize, palette } from '../palette';

/** Stays as the first of two taps has set it. */
class SteadyToggle extends Toggle {
  private readonly secondTap = new SecondTap();

  protected override clicked(event: TouchEvent): void {
    if (!this.secondTap.isOn(this)) super.clicked(event);
  }
}

/** Marks on and off, with a caption to the right that can be pressed too. The part emits 'toggle' for the player's own taps. */
function toggle<const N extends string>(
  name: N,
  look: 'switch' | 'check',
  caption: string,
  props: NodeProps & { isChecked?: boolean },
): Tree<N, Toggle, never> {
  const { isChecked = false, ...rest } = props;
  const mark = look === 'switch' ? 84 : 44;
  const label = text('des', caption, { align: 'left', x: mark / 2 + 8, color: palette.ink, fontSize: fontSize.body });
  // the words are as good to press as the mark, which stays the node's origin
  const letters = Math.max(...caption.split('\n').map(({ length }) => length));
  const width = caption ? mark + 8 + letters * fontSize.body : mark;
  const on = picture('on', `${look}_on.png`, { active: isChecked });
  const made = node(
    name,
    {
      size: [width, 44],
      anchor: [mark / 2 / width, 0.5],
      leastTouch: THUMB,
      ...rest,
      comps: [comp(SteadyToggle, { checkMark: on, isChecked, transition: 'scale' }), comp(ClickSound), ...(rest.comps ?? [])],
    },
    caption ? [picture('off', `${look}_off.png`), on, label] : [picture('off', `${look}_off.png`), on],
  );
  return seal(part(Toggle, made));
}

type ToggleProps = NodeProps & { isChecked?: boolean };

/** On or off, at once. */
export const switchButton = <const N extends string>(name: N, props: ToggleProps = {}) => toggle(name, 'switch', '', props);

export const checkBox = <const N extends string>(name: N, caption = '', props: ToggleProps = {}) => toggle(name, 'check', caption, props);
