import { currentTable } from '../../../model/currentTable';
import { MahjongDef } from '../../../model/def/MahjongDef';
import { KonType } from '../../../model/def/TableNumbers';
import { ActionPanel } from '../../../table/panels/ActionPanel';
import type { MahjongHZXLData } from '../model/MahjongHZXLData';
import { ActionSaveObj } from './ActionSaveObj';

const { Action } = MahjongDef;

/** Warns a new player of melds that cost him a concealed hand. */
export class MahjongHZXLActionPanel extends ActionPanel {
  private readonly mingGangTips = new ActionSaveObj(2, 'minggang');
  private readonly anGangTips = new ActionSaveObj(1, 'angang');
  private readonly pengTips = new ActionSaveObj(2, 'peng');

  override showCurServerActionButton(): void {
    super.showCurServerActionButton();
    this.showMeldTip();
  }

  private showMeldTip(): void {
    const table = currentTable<MahjongHZXLData>();
    const [kong] = table?.getSelfGangMelds() ?? [];
    const isConcealed =
      table
        ?.getSelfPlayerInfo()
        ?.getHand()
        .getMeldList()
        .every(meld => meld.isAnGang()) ?? false;
    this.setTip(null);
    // who can win needs no advice on melds
    if (!table || !isConcealed || table.hasActionPermission(Action.ACTION_TYPE_WIN)) return;
    if (kong?.getMeldType() === KonType.AN) this.tipOnce(this.anGangTips, '暗杠保留门清暗刻');
    else if (kong) this.tipOnce(this.mingGangTips, '明杠破坏门清暗刻');
    else if (table.hasActionPermission(Action.ACTION_TYPE_PENG)) this.tipOnce(this.pengTips, '碰牌后将无门清');
  }

  private tipOnce(counter: ActionSaveObj, text: string): void {
    if (!counter.isCanShow()) return;
    counter.saveConfig();
    this.setTip(text);
  }
}
