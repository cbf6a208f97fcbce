import type { Sample } from '../framework/ui/Sample';

export default { data: { item_id: 2003, amount: 2, itemName: '1袋大米' } } satisfies Sample;
