import { node } from '../../engine';
import { openWindow } from '../../framework/helpers/openWindow';
import { itemPicture } from '../../framework/helpers/pictures';
import { showToast } from '../../framework/helpers/toast';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { BaseView } from '../../framework/ui/BaseView';
import { picture, pictureButton, sprite, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive } from '../../framework/ui/view';
import { list } from '../../framework/ui/widgets/list';
import { LOGIN_ANSWERS } from '../../network/def/answerGroups';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { EnumItem, getItemDisplayName } from '../../services/def/ItemDef';
import { bagEntries, type BackpackEntry, bagWindowOf } from '../../shop/bag';
import { RICE_RULE } from '../../shop/def/RedeemDef';
import { emptyNote } from '../../framework/ui/pageScreen';
import { BAG_PAGE } from './bagKit';

const CELL: [number, number] = [238, 246];

/** Picture and words make room for a line below them. */
const RISE = 16;

const cell = () =>
  node('bagItem', { size: CELL }, [
    pictureButton('BtnGoods', 'sheet_ivory.png', { size: CELL }, [
      node('thing', {}, [
        picture('glow', 'glow_soft.png', { size: [180, 150], y: 44, color: palette.gold, opacity: 120 }),
        sprite('ImgGoods', {}, { y: 44, scale: 1.1 }),
        text('TextName', '', { y: -36, bold: true, color: palette.ink, size: [210, 28], shrink: true }),
        text('TextCount', '', { y: -66, bold: true, fontSize: fontSize.lead, color: palette.goldInk }),
      ]),
      text('lbl_rice_tips', `${RICE_RULE.step}个米粒兑换一袋大米`, { y: -84, size: [208, 24], shrink: true, color: palette.inkSoft }),
    ]),
  ]);

/** One item; a tap uses it. */
class BagItem extends BaseView<typeof cell, BackpackEntry> {
  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.BtnGoods, this.onClick);
  }

  override show({ item_id, amount, name }: BackpackEntry): void {
    const { thing, ImgGoods, TextName, TextCount, lbl_rice_tips } = this.parts;
    ImgGoods.setSFAsyncEx(itemPicture(item_id));
    TextName.string = name || getItemDisplayName(item_id);
    TextCount.string = `x${amount}`;
    lbl_rice_tips.node.active = item_id === EnumItem.RICE_GRAIN;
    thing.y = lbl_rice_tips.node.active ? RISE : 0;
  }

  private onClick(): void {
    const use = bagWindowOf(this._data);
    if (use) openWindow<string>(use.name, use.data);
    else showToast('该物品暂不可使用');
  }
}

const tree = () =>
  node('ware', { size: BAG_PAGE }, [
    list('items', { size: BAG_PAGE, row: () => alive(BagItem, cell()), gap: 14, lanes: 4 }),
    emptyNote('empty', '还没有道具，比赛和活动里有奖励', { active: false }),
  ]);

/** What the player has won and can use. */
class BagItemPage extends BaseView<typeof tree, void> {
  override addEvent(): void {
    super.addEvent();
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.BackpackAck), this._onBackpackUpdate);
    // what was asked over a lost line has no answer
    this.listen(LOGIN_ANSWERS.map(convertMsg2ViewMsg), () => this.show());
    this.listen(
      [ApiMsgEnum.ItemsAck, ApiMsgEnum.VirtOrdSubmitAck, ApiMsgEnum.PhysOrdSubmitAck].map(convertMsg2ViewMsg),
      this._requestBackpack,
    );
  }

  override show(): void {
    this._requestBackpack();
  }

  private _requestBackpack(): void {
    sdkconst.accountSystem.BackpackReq();
  }

  private _onBackpackUpdate(items: BackpackEntry[]): void {
    const entries = bagEntries(items);
    this.parts.items.setRecords(entries);
    this.parts.empty.active = entries.length === 0;
  }
}

export const itemPage = () => alive(BagItemPage, tree());
