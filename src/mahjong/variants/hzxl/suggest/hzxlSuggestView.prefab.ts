import { node } from '../../../../engine';
import { BaseWindow } from '../../../../framework/ui/BaseView';
import { dim, sheet, text } from '../../../../framework/ui/kit';
import { fontSize, palette } from '../../../../framework/ui/palette';
import { UILayerType } from '../../../../framework/ui/UIEnum';
import { screen, view } from '../../../../framework/ui/view';
import { currentTable } from '../../../model/currentTable';
import { MahjongDef } from '../../../model/def/MahjongDef';
import { smallTile } from '../../../table/panels/SmallTile';
import { getSuggestFanExample, type SuggestFanExample } from './SuggestFanExamples';

const TILE = 50;
const GAP = 12;
/** The fourth tile of a kong lies on the second. */
const ON_TOP = 22;

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [860, 380], title: '推荐牌型' }, [
      text('titleLabel', '', { family: 'title', fontSize: fontSize.heading, y: 74, color: palette.redDeep, size: [780, 44], shrink: true }),
      text('description', '', { y: 24, color: palette.inkSoft }),
      node('tileContainer', { y: -82 }),
    ]),
  ]);

/** Tiles as `SuggestFanExample` writes them. */
function tilesOf(written: string): number[] {
  const suits = 'wtb';
  return [...written.matchAll(/(\d+)([wtb])|z/g)].flatMap(([, ranks, suit]) =>
    ranks ? [...ranks].map(rank => 256 * suits.indexOf(suit) + 16 * (Number(rank) - 1) + 1) : MahjongDef.HONGZHONGHUN_TILE_ID,
  );
}

/** Melds, hand and pair apart from each other, and last the tile that wins. */
function groupsOf({ melds = '', hand = '', pair = '' }: SuggestFanExample): number[][] {
  const tiles = tilesOf(hand);
  const groups = [...melds.split(' ').map(tilesOf), tiles.slice(0, -1), tilesOf(pair), tiles.slice(-1)];
  return groups.filter(group => group.length > 0);
}

/** What the suggested fans are called, and a hand of one of them. */
class HZXLSuggestView extends BaseWindow<typeof tree, void> {
  override get layerIndex(): number {
    return UILayerType.eUILT_Layer_200;
  }

  /** It speaks of a hand, not of what follows the table. */
  override get keepOnSceneChange(): boolean {
    return false;
  }

  override get usePool(): boolean {
    return false;
  }

  override show(): void {
    const table = currentTable();
    const fans = table?.suggestFan ?? [];
    const example = getSuggestFanExample(fans);
    const nameOf = (hu_types: readonly number[]) => table?.getHuDesc({ hu_types: [...hu_types] }) ?? '';
    this.parts.titleLabel.string = nameOf(fans).replaceAll(',', '、');
    this.parts.description.string = example ? `${nameOf([example.fanType])}：${example.description}` : '';
    this.lay(example ? groupsOf(example) : []);
  }

  private lay(groups: readonly number[][]): void {
    const { tileContainer } = this.parts;
    tileContainer.destroyAllChildren();
    let x = 0;
    for (const group of groups) {
      const isKong = group.length === 4 && new Set(group).size === 1;
      group.forEach((tileId, i) => {
        const isOnTop = isKong && i === 3;
        const place = { x: x + (isOnTop ? 1 : i) * TILE + TILE / 2, y: isOnTop ? ON_TOP : 0 };
        tileContainer.addChild(smallTile('tile', TILE, { tileId, ...place }));
      });
      x += (isKong ? 3 : group.length) * TILE + GAP;
    }
    tileContainer.x = (GAP - x) / 2;
  }
}

export default view('hzxlSuggestView', HZXLSuggestView, tree);
