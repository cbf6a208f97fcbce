import { ActivityId, ActivityStatus } from '../../src/activity/def/ActivityDef';
import { dayOf, nextTurn, weekOf } from '../../src/activity/def/gameDay';
import { AnyTypeUrlPrefix, messageNameOf } from '../../src/network/def/ApiMsgEnum';
import type { Send } from '../answers';
import type { Clock } from '../clock';
import type { Player } from '../lobby/Player';
import { dropExpired, giveItems } from '../lobby/decorations';
import { Refusal, RefusalCode } from '../lobby/Refusal';
import type { Fields } from '../transport/Connection';
import { type Activity, type Items, nothingToClaim, type PlayedHand, type Visit } from './Activity';
import { luckySign, luckyWheel, mealCheckin } from './kinds/dailyDraws';
import { friendJoined, inviteGift, newUserGift, newUserLogin, shareRedPacket } from './kinds/gifts';
import { bankruptGift, iceBreaker, piggyBank, specialGiftpack } from './kinds/packs';
import { sevenDaySign } from './kinds/sevenDaySign';
import { dailyTask, newbieBonus } from './kinds/tasks';
import { addVipPoints, becomeMember, dailyMemberReward, isMemberProduct, memberPanel } from './membership';

/** What the activities need of the lobby. */
export interface ActivityLobby {
  send: Send;
  find(uid: string): Player | undefined;
  /** Keeps what has changed about a player. */
  save(player: Player): void;
}

export interface ActivityOptions {
  clock: Clock;
  random: () => number;
}

/** How often is looked after decorations that have come to their end, in ms. */
const DECORATION_CHECK = 60_000;
/** ms after which a new day or meal is told: a client that signed in over a slow line has a clock that is a little behind. */
const TURN_LATE = 2000;

const isEmpty = (items: Items) => Object.keys(items).length === 0;

const MEMBER_PANEL = `${AnyTypeUrlPrefix}cproto.MemberPanelAck`;

/** Whole yuan, as every product's id says at its end. */
const priceOf = (product: string) => Number(product.slice(product.lastIndexOf('_') + 1));

/** All activities, each player's way through them, and the change of the day. */
export class Activities {
  // each activity knows the type of its own state, nobody else needs it
  private readonly all = [
    newUserGift, newUserLogin, sevenDaySign, luckySign, mealCheckin, luckyWheel(), dailyTask, shareRedPacket, inviteGift,
    newbieBonus, bankruptGift, specialGiftpack, iceBreaker, piggyBank,
  ] as unknown as Activity<unknown>[]; // prettier-ignore
  /** Who has asked for the list since he signed in, with the panels he has seen: they are sent again when a day ends. */
  private readonly watched = new Map<string, Set<number>>();
  private lobby!: ActivityLobby;
  private cancelTurn = () => {};
  private nextSession = 1;

  constructor(private readonly options: ActivityOptions) {}

  get now(): number {
    return this.options.clock.now();
  }

  attach(lobby: ActivityLobby): void {
    this.lobby = lobby;
    this.waitForTurn();
  }

  close(): void {
    this.cancelTurn();
  }

  list(player: Player): Fields {
    if (!this.watched.has(player.uid)) this.watched.set(player.uid, new Set());
    this.startDay(player);
    const acts = this.all.map(activity => {
      const visit = this.visit(player, activity);
      const end = activity.endsAt?.(visit) ?? 0;
      return {
        activity_id: activity.id,
        name: activity.name,
        status: activity.status(visit),
        end_ts: end > 0 ? String(Math.floor(end / 1000)) : '',
      };
    });
    return { red_dot: acts.some(({ status }) => status === ActivityStatus.CAN_CLAIM_REWARD), acts };
  }

  /** An activity as its window shows it, or the answer to a question of the activity's own. */
  panel(player: Player, id: unknown, question?: unknown): Fields {
    if (id === ActivityId.SUPER_MEMBER) return { activity_id: id, ack: { '@type': MEMBER_PANEL, ...memberPanel(player, this.now) } };
    const activity = this.get(id);
    this.watched.get(player.uid)?.add(activity.id);
    const visit = this.visit(player, activity);
    if (question === undefined) return panelAnswer(activity, visit);
    const [name, fields] = readRequest(question);
    const answer = activity.questions && Object.hasOwn(activity.questions, name) ? activity.questions[name] : undefined;
    if (!answer) throw new Refusal(RefusalCode.badRequest, '请求有误', name);
    return { activity_id: activity.id, ack: { '@type': `${AnyTypeUrlPrefix}cproto.${activity.wire}PanelAck`, ...answer(visit, fields) } };
  }

