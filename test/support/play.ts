import type { Page } from 'playwright-core';
import { ActivityId } from '../../src/activity/def/ActivityDef';
import { dayOf, mealPeriodAt } from '../../src/activity/def/gameDay';

/** Where things are on a page of 1280 by 720. */
export const places = {
  guest: { x: 752, y: 533 },
  quickPlay: { x: 870, y: 650 },
  /** Lower part of its sheet. */
  notice: { x: 960, y: 450 },
  closeNotice: { x: 1022, y: 234 },
  oneYuanGift: { x: 807, y: 45 },
  buyOneYuanGift: { x: 810, y: 496 },
} as const;

/** Names of the messages that went over the page's socket, in order: "RegisterReq" out, "RegisterAck" in. Call it before the page opens. */
export function listen(page: Page): string[] {
  const heard: string[] = [];
  const note = ({ payload }: { payload: string | Buffer }) => {
    for (const [, name] of payload.toString().matchAll(/"@type":"[^"]*\/cproto\.(\w+(?:Req|Ack))"/g)) heard.push(name!);
  };
  page.on('websocket', socket => socket.on('framesent', note).on('framereceived', note));
  return heard;
}

const count = (heard: readonly string[], name: string) => heard.filter(other => other === name).length;

/** Waits until a message has been heard that many times. */
export async function until(page: Page, heard: readonly string[], name: string, times = 1): Promise<void> {
  while (count(heard, name) < times) await page.waitForTimeout(5);
}

/** Taps a place again and again until that leads to a message. */
export async function tapUntil(page: Page, { x, y }: { x: number; y: number }, heard: readonly string[], name: string): Promise<void> {
  const before = count(heard, name);
  while (count(heard, name) === before) {
    await page.mouse.click(x, y);
    await page.waitForTimeout(20);
  }
}

/** What a device stores once a player has seen the activities' daily popups. `now` is the server's time. */
export function seenPopups(uid = '100001', now = Date.now()): [name: string, day: string][] {
  const shownOn = (id: unknown) => dayOf(now) + (id === ActivityId.MEAL_CHECKIN ? mealPeriodAt(now) : '');
  return Object.values(ActivityId).map(id => [`activity_popup_day_${id}_${uid}`, shownOn(id)]);
}

/** Lets a player who signs in later find the hall free: the daily popups count as seen. */
export async function skipPopups(page: Page, uid?: string, now?: number): Promise<void> {
  await page.evaluate(all => all.forEach(([name, day]) => localStorage.setItem(name, day)), seenPopups(uid, now));
}
