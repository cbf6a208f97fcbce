import { Sprite } from '../../engine';
import { formatCoins } from '../../framework/helpers/amounts';
import { openWindow } from '../../framework/helpers/openWindow';
import { dim, picture, pictureButton, progress, setUsable, sheet, sprite, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { ActivityId } from '../def/ActivityDef';
import type { PiggyBankPanel } from '../def/panels';
import { PackWindow } from '../packs/PackWindow';

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [860, 520], title: '存钱罐' }, [
      pictureButton('question', 'sign_help.png', { x: -386, y: 222 }),
      picture('pig', 'piggy_bank_pig.png', { x: -210, y: -36 }),
      text('holds', '存满可得', { x: 190, y: 128, fontSize: fontSize.lead, color: palette.inkSoft }),
      text('label_coin', '1000j', { x: 190, y: 74, font: 'num_coin.fnt', fontSize: 52 }),
      progress('saved', { x: 190, y: 6, size: [360, 26] }),
      text('lbltarget', '', { x: 190, y: -44, size: [380, 60], wrap: true, color: palette.ink }),
      pictureButton('btn_open', 'piggy_bank_btn_yello_n.png', { x: 190, y: -146 }, [sprite('caption', {}, { y: 4 })]),
    ]),
  ]);

/** Coins that the player saves by playing, and gets out with a payment once the bank is full. */
class PiggyBankView extends PackWindow<typeof tree, Partial<PiggyBankPanel>> {
  protected readonly activityId = ActivityId.PIGGY_BANK;

  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.question, () => openWindow('piggyBankExplainView.prefab'));
    this.tap(this.parts.btn_open, () => this.buy(this.panel?.current_package ?? 1));
  }

  protected override showPanel(panel: Partial<PiggyBankPanel> | null): void {
    const { target = 0, progress: saved = 0, can_purchase = false, current_package = 1 } = panel ?? {};
    const { label_coin, saved: bar, lbltarget, btn_open, caption } = this.parts;
    const look = can_purchase ? 'h' : 'n';
    label_coin.string = `${formatCoins(target)}j`;
    bar.progress = target > 0 ? saved / target : 0;
    lbltarget.string = saved >= target ? '存钱罐已满快快开启吧' : `存满${formatCoins(target)}即可开启, 现在已存${saved}金币`;
    lbltarget.node.active = panel !== null;
    btn_open.getComponent(Sprite)!.file = `piggy_bank_btn_yello_${look}.png`;
    caption.setSFAsyncEx(`piggy_bank_btn_text_${current_package === 1 ? 6 : 18}ykq_${look}.png`);
    setUsable(btn_open, can_purchase);
  }
}

export default view('activity_piggy_bank', PiggyBankView, tree);
