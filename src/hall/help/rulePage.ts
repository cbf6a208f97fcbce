import { BaseView } from '../../framework/ui/BaseView';
import { text } from '../../framework/ui/kit';
import { palette } from '../../framework/ui/palette';
import { view } from '../../framework/ui/view';
import { column } from '../../framework/ui/widgets/line';

export const PAGE_WIDTH = 1000;

/** A heading, and what there is to know about it, a line each. */
type Rule = readonly [head: string, ...lines: string[]];

const left = { align: 'left', x: -PAGE_WIDTH / 2 } as const;

const section = ([head, ...lines]: Rule) => [
  text('head', head, { ...left, family: 'title', fontSize: 32, color: palette.redDeep }),
  text('lines', lines.join('\n'), { ...left, size: [PAGE_WIDTH, 38], wrap: true, fontSize: 25, lineHeight: 38, color: palette.ink }),
];

class RulePage extends BaseView {}

/** One game's page in the help window. */
export const rulePage = (name: string, rules: readonly Rule[]) =>
  view(name, RulePage, () => column('rules', { gap: 8, size: [PAGE_WIDTH, 0] }, rules.flatMap(section)));
