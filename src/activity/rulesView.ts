import { view } from '../framework/ui/view';
import { readingSheet, ReadingWindow, rules } from '../framework/ui/widgets/readingSheet';

/** A window that tells an activity's rules. */
export const rulesView = (name: string, title: string, lines: readonly string[]) =>
  view(name, class RulesView extends ReadingWindow {}, () => readingSheet(title, rules(lines)));
