import { instantiate, Label, type Node, type Prefab } from '../../../engine';
import { UIUtil } from '../../helpers/UIUtil';
import { ZorvUtil } from '../../helpers/ZorvUtil';
import { sdkconst } from '../../sdkconst';
import { BaseWindow } from '../BaseView';
import { bindPath, useBind } from '../CustomDecorators';
import { popIn } from '../transitions';

/** Tells a player without enough coins how to get more and play on. */
@useBind
export class AddHpWindow extends BaseWindow {
  @bindPath('sheet') private readonly sheet!: Node;
  @bindPath('sheet/closeBtn') private readonly closeBtn!: Node;
  @bindPath('sheet/items') private readonly items!: Node;
  @bindPath(Label, 'sheet/coins') private readonly coins!: Label;

  override onLoad(): void {
    this.closeBtn.on('click', this.hide, this);
    const item = instantiate(sdkconst.assetManager.getAsset<Prefab>('addHpItem.prefab')!);
    item.findChild('goBtn')!.on('click', this.goToShop, this);
    this.items.addChild(item);
  }

  override onEnable(): void {
    super.onEnable();
    this.coins.string = `现有金币 ${ZorvUtil.formatGold2(sdkconst.userinfo.coin)}`;
    popIn(this.sheet);
  }

  private goToShop(): void {
    this.hide();
    UIUtil.showStore();
  }
}
