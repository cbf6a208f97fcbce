import { openWindow } from '../../helpers/openWindow';
import { formatGold2 } from '../../helpers/amounts';
import { sdkconst } from '../../sdkconst';
import { BaseWindow } from '../BaseView';
import { button, dim, picture, sheet, text } from '../kit';
import { fontSize, palette } from '../palette';
import { screen, view } from '../view';

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [680, 360], title: '补充金币' }, [
      text('coins', '', { y: 62, fontSize: fontSize.lead, color: palette.ink }),
      picture('shop', 'row_ivory.png', { size: [580, 120], y: -52 }, [
        picture('icon', 'icon_coin.png', { x: -232, scale: 1.3 }),
        text('name', '金币商城', { align: 'left', x: -184, y: 16, bold: true, fontSize: fontSize.lead, color: palette.ink }),
        text('des', '补充后接着打', { align: 'left', x: -184, y: -20, fontSize: fontSize.body, color: palette.inkSoft }),
        button('goBtn', '前往', { kind: 'red', size: [172, 70], x: 186 }),
      ]),
    ]),
  ]);

/** Tells a player without enough coins how to get more and play on. */
class AddHpWindow extends BaseWindow<typeof tree, void> {
  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.goBtn, this.goToShop);
  }

  override show(): void {
    this.parts.coins.string = `现有金币 ${formatGold2(sdkconst.userinfo.coin)}`;
  }

  private goToShop(): void {
    this.hide();
    openWindow('MallView.prefab');
  }
}

export default view('addHpWindow', AddHpWindow, tree);
