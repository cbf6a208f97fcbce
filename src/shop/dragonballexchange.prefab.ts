import { openWindow } from '../framework/helpers/openWindow';
import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import { BaseWindow } from '../framework/ui/BaseView';
import { button, dim, picture, setUsable, sheet, text } from '../framework/ui/kit';
import { fontSize, palette } from '../framework/ui/palette';
import { screen, view } from '../framework/ui/view';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';
import { DRAGONBALL_RULE } from './def/RedeemDef';

const { step, gain } = DRAGONBALL_RULE;

const offer = <const N extends string>(name: N, steps: number, x: number) =>
  picture('offer', 'row_ivory.png', { size: [290, 270], x, y: -26 }, [
    picture('ball', '1002.png', { x: -62, y: 52 }),
    picture('arrow', 'arrow_right.png', { y: 52, scale: 0.7, color: palette.goldDeep }),
    picture('coin', '1000.png', { x: 62, y: 52 }),
    text('give', `${step * steps}龙珠`, { x: -62, y: -12, bold: true, color: palette.ink }),
    text('get', `${gain * steps}金币`, { x: 62, y: -12, bold: true, color: palette.goldInk }),
    button(name, '兑换', { kind: steps > 1 ? 'red' : 'jade', size: [190, 66], y: -82 }),
  ]);

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [700, 480], title: '龙珠兑换' }, [
      text('held', '', { y: 134, fontSize: fontSize.lead, color: palette.ink }),
      offer('one', 1, -158),
      offer('ten', 10, 158),
    ]),
  ]);

/** What dragon balls are worth. */
class DragonBallExchange extends BaseWindow<typeof tree, void> {
  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.one, () => this.open(1));
    this.tap(this.parts.ten, () => this.open(10));
    this.listen([ApiMsgEnum.ItemsAck, ApiMsgEnum.BackpackAck].map(convertMsg2ViewMsg), () => this.show());
  }

  override show(): void {
    const { dragonball } = sdkconst.userinfo;
    this.parts.held.string = `现有龙珠 ${dragonball}`;
    setUsable(this.parts.one, dragonball >= step);
    setUsable(this.parts.ten, dragonball >= 10 * step);
  }

  private open(steps: number): void {
    openWindow('dragonballexchangedetail.prefab', { count: sdkconst.userinfo.dragonball, steps });
  }
}

export default view('dragonballexchange', DragonBallExchange, tree);
