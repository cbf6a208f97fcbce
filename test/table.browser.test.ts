import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { formatCoins } from '../src/framework/helpers/amounts';
import { EnumItem } from '../src/services/def/ItemDef';
import { tiles } from '../server/testing/tiles';
import type { ScriptedDeal } from '../server/table/GameTable';
import { seededRandom } from '../server/table/random';
import { openGame } from './browser';
import { find, look, see, touch } from './support/screen';
import { skipPopups } from './support/play';
import { TouchingPlayer } from './support/TouchingPlayer';

const viewport = { width: 640, height: 360 };

/** Enters the game of that hall tile, at the room that suits a new player. */
async function sitDown(page: Page, tile: string): Promise<void> {
  await skipPopups(page);
  await touch(page, 'btnGuest');
  await touch(page, `GameNode/${tile}`);
  await touch(page, 'spinelayer/finger');
}

/** Hands from the player on; the seat before his deals. */
function fromPlayer(seat: number, hands: string[]): Pick<ScriptedDeal, 'dealer' | 'hands'> {
  return { dealer: (seat + 3) % 4, hands: [0, 1, 2, 3].map(other => tiles(hands[(other - seat + 4) % 4]!)) };
}

/** The player holds triplets, and the others throw what he waits for: the characters are the suit they give up. */
function goodHand(seat: number): ScriptedDeal {
  const others = ['19w 1234567t 2356b', '29w 1234567t 2356b', '38w 1234567t 2356b'].map(tiles);
  const hands = others.toSpliced(seat, 0, tiles('11122233399w 147b'));
  return { dealer: seat, hands, wallCount: 16, swapType: 1 };
}

it('plays a hand by touching what shows, and another one through a reload, and brings the coins back to the hall', async () => {
  const server = { deal: goodHand, random: seededRandom(1), botDelay: () => 100 };
  const { page, server: { lobby }, errors, close } = await openGame({ server, page: { viewport } }); // prettier-ignore
  const player = new TouchingPlayer(page);
  const coins = () => lobby.accounts.find('100001')!.items[EnumItem.COIN];
  try {
    await skipPopups(page);
    await touch(page, 'btnGuest');
    await expect.poll(async () => find(await look(page), 'fastplay/lbl_match_name')?.text).toContain('红中血流');
    await touch(page, 'fastplay');
    await player.playUntil('landResult/frame/btns/btn_continue');
    expect([...player.done]).toEqual(expect.arrayContaining(['exchange', 'missing', 'discard', 'peng', 'kong', 'win']));

    await touch(page, 'btn_continue');
    await player.playUntil('fixmissingview');
    await page.reload();
    await player.playUntil('landResult/frame/btns/btn_exit');
    await touch(page, 'btn_exit');
    await see(page, 'hallScene');
    expect(await see(page, 'ImgGoldBG/TextGold')).toMatchObject({ text: formatCoins(coins()!) });
    expect(errors).toEqual([]);
  } finally {
    await close();
  }
}, 900_000);

/** The player waits for the tile that the dealer has to throw first. */
function readyHand(seat: number): ScriptedDeal {
  const hands = ['1112223339t 123b', '444555666t 1w 456b', '777888t 1234w 789b', '9t 1122356799w 234b'];
  return { ...fromPlayer(seat, hands), swapType: 2 };
}

it('goes on at the next blood-battle table as soon as the player has won', async () => {
  const server = { deal: readyHand, random: seededRandom(1), botDelay: () => 500 };
  const { page, server: { lobby }, errors, close } = await openGame({ server, page: { viewport } }); // prettier-ignore
  const player = new TouchingPlayer(page);
  try {
    await sitDown(page, 'BtnMiddle1');
    await player.playUntil('waysOn/continueBtn');
    await touch(page, 'waysOn/continueBtn');
    await player.playUntil('fixmissingview');
    expect(find(await look(page), 'waysOn')).toBeUndefined();
    expect(lobby.accounts.find('100001')).toMatchObject({ handsPlayed: { 302: 1 } });
    expect(errors).toEqual([]);
  } finally {
    await close();
  }
}, 900_000);

/** The player's kong opens his door, and with its replacement he is ready. */
function kongToDeclare(seat: number): ScriptedDeal {
  const hands = ['9999t 123w 456b 55b 78w', '1147w 1144t 11447b', '2258w 2258t 22288b', '336w 3366t 336699b'];
  return { ...fromPlayer(seat, hands), dealer: seat, draws: tiles('2t 1b 2b 3b 9w') };
}

it('wins at the Harbin table after a kong, a declared hand and a reload', async () => {
  const server = { deal: kongToDeclare, random: seededRandom(1), botDelay: () => 100 };
  const { page, errors, close } = await openGame({ server, page: { viewport } });
  const player = new TouchingPlayer(page);
  try {
    await sitDown(page, 'BtnSmall3');
    await player.playUntil('tingView');
    await page.reload();
    await player.playUntil('landResult/frame/btns/btn_exit');
    expect([...player.done]).toEqual(expect.arrayContaining(['kong', 'ting', 'declare', 'win']));
    expect(errors).toEqual([]);
  } finally {
    await close();
  }
}, 900_000);

/** The player takes a run from the dealer, declares by it, and draws what he waits for. */
function runToDeclare(seat: number): ScriptedDeal {
  const hands = ['12w 456t 789b 44b 78t 5w', '1197w 135b 3377t 13b', '2246w 1133b 4485t 7w', '3w 111t 222t 999t 88w 67b'];
  return { ...fromPlayer(seat, hands), draws: tiles('8w 9b 1w 9t 4b 5t 7b 2w 6t') };
}

it('wins at the Dazhong table after a run, and finds the result when the page is loaded anew while tiles are turned over', async () => {
  const server = { deal: runToDeclare, random: seededRandom(1), botDelay: () => 100 };
  const { page, errors, close } = await openGame({ server, page: { viewport } });
  const player = new TouchingPlayer(page);
  try {
    await sitDown(page, 'BtnSmall1');
    await player.playUntil('horseReveal/stage');
    expect([...player.done]).toEqual(expect.arrayContaining(['run with ting', 'declare', 'win']));
    await page.reload();
    await player.playUntil('landResult/frame/btns/btn_exit');
    // the result fills itself after it has opened
    await expect.poll(async () => find(await look(page), 'headline/verdict')?.text).toBe('本局赢得');
    expect(errors).toEqual([]);
  } finally {
    await close();
  }
}, 900_000);
