import { node } from '../../engine';
import { BaseView } from '../../framework/ui/BaseView';
import { alive } from '../../framework/ui/view';
import { tabs } from '../../framework/ui/widgets/tabs';
import { DecoCategory } from '../../services/def/DecoDef';
import { PAGE, showPage } from '../../framework/ui/pageScreen';
import { BAG_PAGE, BAG_TABS } from './bagKit';
import { dressPage } from './dressPage';
import { itemPage } from './itemPage';

const captions = { ware: '道具', frame: '头像框', paizhuo: '牌桌', paibei: '牌背' };

const tree = () =>
  node('bag', { size: PAGE }, [
    tabs('bagTabs', captions, { tabSize: [180, BAG_TABS], y: (PAGE[1] - BAG_TABS) / 2 }),
    node('bagPages', { size: BAG_PAGE, y: (BAG_PAGE[1] - PAGE[1]) / 2 }, [
      itemPage(),
      dressPage('frame', DecoCategory.AVATAR_FRAME),
      dressPage('paizhuo', DecoCategory.MJ_TABLE),
      dressPage('paibei', DecoCategory.MJ_TILE_BACK),
    ]),
  ]);

/** The player's things: what he can use, and what he can wear. */
class NodeBag extends BaseView<typeof tree, void> {
  override addEvent(): void {
    super.addEvent();
    this.onPart(this.parts.bagTabs, 'choose', this.open);
  }

  override show(): void {
    this.open(this.parts.bagTabs.chosen!);
  }

  private open(tab: keyof typeof captions): void {
    this.parts.bagTabs.chosen = tab;
    showPage(this.parts.bagPages, tab);
  }
}

export const bagPage = () => alive(NodeBag, tree());
