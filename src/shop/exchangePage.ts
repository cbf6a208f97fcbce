import { node } from '../engine';
import { openWindow } from '../framework/helpers/openWindow';
import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import { BaseView } from '../framework/ui/BaseView';
import { button, picture, setUsable, text } from '../framework/ui/kit';
import { fontSize, palette } from '../framework/ui/palette';
import { alive } from '../framework/ui/view';
import { PAGE } from '../framework/ui/pageScreen';
import { LOGIN_ANSWERS } from '../network/def/answerGroups';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';
import { getItemDisplayName } from '../services/def/ItemDef';
import type { BackpackEntry } from './bag';
import { DRAGONBALL_RULE, type ExchangeRule, RICE_RULE } from './def/RedeemDef';

const card = <const H extends string, const B extends string>(held: H, buttonName: B, { from, to, step, gain }: ExchangeRule, x: number) =>
  picture('card', 'sheet_ivory.png', { size: [470, 430], x, y: 30 }, [
    picture('glow', 'glow_soft.png', { size: [400, 220], y: 84, color: palette.gold, opacity: 120 }),
    picture('from', `${from}.png`, { x: -108, y: 84, scale: 1.25 }),
    picture('arrow', 'arrow_right.png', { y: 84, color: palette.goldDeep }),
    picture('to', `${to}.png`, { x: 108, y: 84, scale: 1.25 }),
    text('rule', `${step}${getItemDisplayName(from)}兑换${gain > 1 ? gain : ''}${getItemDisplayName(to)}`, {
      y: -20,
      bold: true,
      fontSize: fontSize.lead,
      color: palette.goldInk,
    }),
    text(held, '', { y: -66, color: palette.inkSoft }),
    button(buttonName, '去兑换', { kind: 'jade', size: [230, 74], y: -138 }),
  ]);

const tree = () =>
  node('exchange', { size: PAGE }, [card('balls', 'ballBtn', DRAGONBALL_RULE, -244), card('grains', 'grainBtn', RICE_RULE, 244)]);

/** What the player can exchange, and how much of it he has. */
class NodeExchange extends BaseView<typeof tree, void> {
  private grains = 0;

  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.ballBtn, () => openWindow('dragonballexchange.prefab'));
    this.tap(this.parts.grainBtn, () => openWindow('riceExchangeView.prefab', { count: this.grains }));
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.BackpackAck), this.onBackpack);
    // what was asked over a lost line has no answer
    this.listen(LOGIN_ANSWERS.map(convertMsg2ViewMsg), () => this.show());
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.ItemsAck), () => sdkconst.accountSystem.BackpackReq());
  }

  override show(): void {
    this.draw();
    sdkconst.accountSystem.BackpackReq();
  }

  private onBackpack(items: BackpackEntry[]): void {
    this.grains = items.find(({ item_id }) => item_id === RICE_RULE.from)?.amount ?? 0;
    this.draw();
  }

  private draw(): void {
    const { balls, ballBtn, grains, grainBtn } = this.parts;
    const { dragonball } = sdkconst.userinfo;
    balls.string = `现有 ${dragonball}`;
    grains.string = `现有 ${this.grains}`;
    setUsable(ballBtn, dragonball >= DRAGONBALL_RULE.step);
    setUsable(grainBtn, this.grains >= RICE_RULE.step);
  }
}

export const exchangePage = () => alive(NodeExchange, tree());
