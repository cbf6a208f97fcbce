import type { Sample } from '../../framework/ui/Sample';
import { ActivityId } from '../def/ActivityDef';
import { answerPanels } from '../testing/answers';

const at = (friends: object[]) => ({
  prepare: () => answerPanels({ [ActivityId.INVITE_GIFT]: { max: 5, rewards: { 1000: 2000, 2000: 1 }, friends } }),
});
const friend = (nickname: string, received: boolean, avatar = '') => ({ uid: nickname, nickname, avatar, received });

export default { ...at([friend('小河', true), friend('麻将老王', false)]), states: { alone: at([]) } } satisfies Sample;
