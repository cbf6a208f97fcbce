import { node, type Tree } from '../../engine';
import { openWindow } from '../../framework/helpers/openWindow';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { BaseView } from '../../framework/ui/BaseView';
import { screenChanged, TurningButton } from '../../framework/ui/meant';
import { button, type ButtonKind, picture, pictureButton, setCaption, setKind, setUsable, sprite, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive } from '../../framework/ui/view';
import { list } from '../../framework/ui/widgets/list';
import { formatRemainingTime } from '../../framework/timer/timeTexts';
import { momentOf } from '../../framework/timer/ZorvTime';
import { LOGIN_ANSWERS } from '../../network/def/answerGroups';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { DecoCategory, DecoState, decoStateOf, DEFAULT_DECO, getDecoDisplayConfig } from '../../services/def/DecoDef';
import { DecoBridge } from '../../shop/deco/DecoBridge';
import { type DecoItemEntry, DecoMgr } from '../../shop/deco/DecoMgr';
import { avatar } from '../../framework/ui/widgets/avatar';
import { BAG_PAGE } from './bagKit';

const CELL: [number, number] = [196, 214];
const PREVIEW = 356;

/** Until when a decoration is the player's; empty for one that he doesn't have. */
function validity(entry: DecoItemEntry): string {
  if (DecoMgr.Instance.isLocked(entry)) return '';
  return `有效期：${entry.expire_at ? formatRemainingTime(momentOf(entry.expire_at)) : '永久'}`;
}

interface Choice {
  entry: DecoItemEntry;
  isChosen: boolean;
  choose: () => void;
}

const cell = () =>
  node('deco', { size: CELL }, [
    pictureButton('checked', 'row_ivory.png', { size: CELL }, [
      sprite('img', {}, { y: 26 }),
      text('title', '', { y: -58, bold: true, color: palette.ink }),
      text('time', '', { y: -86, fontSize: fontSize.body, color: palette.inkSoft, size: [180, 20], shrink: true }),
      picture('lock', 'sign_lock.png', { x: 72, y: 82, color: palette.goldInk }),
      picture('mark', 'tab_on.png', { size: [84, 40], x: -48, y: 86 }, [
        text('worn', '使用中', { fontSize: fontSize.body, color: palette.goldInk, bold: true, y: 2 }),
      ]),
    ]),
  ]);

class DressDecoItem extends BaseView<typeof cell, Choice> {
  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.checked, () => this._data.choose());
  }

  override show({ entry, isChosen }: Choice): void {
    const { checked, img, title, time, lock, mark } = this.parts;
    const { smallIcon, name, description } = getDecoDisplayConfig(entry.category, entry.id);
    const isLocked = DecoMgr.Instance.isLocked(entry);
    checked.node.getComponent<{ file: string }>('Sprite')!.file = isChosen ? 'row_ivory_on.png' : 'row_ivory.png';
    img.setSFAsyncEx(smallIcon);
    img.node.opacity = isLocked ? 150 : 255;
    title.string = name;
    time.string = isLocked ? description : validity(entry);
    lock.node.active = isLocked;
    mark.node.active = entry.state === DecoState.EQUIPPED;
  }
}

/** The table is shown as wide as the preview, a tile large. */
const PICTURE_SCALE: Partial<Record<DecoCategory, number>> = { [DecoCategory.MJ_TABLE]: 0.78, [DecoCategory.MJ_TILE_BACK]: 1.5 };

const tree = (name: string, category: DecoCategory) =>
  node(name, { size: BAG_PAGE }, [
    picture('preview', 'sheet_ivory.png', { size: [PREVIEW, BAG_PAGE[1]], x: (PREVIEW - BAG_PAGE[0]) / 2 }, [
      picture('glow', 'glow_soft.png', { size: [320, 280], y: 110, color: palette.gold, opacity: 120 }),
      avatar('head', { y: 110, scale: 1.5 }),
      sprite('picture', {}, { y: 110, scale: PICTURE_SCALE[category] ?? 1 }),
      text('title', '', { y: -38, family: 'title', fontSize: fontSize.heading, color: palette.jadeDeep }),
      text('description', '', { y: -80, color: palette.inkSoft }),
      text('time', '', { y: -112, color: palette.goldInk }),
      button('equip', '使用', { kind: 'red', size: [230, 72], y: -184 }),
    ]),
    list('decos', {
      size: [BAG_PAGE[0] - PREVIEW - 14, BAG_PAGE[1]],
      x: (PREVIEW + 14) / 2,
      row: () => alive(DressDecoItem, cell()),
      gap: 12,
      lanes: 3,
    }),
  ]);

