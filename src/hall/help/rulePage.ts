import { BaseView } from '../../framework/ui/BaseView';
import { picture, text } from '../../framework/ui/kit';
import { palette } from '../../framework/ui/palette';
import { view } from '../../framework/ui/view';
import { column } from '../../framework/ui/widgets/line';
import type { HelpImage } from './HelpPxjsConfig';

export const PAGE_WIDTH = 1000;

/** As wide as a page, so that it can be read on a phone. */
export const pagePicture = ({ asset, width, height }: HelpImage) =>
  picture(asset, asset, { size: [PAGE_WIDTH, (height * PAGE_WIDTH) / width] });

/** A heading, and what there is to know about it, a line each; then examples. */
type Rule = readonly [head: string, ...lines: (string | HelpImage)[]];

const left = { align: 'left', x: -PAGE_WIDTH / 2 } as const;

const section = ([head, ...lines]: Rule) => [
  text('head', head, { ...left, family: 'title', fontSize: 32, color: palette.redDeep }),
  text('lines', lines.filter(line => typeof line === 'string').join('\n'), {
    ...left,
    size: [PAGE_WIDTH, 38],
    wrap: true,
    fontSize: 25,
    lineHeight: 38,
    color: palette.ink,
  }),
  ...lines.filter(line => typeof line !== 'string').map(pagePicture),
];

class RulePage extends BaseView {}

/** One game's page in the help window. */
export const rulePage = (name: string, rules: readonly Rule[]) =>
  view(name, RulePage, () => column('rules', { gap: 8, size: [PAGE_WIDTH, 0] }, rules.flatMap(section)));
