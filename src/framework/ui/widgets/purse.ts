import { node } from '../../../engine';
import { formatCoins } from '../../helpers/amounts';
import { convertMsg2ViewMsg, sdkconst } from '../../sdkconst';
import { BaseView } from '../BaseView';
import { picture, text } from '../kit';
import { alive } from '../view';
import { PURSE_ANSWERS } from '../../../network/def/answerGroups';

const amount = <const N extends string>(name: N, icon: string, x: number) =>
  picture('pill', 'panel_pill.png', { size: [200, 46], x }, [
    picture('icon', icon, { x: -84 }),
    text(name, '0', { bold: true, align: 'left', x: -52, size: [134, 30], shrink: true, color: '#fff3cf' }),
  ]);

const tree = (x = 0) =>
  node('purse', { size: [420, 46], x }, [amount('coin', 'icon_coin.png', -108), amount('sycee', 'icon_sycee.png', 108)]);

/** The player's coins and sycee, as they change. */
class Purse extends BaseView<typeof tree, void> {
  override addEvent(): void {
    super.addEvent();
    this.listen(PURSE_ANSWERS.map(convertMsg2ViewMsg), () => this.show());
  }

  override show(): void {
    const { coin, sycee } = sdkconst.userinfo;
    this.parts.coin.string = formatCoins(coin);
    this.parts.sycee.string = formatCoins(sycee);
  }
}

export const purse = (x = 0) => alive(Purse, tree(x));
