import { EnumItem } from '../def/ItemDef';

declare module '../../framework/sdkconst' {
  interface Services {
    userinfo: UserInfo;
  }
}

type ItemMap = Record<string, unknown>;

const COUNTED = {
  [EnumItem.COIN]: 'coin',
  [EnumItem.SYCEE]: 'sycee',
  [EnumItem.DRAGONBALL]: 'dragonball',
  [EnumItem.BLESSING]: 'blessing',
  [EnumItem.VIP]: 'vip',
  [EnumItem.EXP]: 'exp',
  [EnumItem.VIP_MARK]: 'vipMark',
} as const;

/** The signed-in player. Views read it when they draw and keep no copy. */
export class UserInfo {
  /** Empty until a login has been answered. */
  userId = '';
  nickName = '';
  /** Address of a picture from outside. */
  avatarUrl = '';
  /** Number of a built-in head picture, 0 for none. */
  figureId = 0;
  coin = 0;
  sycee = 0;
  dragonball = 0;
  blessing = 0;
  /** VIP points; `VipDef` turns them into a level. */
  vip = 0;
  /** Honour experience. */
  exp = 0;
  /** Which VIP rewards have been claimed, see `VipDef`. */
  vipMark = 0;
  sessionKey = '';
  openId = '';
  unionId = '';
  /** This login created the account. */
  isRegisterUser = false;
  /** Text form of the player's main game. */
  mainGameType = '';
  /** The hall's game tiles: slot "1" to "6" to a game's text form. */
  entries: Record<string, string> = {};
  /** Decoration category to decoration id. */
  equipped: Record<string, number> = {};
  realname = '';
  idcard = '';

  /** Amounts that have arrived while they were held back. */
  private held: ItemMap | null = null;

  /** What to call the player; who has no name yet goes by his id. */
  get displayName(): string {
    return this.nickName || (this.userId && `新手${this.userId}`);
  }

  /** Takes over the amounts an item map names; other items aren't kept here. */
  Update(items: ItemMap | null | undefined): void {
    if (this.held) Object.assign(this.held, items);
    else this.applyItems(items, (_old, amount) => amount);
  }

  /** Until `release` the purse stays as it is, so that it can't tell a prize before the player sees it. */
  hold(): void {
    this.held ??= {};
  }

  /** False when nothing was held back. */
  release(): boolean {
    const { held } = this;
    this.held = null;
    this.Update(held);
    return held !== null;
  }

  /** Like `Update`, but adds; the claim marks are no amount and are replaced. */
  Add(items: ItemMap | null | undefined): void {
    this.applyItems(items, (old, amount, id) => (id === EnumItem.VIP_MARK ? amount : old + amount));
  }

  private applyItems(items: ItemMap | null | undefined, merge: (old: number, amount: number, id: number) => number): void {
    for (const [key, value] of Object.entries(items ?? {})) {
      const id = Number(key);
      const field = COUNTED[id as keyof typeof COUNTED];
      const amount = Number(value);
      if (field && Number.isFinite(amount)) this[field] = merge(this[field], amount, id);
    }
  }
}
