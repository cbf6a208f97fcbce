import { Button, comp, Component, Graphics, type Node, node, SafeArea, tween, Widget } from '../../engine';
import { ClickSound } from '../../framework/components/ClickSound';
import { sdkconst } from '../../framework/sdkconst';
import { BaseWindow } from '../../framework/ui/BaseView';
import { panel, picture, stretch, text } from '../../framework/ui/kit';
import { motion, palette } from '../../framework/ui/palette';
import { ground, titleLine } from '../../framework/ui/pageScreen';
import { screen, view } from '../../framework/ui/view';
import {
  GetHonorLevelByExp,
  GetHonorVisualByLevel,
  HONOR_RANK_KEYS,
  type HonorLevel,
  HonorLevels,
  type HonorRankKey,
} from '../../services/def/HonorLevelUtil';
import { road, standingPanel } from './levels';

/** From one level to the next, sideways and upwards. */
const STEP = 190;
const RISE = 24;
/** How far the road winds about its way up, and at which height the level stands that is looked at. */
const WIND = 32;
const EYE = -34;
/** Where that level stands, as a share of the width. */
const SIGHT = 0.41;
/** The road goes on for so many steps beyond its first level and its last. */
const BEYOND = 9;
/** Width of a shield: the player's own, the first of a rank, any other. */
const SHIELD = { own: 176, first: 150, other: 118 };
const RANK: [number, number] = [110, 88];

/** The host stands before the first level and behind the last. */
const HOST_AT = [-1.5, HonorLevels.length + 0.7];

/** A place on the road, counted in levels. */
const spot = (level: number): [x: number, y: number] => [level * STEP, EYE + level * RISE - WIND * Math.sin(level * 1.25)];

/** Follows the road from one level to another, so much below it. */
function follow(shape: Graphics, from: number, to: number, below: number): void {
  const steps = Math.ceil((to - from) * 10);
  for (let i = 0; i <= steps; i++) {
    const [x, y] = spot(from + ((to - from) * i) / steps);
    if (i) shape.lineTo(x, y - below);
    else shape.moveTo(x, y - below);
  }
}

const [FIRST, LAST] = [-BEYOND, HonorLevels.length - 1 + BEYOND];

/** The slope that the road runs over, and its stones. */
const slope = comp(Graphics, shape => {
  for (const [below, color] of [
    [30, '#15665f'],
    [170, '#0e514b'],
  ] as const) {
    shape.fillColor = color;
    follow(shape, FIRST, LAST, below);
    const [[right, high], [left, low]] = [spot(LAST), spot(FIRST)];
    shape
      .lineTo(right, high - 1000)
      .lineTo(left, low - 1000)
      .close()
      .fill();
  }
  for (const [below, width, color] of [
    [56, 62, '#06302c'],
    [46, 48, palette.ivoryDeep],
  ] as const) {
    follow(shape, FIRST, LAST, below);
    shape.lineWidth = width;
    shape.strokeColor = color;
    shape.stroke();
  }
});

/** The part of the road that the player has behind him. */
class GoldenRoad extends Component {
  private reached = FIRST;

  get end(): number {
    return this.reached;
  }
  set end(level: number) {
    this.reached = level;
    const shape = this.getComponent(Graphics)!.clear();
    follow(shape, FIRST, level, 46);
    shape.lineWidth = 48;
    shape.strokeColor = '#ffc84a';
    shape.stroke();
  }
}

/** Hills behind the road; they move at half its speed. */
const hills = comp(Graphics, shape => {
  shape.fillColor = '#125a5e';
  shape.moveTo(-800, -400);
  for (let x = -800; x <= 4600; x += 40) shape.lineTo(x, -60 + 46 * Math.sin(x / 170) + 26 * Math.sin(x / 71));
  shape.lineTo(4600, -400).fill();
});

const rank = (key: HonorRankKey, i: number) =>
  node(key, { size: RANK, x: (i - 3) * (RANK[0] + 8), comps: [comp(Button, { transition: 'scale' }), comp(ClickSound)] }, [
    picture('mark', 'row_ivory_on.png', { size: RANK, opacity: 90 }),
    picture('badge', `ui_honor_badge_${key}.png`, { scale: 0.55, y: 2 }),
  ]);

const tree = () =>
  screen([
    ground(40),
    node('sky', { size: [1280, 720], comps: [stretch()] }, [
      picture('moon', 'hall_moon.png', { scale: 0.9, comps: [comp(Widget, { right: 60, top: 0 })] }),
    ]),
    node('hills', { comps: [hills] }),
    road(),
    node('frame', { size: [1280, 720], comps: [comp(SafeArea)] }, [
      ...titleLine('title', '荣誉等级'),
      node('corner', { size: [680, 104], comps: [comp(Widget, { left: 24, top: 98 })] }, [standingPanel(680)]),
      panel('ranks', { size: [860, 100], comps: [comp(Widget, { bottom: 14, horizontalCenter: 0 })] }, HONOR_RANK_KEYS.map(rank) as []),
    ]),
  ]);

