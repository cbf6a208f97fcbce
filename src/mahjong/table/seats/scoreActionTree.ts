import { node } from '../../../engine';
import { scoreLabels } from './scoreLabelTree';

export const tree = () => node('scoreAction', {}, [scoreLabels('labels')]);
