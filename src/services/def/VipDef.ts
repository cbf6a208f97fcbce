/** For money spent. */
export const VIP_POINTS_PER_YUAN = 10;

/** VIP points each level needs, from level 1. A server with other levels tells them. */
export let VIP_LEVEL_POINTS: readonly number[] = [60, 300, 1000, 3000, 6000, 10000, 20000, 50000, 100000, 200000];
/** Higher levels wear the last one's badge. */
export const VIP_BADGES = VIP_LEVEL_POINTS.length;

/** The VIP rules. Claimed rewards are kept as bits: bit n - 1 stands for level n. */
export class VipDef {
  /** Takes over the server's levels; a list that doesn't rise is none. */
  static agreeOn(points: readonly number[]): void {
    const rises = points.every((needed, i) => needed > (points[i - 1] ?? 0));
    if (points.length > 0 && rises && String(points) !== String(VIP_LEVEL_POINTS)) VIP_LEVEL_POINTS = points;
  }

  /** 0 without VIP. */
  static getVipLevel(points: number): number {
    return VIP_LEVEL_POINTS.filter(needed => points >= needed).length;
  }

  static markOf(level: number): number {
    return 1 << (level - 1);
  }

  static isClaimed(level: number, marks: number): boolean {
    return level >= 1 && (marks & VipDef.markOf(level)) !== 0;
  }

  static canClaim(level: number, currentLevel: number, marks: number): boolean {
    return level >= 1 && level <= currentLevel && !VipDef.isClaimed(level, marks);
  }

  /** Whether a level from `first` to `last` can be claimed. */
  static someCanClaim(currentLevel: number, first: number, last: number, marks: number): boolean {
    for (let level = Math.max(first, 1); level <= last; level++) if (VipDef.canClaim(level, currentLevel, marks)) return true;
    return false;
  }

  static hasRewardAvailable(currentLevel: number, marks: number): boolean {
    return VipDef.someCanClaim(currentLevel, 1, currentLevel, marks);
  }
}

export class VipLevelUtil {
  /** Sprites of the badge and of the number on it; two levels share a badge. */
  static GetVipLevelIcon(level: number): { icon: string; text: string } {
    const shown = Math.min(Math.max(level, 0), VIP_BADGES);
    return { icon: `vip_badge_${Math.ceil(shown / 2)}.png`, text: `vip_level_${shown}.png` };
  }
}
