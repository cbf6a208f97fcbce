import { openWindow } from '../../../framework/helpers/openWindow';
import { sdkconst } from '../../../framework/sdkconst';
import { ResolveHonorUpgrade } from '../../../services/def/HonorLevelUtil';

const VIEW = 'honorUpgradeView.prefab';

/** Where the running hand stands. A player's new honour level is shown once a hand, after the hand's scores. */
const round = {
  /** Honour experience at the hand's start; none before the first table. */
  baseline: null as number | null,
  isSettled: false,
  isShown: false,
  token: 0,
};

const experience = (): number => Number(sdkconst.userinfo.exp) || 0;

/** To be called when a table opens, perhaps in the middle of a hand. */
export function ensureHonorUpgradeBaseline(): void {
  round.baseline ??= experience();
}

/** Names the running hand, for `notifyHonorSettlementScoreEnd`. */
export const currentHonorRoundToken = (): number => round.token;

export function markHonorUpgradeRoundStart(): void {
  Object.assign(round, { baseline: experience(), isSettled: false, isShown: false, token: round.token + 1 });
  sdkconst.uiManager.hideByName(VIEW);
}

/** A hand's scores have been shown. Those of an earlier hand count no more. */
export function notifyHonorSettlementScoreEnd(token = round.token): void {
  if (token !== round.token) return;
  round.isSettled = true;
  showUpgrade();
}

/** The player's items have changed. */
export function notifyHonorExpChanged(): void {
  showUpgrade();
}

function showUpgrade(): void {
  if (!round.isSettled || round.isShown || round.baseline === null) return;
  const upgrade = ResolveHonorUpgrade(round.baseline, experience());
  if (!upgrade) return;
  round.isShown = true;
  round.baseline = experience();
  openWindow(VIEW, upgrade, { notUseLoading: true });
}
