import { comp, Graphics, type Node, node, SafeArea, tween, Widget } from '../../engine';
import type { AwardTipReward } from '../../activity/rewards';
import { toRewards } from '../../activity/rewards';
import { describe, readLevels, type VipLevelConfig } from '../../activity/vip/vipLevels';
import { itemPicture } from '../../framework/helpers/pictures';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { BaseWindow } from '../../framework/ui/BaseView';
import { picture, text } from '../../framework/ui/kit';
import { fontSize, motion, palette } from '../../framework/ui/palette';
import { ground, titleLine } from '../../framework/ui/pageScreen';
import { screen, view } from '../../framework/ui/view';
import { row, wrapped } from '../../framework/ui/widgets/line';
import type { Answers } from '../../network/def/answers';
import { LOGIN_ANSWERS } from '../../network/def/answerGroups';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { VIP_BADGES, VIP_LEVEL_POINTS, VIP_POINTS_PER_YUAN, VipDef } from '../../services/def/VipDef';
import { road, standingPanel } from './levels';

/** The player's next level has the largest card. */
const NEXT = { size: [268, 372], y: 30, badge: 170, icon: 104, words: 26, points: 30, picture: 'vip_card_next.png' } as const;
const OTHER = { size: [204, 300], y: 34, badge: 132, icon: 80, words: 22, points: 24 } as const;
const STEP = 222;
/** What the next level's card takes from its neighbours on either side. */
const ROOM = 40;
/** The further a card is from the next level, the lower it hangs. */
const DROP = 16;
const MOST_DROP = 44;
/** The host stands at both ends of the road. */
const BESIDE = 380;
/** How deep the cord hangs between two badges. */
const SAG = 16;
/** So many levels further the cord leaves every screen. */
const BEYOND = 6;
const INK = '#57452a';

/** A hill with a golden edge at the foot of the screen. */
const hill = comp(Graphics, shape => {
  shape.fillColor = '#06302a';
  shape.moveTo(-1300, -360).lineTo(-1300, -338).bezierCurveTo(-433, -127, 433, -127, 1300, -338).lineTo(1300, -360).fill();
  shape.strokeColor = palette.gold;
  shape.lineWidth = 5;
  shape.moveTo(-1300, -338).bezierCurveTo(-433, -127, 433, -127, 1300, -338).stroke();
});

const tree = () =>
  screen([
    ground(70, 'bg_window.webp'),
    picture('light', 'rays.png', { size: [1300, 1300], opacity: 110 }),
    node('hill', { comps: [hill] }),
    road(),
    node('frame', { size: [1280, 720], comps: [comp(SafeArea)] }, [
      ...titleLine('title', 'VIP等级详情'),
      node('foot', { size: [780, 104], comps: [comp(Widget, { bottom: 20, horizontalCenter: 0 })] }, [standingPanel(780)]),
    ]),
  ]);

/** What a level brings, as pictures with their words below. */
function gifts(rewards: readonly AwardTipReward[], { icon, words, size: [width, height] }: typeof NEXT | typeof OTHER): Node[] {
  const isMany = rewards.length > 2;
  const side = isMany ? 64 : icon;
  const icons = rewards.map(({ dtId }) => picture('icon', itemPicture(dtId), { size: [side, side] }));
  const lines = isMany ? [rewards.map(describe).join('、')] : rewards.map(describe);
  const top = height / 2 - (icon === NEXT.icon ? 66 : 50);
  const label = (line: string, i: number) =>
    text('words', line, {
      y: top - (isMany ? 150 : icon + 20 + i * 32),
      size: [width - 20, isMany ? 60 : 32],
      shrink: true,
      bold: true,
      fontSize: i || isMany ? fontSize.body : words,
      color: palette.goldInk,
    });
  return [
    wrapped('icons', { size: [side * Math.min(2, rewards.length) + 4, 0], anchor: [0.5, 1], y: top }, [4, 0], icons),
    ...lines.map(label),
  ];
}

/** The VIP levels on a cord: what they take and what they bring. */
class VipDescDetailView extends BaseWindow<typeof tree, void> {
  /** The server's list with the gifts, once it has come. */
  private gifts: readonly VipLevelConfig[] = [];
  /** What the levels on show take; the server may have others. */
  private drawn = VIP_LEVEL_POINTS;

