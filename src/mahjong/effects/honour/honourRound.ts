import { isTournamentMatchType } from '../../../framework/helpers/data';
import { HALL_PAGES, isInHall } from '../../../framework/helpers/isInHall';
import { openWindow } from '../../../framework/helpers/openWindow';
import { sdkconst } from '../../../framework/sdkconst';
import { QuietMoment } from '../../../framework/ui/QuietMoment';
import { UIStateType } from '../../../framework/ui/UIEnum';
import { matchAtTable } from '../../../services/data/UserMatch';
import { ResolveHonorUpgrade } from '../../../services/def/HonorLevelUtil';

const VIEW = 'honorUpgradeView.prefab';
/** The table has gone by then, and with it what belongs to it; ms. */
const HALL_SEEN = 600;

/** Where the running hand stands. A player's new honour level is shown once a hand, after the hand's scores. */
const round = {
  /** Honour experience at the hand's start; none before the first table. */
  baseline: null as number | null,
  isSettled: false,
  isShown: false,
  /** It waits for the hall, with the level that the tournament began at. */
  isPutOff: false,
  token: 0,
};
const moment = new QuietMoment(HALL_PAGES);

const experience = (): number => Number(sdkconst.userinfo.exp) || 0;

/** To be called when a table opens, perhaps in the middle of a hand. */
export function ensureHonorUpgradeBaseline(): void {
  round.baseline ??= experience();
}

/** Names the running hand, for `notifyHonorSettlementScoreEnd`. */
export const currentHonorRoundToken = (): number => round.token;

export function markHonorUpgradeRoundStart(): void {
  const baseline = round.isPutOff ? round.baseline : experience();
  Object.assign(round, { baseline, isSettled: false, isShown: false, token: round.token + 1 });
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
  if (!round.isSettled || round.isShown || round.isPutOff) return;
  const match = matchAtTable();
  if (match && isTournamentMatchType(match.matchType)) waitForHall();
  else open();
}

function open(): void {
  const upgrade = round.baseline === null ? null : ResolveHonorUpgrade(round.baseline, experience());
  if (!upgrade) return;
  round.isShown = true;
  round.baseline = experience();
  openWindow(VIEW, upgrade, { notUseLoading: true });
}

/** A tournament ends with its diploma: a new level comes after it, when the player is back in the hall. */
function waitForHall(): void {
  round.isPutOff = true;
  sdkconst.msgCenter.on(UIStateType.Open, round, ({ prefabName }) => {
    if (prefabName === 'hallScene.prefab') sdkconst.timer.once(HALL_SEEN, round, openInHall);
  });
}

/** A diploma that he reads only now is read first. Who has gone on to another table sees it in the next hall. */
function openInHall(): void {
  moment.wait(() => {
    if (!isInHall()) return;
    if (sdkconst.userMatch.diploma) return void sdkconst.timer.once(HALL_SEEN, round, openInHall);
    sdkconst.msgCenter.offAll(round);
    round.isPutOff = false;
    open();
  });
}
