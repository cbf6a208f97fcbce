import { view } from '../../../framework/ui/view';
import { currentTable } from '../../model/currentTable';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEventDef } from '../../model/def/MahjongEventDef';
import { tell } from '../../model/msg/TableMessages';
import type { MahjongData } from '../../model/state/MahjongData';
import { ActionPanel } from '../../table/panels/ActionPanel';
import { ActionButton } from '../../table/panels/actionButtons';
import { tree } from '../../table/panels/actionPanelTree';

const { ACTION_TYPE_CALL, ACTION_TYPE_DISCARD } = MahjongDef.Action;

class HarbinActionPanel extends ActionPanel {
  /** Only a declared hand wins, so the discard that the user has looked for declares it. */
  override clickBtn(id: number): void {
    const table = currentTable();
    if (id === ActionButton.BTN_DISCARD && table?.hasActionPermission(ACTION_TYPE_CALL)) table.setDeclaringTing(true);
    super.clickBtn(id);
  }

  /** Whoever has declared and passes his kong throws the drawn tile with the same tap: nothing else is left to him. */
  protected override pass(table: MahjongData): void {
    if (!table.isSelfCalled() || !table.hasActionPermission(ACTION_TYPE_DISCARD)) return super.pass(table);
    const drawn = table.getSelfPlayerInfo()?.getDrawTile();
    if (drawn) tell(MahjongEventDef.GAME_REQUEST_DISCARD, { tileId: drawn.id });
  }
}

export const harbinActionPanel = view('actionPanel', HarbinActionPanel, tree);
