import { MahjongPlayView } from '../../../table/MahjongPlayView';

/** The table of the red-dragon game. */
export class MahjongHZXLPlayView extends MahjongPlayView {}
