import { comp, node, part, Skeleton } from '../../../engine';
import { sdkconst } from '../../../framework/sdkconst';
import { BaseView } from '../../../framework/ui/BaseView';
import { picture, stretch } from '../../../framework/ui/kit';
import { screen, view } from '../../../framework/ui/view';
import { HONOR_RANK_KEYS, type HonorRankKey, type HonorUpgrade } from '../../../services/def/HonorLevelUtil';

const TOP = 'mahjong_saint';
const ANIMATIONS = { star: 'star_up', rank: 'rank_up', max: 'max_rank_up' } as const;
/** What an animation without a length is taken for, in seconds. */
const USUAL_SECONDS = 3;

const tree = () =>
  screen([
    // the table stays within reach
    picture('shade', 'white.png', { size: [1280, 720], color: '#021512', opacity: 130, comps: [stretch()] }),
    part(Skeleton, node('spine', { y: 30, comps: [comp(Skeleton, { file: 'honor_upgrade.json' })] })),
  ]);

const isStars = (stars: number): boolean => Number.isInteger(stars) && stars >= 1 && stars <= 5;

/** Shows a player's new honour level and goes by itself. */
export class HonorUpgradeView extends BaseView<typeof tree, HonorUpgrade | void> {
  private isFinished = false;

  override get layerIndex(): number {
    return 1000;
  }

  override show(): void {
    this.isFinished = false;
    sdkconst.timer.clearAll(this);
    sdkconst.timer.frameOnce(1, this, this.begin);
  }

  override onDisable(): void {
    super.onDisable();
    delete this.parts.spine.listeners.complete;
  }

  /** Throws for an upgrade that can't be. */
  playUpgrade(kind: HonorUpgrade['kind'], rank: HonorRankKey, stars = 1, fromRank: HonorRankKey | null = null, fromStars = 5): void {
    const { spine } = this.parts;
    if (!spine.skeleton) throw new Error('The skeleton is missing.');
    const target = kind === 'max' ? TOP : rank;
    check(kind, target, stars, fromRank, fromStars);

    const name = ANIMATIONS[kind];
    delete spine.listeners.complete;
    spine.clearTracks();
    spine.setSkin(target === TOP ? TOP : `${target}_s${stars}`);
    spine.setToSetupPose();
    const idle = kind === 'max' ? 'max_idle' : 'idle';
    spine.setMix(name, idle, 0);
    const entry = spine.setAnimation(0, name, false);
    if (kind !== 'star' && fromRank) {
      for (const slot of ['badge_old', 'label_old']) spine.setAttachment(slot, `from_${fromRank}`);
      spine.setAttachment('stars_prev_rank', `from_${fromRank}_s${fromStars}`);
    }
    spine.addAnimation(0, idle, true, 0);
    spine.listeners.complete = ended => ended === entry && this.finish();
    const seconds = entry?.animation?.duration || USUAL_SECONDS;
    sdkconst.timer.once(Math.max(300, Math.ceil(1000 * (seconds + 0.15))), this, this.finish);
  }

  private begin(): void {
    if (!this._data) return this.finish();
    const { kind, rank, stars, fromRank, fromStars } = this._data;
    try {
      this.playUpgrade(kind, rank, stars, fromRank, fromStars);
    } catch (error) {
      console.error('[HonorUpgradeView] playUpgrade failed', error);
      this.finish();
    }
  }

  private finish(): void {
    if (this.isFinished) return;
    this.isFinished = true;
    sdkconst.timer.clearAll(this);
    if (this.isValid) this.hide();
  }
}

function check(kind: HonorUpgrade['kind'], rank: HonorRankKey, stars: number, fromRank: HonorRankKey | null, fromStars: number): void {
  const place = (key: HonorRankKey) => HONOR_RANK_KEYS.indexOf(key);
  const fail = (message: string) => {
    throw new Error(message);
  };
  if (!(kind in ANIMATIONS)) fail('Unknown upgrade kind.');
  if (place(rank) < 0) fail(`Unknown rank: ${rank}`);
  if (rank === TOP && kind !== 'max') fail(`Use max for ${TOP}.`);
  if (rank !== TOP && !isStars(stars)) fail('Target stars must be an integer from 1 to 5.');
  const isLower = !fromRank || (place(fromRank) >= 0 && place(fromRank) < place(rank));
  if (kind !== 'star' && !isLower) fail('The old rank must be lower than the target rank.');
  if (!isStars(fromStars)) fail('Old stars must be 1 to 5.');
}

export default view('honorUpgradeView', HonorUpgradeView, tree);
