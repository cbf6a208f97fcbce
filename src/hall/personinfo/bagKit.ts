import { PAGE } from '../../framework/ui/pageScreen';

export const BAG_TABS = 64;
/** Room of a page of the bag, below its tabs. */
export const BAG_PAGE: [number, number] = [PAGE[0], PAGE[1] - BAG_TABS - 14];
