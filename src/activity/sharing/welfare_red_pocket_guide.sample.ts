import type { Sample } from '../../framework/ui/Sample';
import { offerVideos } from '../testing/answers';

const data = { send_id: '100483' };

export default { data, states: { double: { data, prepare: offerVideos } } } satisfies Sample;