  override addEvent(): void {
    super.addEvent();
    this.onPart(this.parts.road, 'size-changed', this.show);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.VipConfigAck), this.onConfig);
    // what was asked over a lost line has no answer
    this.listen(LOGIN_ANSWERS.map(convertMsg2ViewMsg), () => sdkconst.accountSystem.VipConfigReq());
  }

  override onEnable(): void {
    super.onEnable();
    // by then everything has its size
    sdkconst.timer.frameOnce(1, this, this.arrive);
    sdkconst.accountSystem.VipConfigReq();
  }

  private get level(): number {
    return VipDef.getVipLevel(sdkconst.userinfo.vip);
  }
  /** Stands in the middle: the next level, or the last one. */
  private get middle(): number {
    return Math.min(this.level + 1, VIP_LEVEL_POINTS.length);
  }

  override show(): void {
    const { vip } = sdkconst.userinfo;
    const { level } = this;
    const goal = VIP_LEVEL_POINTS[level];
    const next = goal ? `再充值${Math.ceil((goal - vip) / VIP_POINTS_PER_YUAN)}元，升到VIP${level + 1}` : '您已达到最高VIP等级';
    this.parts.standing.show({ own: `当前VIP经验：${vip}`, points: vip, goal, next });
    this.draw();
    this.parts.road.scrollToOffset({ x: this.placeOf(this.middle), y: 0 });
  }

  private onConfig({ config }: Answers['cproto.VipConfigAck']): void {
    this.gifts = readLevels(config) ?? this.gifts;
    if (this.drawn === VIP_LEVEL_POINTS) this.showGifts();
    else this.show();
  }

  /** From the first level. */
  private placeOf(level: number): number {
    return (level - 1) * STEP + ROOM * (Math.sign(level - this.middle) + (this.middle > 1 ? 1 : 0));
  }
  /** The upper edge of a level's card. */
  private topOf(level: number): number {
    if (level === this.middle) return NEXT.y + NEXT.size[1] / 2;
    return OTHER.y + OTHER.size[1] / 2 - Math.min(MOST_DROP, DROP * Math.abs(level - this.middle));
  }

  private draw(): void {
    const { levels, road } = this.parts;
    const { width } = road.viewport;
    levels.destroyAllChildren();
    levels.width = width + this.placeOf(VIP_LEVEL_POINTS.length);
    levels.addChild(this.cord(width / 2));
    for (const x of [-BESIDE, this.placeOf(VIP_LEVEL_POINTS.length) + BESIDE]) {
      levels.addChild(picture('host', 'host.png', { x: width / 2 + x, y: -24, scale: 0.62 }));
    }
    // the middle one lies over its neighbours
    const order = VIP_LEVEL_POINTS.map((_, i) => i + 1).sort((a, b) => Math.abs(b - this.middle) - Math.abs(a - this.middle));
    for (const level of order) {
      const card = this.card(level);
      card.x += width / 2;
      levels.addChild(card);
    }
    this.drawn = VIP_LEVEL_POINTS;
    this.showGifts();
  }

  private showGifts(): void {
    for (const [i] of VIP_LEVEL_POINTS.entries()) {
      const level = i + 1;
      const place = this.parts.levels.getChildByPath(`vip${level}/gifts`)!;
      place.destroyAllChildren();
      for (const each of gifts(toRewards(this.gifts[level]?.vals), level === this.middle ? NEXT : OTHER)) place.addChild(each);
    }
  }

  /** All badges hang on it; it is golden as far as the player has come. */
  private cord(left: number): Node {
    const count = VIP_LEVEL_POINTS.length;
    const { vip } = sdkconst.userinfo;
    const [from, goal] = [[0, ...VIP_LEVEL_POINTS][this.level]!, VIP_LEVEL_POINTS[this.level]];
    const reached = this.level + (goal ? (vip - from) / (goal - from) : 1);
    return node('cord', {
      comps: [
        comp(Graphics, shape => {
          const draw = (end: number, lineWidth: number, color: string) => {
            shape.lineWidth = lineWidth;
            shape.strokeColor = color;
            for (let at = 1 - BEYOND; at <= end; at += 0.05) {
              const [level, share] = [Math.floor(at), at - Math.floor(at)];
              const between = (of: (level: number) => number) => of(level) + (of(level + 1) - of(level)) * share;
              const x = left + between(each => this.placeOf(each));
              const y = between(each => this.topOf(each)) - (level < 1 || level >= count ? 0 : SAG * Math.sin(Math.PI * share));
              if (at === 1 - BEYOND) shape.moveTo(x, y);
              else shape.lineTo(x, y);
            }
            shape.stroke();
          };
          draw(count + BEYOND, 15, '#041a18');
          draw(count + BEYOND, 9, '#3f6f66');
          if (this.level > 0) draw(reached, 9, '#ffc84a');
        }),
      ],
    });
  }

  private card(level: number): Node {
    const isNext = level === this.middle;
    const isReached = level <= this.level;
    const look = isNext ? NEXT : OTHER;
    const [width, height] = look.size;
    const points = VIP_LEVEL_POINTS[level - 1]!;
    const face = isNext ? NEXT.picture : isReached ? 'vip_card_done.png' : 'vip_card_far.png';
    const badgeHeight = (look.badge * 72) / 176;
    return node(`vip${level}`, { x: this.placeOf(level), y: this.topOf(level) - height / 2 }, [
      // its shadow and lower lip reach beyond the card
      picture('face', face, { size: [width + 16, height + 24], y: -8 }),
      node('gifts'),
      picture('badge', `vip_sign_${Math.min(level, VIP_BADGES)}.png`, {
        size: [look.badge, badgeHeight],
        y: height / 2 + 18 - badgeHeight / 2,
      }),
      row('points', { gap: 6, y: 56 - height / 2 }, [
        text('number', String(points), { family: 'title', fontSize: look.points, color: isNext ? '#c62d28' : INK }),
        text('unit', '经验值', { color: INK }),
      ]),
      text('price', `充值额度 ${points / VIP_POINTS_PER_YUAN}元`, { y: 27 - height / 2, color: INK }),
      picture('tick', 'check_on.png', { x: width / 2 - 8, y: height / 2 - 62, active: isReached }),
    ]);
  }

  /** The cards glide to their places; the next level comes last. */
  private arrive(): void {
    for (const card of this.parts.levels.children) {
      if (!card.name.startsWith('vip')) continue;
      const { x } = card;
      const isNext = card.name === `vip${this.middle}`;
      if (isNext) {
        card.scale = 0.8;
        tween(card).delay(motion.quick).to(motion.normal, { scale: 1 }, { easing: 'backOut' }).start();
      } else {
        card.x = x + 120;
        tween(card).to(motion.slow, { x }, { easing: 'quadOut' }).start();
      }
    }
  }
}

export default view('vipDescDetailView', VipDescDetailView, tree);