interface Action {
  caption: string;
  kind: ButtonKind;
  /** Absent where there is nothing to do. */
  run?: () => void;
}

/** All decorations of a category, and the chosen one as it will look. */
class DressDecoPage extends BaseView<() => ReturnType<typeof tree>, void> {
  category!: DecoCategory;
  private _configs: DecoItemEntry[] = [];
  /** 0: the one that the player wears. */
  private chosenId = 0;
  /** Puts the chosen one on, or takes it off. */
  private button = new TurningButton();

  override addEvent(): void {
    super.addEvent();
    // once it is on, the button takes it off
    this.spend(this.parts.equip, () => this.button.isMeant() && this.action().run?.());
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.DecoInfoAck), this.draw);
    // what was asked over a lost line has no answer
    this.listen(LOGIN_ANSWERS.map(convertMsg2ViewMsg), () => this.show());
    this.listen([ApiMsgEnum.EquipDecoAck, ApiMsgEnum.UnequipDecoAck].map(convertMsg2ViewMsg), this.onChanged);
  }

  override show(): void {
    this.chosenId = 0;
    this.draw();
    DecoBridge.request(this.category);
  }

  private get chosen(): DecoItemEntry {
    return this._configs.find(({ id }) => id === this.chosenId) ?? this._configs.find(isWorn) ?? this._configs[0];
  }

  private draw(): void {
    const worn = DecoMgr.Instance.getEquippedDecoId(this.category);
    this._configs = DecoMgr.Instance.buildMergedItems(this.category).map(entry => ({
      ...entry,
      state: decoStateOf(entry.id, entry.state, worn),
    }));
    this.choose(this.chosen.id);
  }

  private choose(id: number): void {
    if (id !== this.chosenId) this.button = new TurningButton();
    this.chosenId = id;
    const choices = this._configs.map(entry => ({ entry, isChosen: entry.id === id, choose: () => this.choose(entry.id) }));
    this.parts.decos.setRecords(choices);
    this.preview(this.chosen);
  }

  private preview(entry: DecoItemEntry): void {
    const { head, picture, title, description, time, equip } = this.parts;
    const { previewIcon, name, description: words } = getDecoDisplayConfig(entry.category, entry.id);
    const isFrame = this.category === DecoCategory.AVATAR_FRAME;
    head.node.active = isFrame;
    picture.node.active = !isFrame;
    if (isFrame) {
      head.updateUI(sdkconst.userinfo.userId);
      head.setFrameDecoId(entry.id);
    } else picture.setSFAsyncEx(previewIcon);
    title.string = name;
    description.string = words;
    time.string = validity(entry);
    const { caption, kind, run } = this.action();
    setCaption(equip, caption);
    setKind(equip, kind);
    setUsable(equip, !!run);
  }

  /** What can be done with the chosen decoration. */
  private action(): Action {
    const { id, category } = this.chosen;
    const { accountSystem } = sdkconst;
    const decos = DecoMgr.Instance;
    if (decos.isLocked(this.chosen)) return { caption: '去获取', kind: 'gold', run: () => openWindow('vipConfigView.prefab') };
    if (decos.canEquip(this.chosen)) return { caption: '使用', kind: 'red', run: () => accountSystem.wearDeco(id, category) };
    if (id === DEFAULT_DECO) return { caption: '使用中', kind: 'quiet' };
    return { caption: '卸下', kind: 'quiet', run: () => accountSystem.UnequipDecoReq(category) };
  }

  /** What he wore may have come to its end: the server tells what is left. */
  private onChanged(): void {
    this.button.turn();
    screenChanged();
    this.draw();
    DecoBridge.request(this.category);
  }
}

const isWorn = ({ state }: DecoItemEntry) => state === DecoState.EQUIPPED;

export const dressPage = <const N extends string>(name: N, category: DecoCategory) =>
  alive(DressDecoPage, tree(name, category) as Tree<N>, { category });
