import { BaseWindow } from '../framework/ui/BaseView';
import { dim, sheet, text } from '../framework/ui/kit';
import { fontSize, palette } from '../framework/ui/palette';
import { screen, view } from '../framework/ui/view';
import { scroller } from '../framework/ui/widgets/list';

const ROOM: [number, number] = [660, 330];

/** A window that tells an activity's rules. */
export function rulesView(name: string, { title, rules }: { title: string; rules: string }) {
  const tree = () =>
    screen([
      dim(),
      sheet('sheet', { size: [760, 480], title }, [
        scroller(
          'scrollView',
          ROOM,
          text('rules', rules, { size: ROOM, align: 'left', wrap: true, lineHeight: 34, fontSize: fontSize.body, color: palette.ink }),
          { y: -34 },
        ),
      ]),
    ]);

  class RulesView extends BaseWindow<typeof tree, void> {
    override show(): void {
      this.parts.scrollView.scrollToTop(0);
    }
  }
  return view(name, RulesView, tree);
}