/** The honour levels, a shield each, on a road through the night. */
class HonourDetailView extends BaseWindow<typeof tree, void> {
  private golden!: GoldenRoad;

  override addEvent(): void {
    super.addEvent();
    const { road, ranks } = this.parts;
    this.onPart(road, 'size-changed', this.show);
    this.onPart(road, 'scrolling', this.follow);
    for (const key of HONOR_RANK_KEYS)
      this.tap(ranks.node.getChildByName(key)!, () => this.goTo(HonorLevels.find(({ tier }) => tier === key)!.level));
  }

  private get own(): HonorLevel {
    return GetHonorLevelByExp(sdkconst.userinfo.exp)!;
  }

  override onEnable(): void {
    super.onEnable();
    // by then everything has its size
    sdkconst.timer.frameOnce(1, this, this.arrive);
  }

  /** The last steps of the way are seen once more. */
  private arrive(): void {
    const { own, golden } = this;
    const { end } = golden;
    golden.end = Math.max(0, end - 2);
    this.goTo(own.level - 2, 0);
    this.goTo(own.level);
    tween(golden).to(motion.slow, { end }, { easing: 'quadOut' }).start();
  }

  override show(): void {
    const { exp } = sdkconst.userinfo;
    const next = HonorLevels[this.own.level + 1];
    const hint = next ? `再得${next.min - exp}经验，升到${next.name}` : '您已达到最高等级';
    this.parts.standing.show({ own: `当前经验：${exp}`, points: exp, goal: next?.min, next: hint });
    this.draw();
    this.goTo(this.own.level, 0);
  }

  private goTo(level: number, seconds: number = motion.slow): void {
    this.parts.road.scrollToOffset({ x: level * STEP, y: 0 }, seconds);
    this.follow();
  }

  private draw(): void {
    const { levels, road } = this.parts;
    const { width } = road.viewport;
    levels.destroyAllChildren();
    levels.width = width + (HonorLevels.length - 1) * STEP;
    const { own } = this;
    const golden = node('golden', { comps: [comp(Graphics), comp(GoldenRoad)] });
    this.golden = golden.getComponent(GoldenRoad)!;
    const next = HonorLevels[own.level + 1];
    this.golden.end = next ? own.level + (sdkconst.userinfo.exp - own.min) / (next.min - own.min) : LAST;
    const path = node('path', { x: width * SIGHT }, [node('slope', { comps: [slope] }), golden]);
    for (const level of HOST_AT) {
      const [x, y] = spot(level);
      path.addChild(picture('host', 'host.png', { x, y: y + 66, scale: 0.52 }));
    }
    for (const level of HonorLevels) path.addChild(this.shield(level, own));
    levels.addChild(path);
  }

  private shield(level: HonorLevel, own: HonorLevel): Node {
    const isOwn = level === own;
    const isReached = level.level <= own.level;
    const width = isOwn ? SHIELD.own : level.star <= 1 ? SHIELD.first : SHIELD.other;
    const { badge, stars } = GetHonorVisualByLevel(level)!;
    const [x, y] = spot(level.level);
    const middle = width * 0.545 - 40;
    const tint = isReached ? palette.white : '#cdd6da';
    const soft = isReached ? palette.gold : palette.soft;
    const outline = { color: '#06302c', width: 2 };
    const made = node(`level${level.level}`, { x, y }, [
      picture('rays', 'rays.png', { y: middle, opacity: 150, active: isOwn }),
      picture('badge', badge, { y: middle + width * 0.048, scale: width * 0.006, color: tint }),
      picture('plate', isOwn ? 'tab_on.png' : 'panel_dark.png', { y: -70, size: isOwn ? [140, 50] : [124, 40] }),
      text('name', level.name, {
        y: isOwn ? -67 : -70,
        family: 'title',
        fontSize: isOwn ? 28 : 24,
        color: isOwn ? palette.goldInk : palette.white,
      }),
      text('needed', `经验值${level.min}`, { y: -108, color: isReached ? palette.gold : palette.white, outline }),
      text('state', isOwn ? '当前等级' : isReached ? '已达到' : `还差${level.min - sdkconst.userinfo.exp}经验`, {
        y: -134,
        color: soft,
        outline,
      }),
    ]);
    // the last rank has none
    if (stars) made.addChild(picture('stars', stars, { y: middle - width * 0.432, scale: width * 0.0057, color: tint }));
    return made;
  }

  /** The road climbs while it is followed, the hills stay behind, and the rank in sight is marked. */
  private follow(): void {
    const { road, levels, hills, ranks } = this.parts;
    const { x } = road.getScrollOffset();
    levels.getChildByName('path')!.y = (-x / STEP) * RISE;
    hills.x = -x / 2;
    const inSight = HonorLevels[Math.min(HonorLevels.length - 1, Math.max(0, Math.round(x / STEP)))]!;
    for (const each of ranks.node.children) each.getChildByName('mark')!.active = each.name === inSight.tier;
  }
}

export default view('honourDetailView', HonourDetailView, tree);