  /** A claim, a draw or the wish to buy. Whoever is refused gets the panel again, so that his window shows how things stand. */
  claim(player: Player, id: unknown, request: unknown): Fields {
    const activity = this.get(id);
    const [name, fields] = readRequest(request);
    const visit = this.visit(player, activity);
    try {
      if (name === 'cproto.ActPurchaseReq') return { activity_id: activity.id, ack: this.offer(activity, visit, fields) };
      const claim = activity.claims && Object.hasOwn(activity.claims, name) ? activity.claims[name] : undefined;
      if (!claim) throw new Refusal(RefusalCode.badRequest, '请求有误', name);
      const items = claim(visit, fields);
      this.give(player, items);
      const panel = activity.panel(visit);
      const vals = Object.fromEntries(Object.keys(items).map(item => [item, player.items[item] ?? 0]));
      const state = activity.answersWithPanel ? { panel } : panel;
      return { activity_id: activity.id, ack: { '@type': `${AnyTypeUrlPrefix}cproto.${activity.wire}RewardAck`, ...state, items, vals } };
    } catch (error) {
      if (error instanceof Refusal) this.lobby.send(player.uid, 'cproto.ActPanelAck', panelAnswer(activity, visit));
      throw error;
    }
  }

  /** Whether a product may be ordered now. What an activity offers is there once: gone when it `isOrdered` already. */
  sells(player: Player, product: string, isOrdered: boolean): boolean {
    const activity = this.all.find(entry => entry.products?.includes(product));
    if (!activity) return true;
    const pack = activity.products!.indexOf(product) + 1;
    return !isOrdered && activity.sells!(this.visit(player, activity), pack) === product;
  }

  /** The demand for payment that starts an order. `paid` takes the order's end. */
  needPay(product: string): Fields {
    return { server_type: 'pay', server_id: 'pay-1', session_id: this.nextSession++, product_id: product, price: priceOf(product) };
  }

  /**
   * An order was paid; call it once for each, whatever was bought. Gives VIP points, and the goods if the product belongs to an
   * activity or is a membership. Answers these goods; without them they are still to be given.
   */
  paid(player: Player, product: string): Items | undefined {
    addVipPoints(player, priceOf(product));
    for (const activity of this.all) activity.paid?.(this.visit(player, activity));
    const goods = isMemberProduct(product) ? this.giveMembership(player, product) : this.givePack(player, product);
    if (!goods) this.give(player, {});
    this.refresh(player);
    return goods;
  }

  handPlayed(player: Player, hand: PlayedHand): void {
    for (const activity of this.all) {
      if (hand.isBroke) activity.wentBroke?.(this.visit(player, activity));
      const earned = activity.handPlayed?.(this.visit(player, activity), hand);
      if (!earned || isEmpty(earned)) continue;
      this.give(player, earned);
      this.lobby.send(player.uid, 'cproto.NewbieWelfareArriveAck', { items: earned });
    }
    this.lobby.save(player);
    this.refresh(player);
  }

  /** The hand in which it happened goes on without him. */
  wentBroke(player: Player): void {
    for (const activity of this.all) activity.wentBroke?.(this.visit(player, activity));
    this.lobby.save(player);
    this.refresh(player);
  }

  shared(player: Player): void {
    for (const activity of this.all) activity.shared?.(this.visit(player, activity));
    this.lobby.save(player);
    this.refresh(player);
  }

  /** A new player has come with somebody's invitation. */
  joined(player: Player, inviter: string): void {
    const host = this.lobby.find(inviter);
    if (!host || host === player) return;
    // whoever knows the number can register guests with it without end
    if (!friendJoined(this.visit(host, inviteGift), player.uid)) return;
    this.lobby.save(host);
    this.refresh(host);
  }

  signedOut(uid: string): void {
    this.watched.delete(uid);
  }

  /** Gives items and tells the new totals. */
  give(player: Player, items: Items): void {
    giveItems(player, items, this.now);
    this.lobby.save(player);
    this.lobby.send(player.uid, 'cproto.ItemsAck', { items: player.items });
  }

  /** Gives what nobody has asked for, and says why. */
  present(player: Player, reason: string, items: Items): void {
    if (isEmpty(items)) return;
    this.give(player, items);
    this.lobby.send(player.uid, 'cproto.GiftArriveAck', { reason, items });
  }

