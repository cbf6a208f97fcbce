import { view } from '../../../framework/ui/view';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEventDef } from '../../model/def/MahjongEventDef';
import { tell } from '../../model/msg/TableMessages';
import type { MahjongData } from '../../model/state/MahjongData';
import { ActionPanel } from '../../table/panels/ActionPanel';
import { tree } from '../../table/panels/actionPanelTree';

/** Whoever has declared and passes his kong throws the drawn tile with the same tap: nothing else is left to him. */
class HarbinActionPanel extends ActionPanel {
  protected override pass(table: MahjongData): void {
    if (!table.isSelfCalled() || !table.hasActionPermission(MahjongDef.Action.ACTION_TYPE_DISCARD)) return super.pass(table);
    const drawn = table.getSelfPlayerInfo()?.getDrawTile();
    if (drawn) tell(MahjongEventDef.GAME_REQUEST_DISCARD, { tileId: drawn.id });
  }
}

export const harbinActionPanel = view('actionPanel', HarbinActionPanel, tree);