  private get(id: unknown): Activity<unknown> {
    const activity = this.all.find(entry => entry.id === id);
    if (!activity) throw new Refusal(RefusalCode.notOpen, '活动尚未开始');
    return activity;
  }

  private visit<S>(player: Player, activity: Activity<S>): Visit<S> {
    const { clock, random } = this.options;
    const now = clock.now();
    const day = dayOf(now);
    const span = activity.renewed === 'daily' ? day : activity.renewed === 'weekly' ? weekOf(day) : 0;
    const records = (player.activities ??= {});
    const before = records[activity.id];
    // a clock that was days ahead for a while doesn't close them all
    if (before && before.span > span + 1) before.span = span;
    // and one that was set back opens no day a second time
    if (!before || before.span < span) {
      records[activity.id] = { span, state: activity.begin(day) };
      if (before) this.present(player, `${activity.name}：上次没领的奖励`, activity.leftover?.(before.state as S) ?? {});
    }
    const visit = { player, state: records[activity.id]!.state as S, now, day, random, find: (uid: string) => this.lobby.find(uid) };
    this.present(player, `${activity.name}：上次没领的奖励`, activity.overdue?.(visit) ?? {});
    return visit;
  }

  private offer(activity: Activity<unknown>, visit: Visit, { package_id }: Fields): Fields {
    const product = typeof package_id === 'number' ? activity.sells?.(visit, package_id) : undefined;
    if (!product) throw nothingToClaim('该礼包已售罄或尚未开放');
    return { '@type': `${AnyTypeUrlPrefix}cproto.NeedPayAck`, ...this.needPay(product) };
  }

  private giveMembership(player: Player, product: string): Items {
    const bonus = becomeMember(player, product, this.now);
    this.give(player, bonus);
    const { type, until } = player.membership!;
    this.lobby.send(player.uid, 'cproto.BuyMemberAck', { type, expire_time: Math.floor(until / 1000), bonus });
    this.startDay(player);
    return bonus;
  }

  private givePack(player: Player, product: string): Items | undefined {
    const activity = this.all.find(entry => entry.products?.includes(product));
    if (!activity) return undefined;
    const { pack, items } = activity.sold!(this.visit(player, activity), product);
    this.give(player, items);
    this.lobby.send(player.uid, 'cproto.PurchasePkgAck', { activity_id: activity.id, pkg_id: pack, items });
    return items;
  }

  /** What comes with the first visit of a day, and what ends with it. */
  private startDay(player: Player): void {
    this.takeOffExpired(player);
    this.present(player, '超级会员：今天的金币', dailyMemberReward(player, this.now));
  }

  private takeOffExpired(player: Player): void {
    if (!dropExpired(player, this.now)) return;
    this.lobby.save(player);
    this.lobby.send(player.uid, 'cproto.UnequipDecoAck', { equipped: player.equipped });
  }

  /** Tells a player who is there how his activities stand now. */
  private refresh(player: Player): void {
    const panels = this.watched.get(player.uid);
    if (!panels) return;
    this.lobby.send(player.uid, 'cproto.ActsListAck', this.list(player));
    for (const id of panels) {
      const activity = this.get(id);
      this.lobby.send(player.uid, 'cproto.ActPanelAck', panelAnswer(activity, this.visit(player, activity)));
    }
  }

  private waitForTurn(): void {
    const turn = nextTurn(this.now - TURN_LATE) + TURN_LATE;
    this.cancelTurn = this.options.clock.after(Math.min(turn - this.now, DECORATION_CHECK), () => {
      this.waitForTurn();
      for (const uid of this.watched.keys()) {
        const player = this.lobby.find(uid);
        if (player && this.now >= turn) this.refresh(player);
        else if (player) this.takeOffExpired(player);
      }
    });
  }
}

const panelAnswer = (activity: Activity<unknown>, visit: Visit): Fields => ({
  activity_id: activity.id,
  ack: { '@type': `${AnyTypeUrlPrefix}cproto.${activity.wire}PanelAck`, ...activity.panel(visit) },
});

/** The name and the fields of a request inside another one. */
function readRequest(request: unknown): [name: string, fields: Fields] {
  if (typeof request !== 'object' || request === null) throw new Refusal(RefusalCode.badRequest, '请求有误');
  const { '@type': type, ...fields } = request as Fields;
  return [messageNameOf(type), fields];
}
