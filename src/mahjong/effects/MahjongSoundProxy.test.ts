/*
 * Checks which voice files `MahjongSoundProxy` asks for, and that the sound files named in the
 * definitions exist. The speaking tests replace the audio manager with a mock and compare the file
 * and rank of each call. The asset manager stays the real one, because the last test looks its
 * names up there.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { tile, tiles } from '../../../server/testing/tiles';
import { LineRank } from '../../framework/audio/Speech';
import { AssetManager } from '../../framework/asset/AssetManager';
import { sdkconst } from '../../framework/sdkconst';
import { SoundIds } from '../../results/def/SoundIds';
import { MahjongSoundDef as Sound } from '../model/def/MahjongSoundDef';
import { MahjongHZXLSoundDef } from '../variants/hzxl/def/MahjongHZXLSoundDef';
import { MahjongSoundProxy } from './MahjongSoundProxy';

/**
 * Shared by the tests, so sex and dialect last from one to the next; a test that speaks has to set
 * both first.
 */
const table = new MahjongSoundProxy();
const playVoice = vi.fn<(file: string, rank: LineRank) => void>();

beforeEach(() => {
  playVoice.mockClear();
  // Takes are drawn at random; 0 makes the index 0, so the first take is expected.
  vi.spyOn(Math, 'random').mockReturnValue(0);
  Object.assign(sdkconst, { audioMgr: { playVoice }, assetManager: AssetManager.instance });
});

// In the last row the dialect has its own tile and win files but no line for several winners, so
// that one falls back to the Putonghua take of the same sex.
it.each([
  [Sound.SEX_FEMALE, null, 'girl/wan3.mp3', 'girl/g_zimo_01.mp3', 'girl/g_yipaoduoxiang.mp3'],
  [Sound.SEX_MALE, Sound.DIALECT_SICHUAN, 'sichuan/boy/wan3.mp3', 'sichuan/boy/b_zimo_01.mp3', 'sichuan/boy/b_yipaoduoxiang.mp3'],
  [Sound.SEX_MALE, Sound.DIALECT_HAEB, 'haeb_ma_wan3.mp3', 'haeb_ma_zimo.mp3', 'boy/b_yipaoduoxiang.mp3'],
])('speaks as sex %i with dialect %s, in Putonghua what the dialect lacks', (sex, dialect, thrown, win, several) => {
  table.setSex(sex);
  table.setDialect(dialect);
  table.playTileVoice(tile('3w'));
  table.playVoiceById(Sound.VOICE_ZIMO);
  table.playVoiceById(Sound.VOICE_YIPAODUOXIANG);
  expect(playVoice.mock.calls).toEqual([
    [thrown, LineRank.Tile],
    [win, LineRank.Call],
    [several, LineRank.Call],
  ]);
});

it('names every thrown tile', () => {
  table.setDialect(null);
  table.setSex(Sound.SEX_FEMALE);
  for (const id of tiles('3w 5t 7b z')) table.playTileVoice(id);
  expect(playVoice.mock.calls.map(([file]) => file)).toEqual(['girl/wan3.mp3', 'girl/tiao5.mp3', 'girl/tong7.mp3', 'girl/hongzhong.mp3']);
});

it('names only sounds that the game has', () => {
  const files: string[] = [];
  const collect = (value: unknown) => {
    if (typeof value === 'string' && value.endsWith('.mp3')) files.push(value);
    else if (typeof value === 'object' && value) Object.values(value).forEach(collect);
  };
  [Sound, SoundIds, MahjongHZXLSoundDef].forEach(collect);
  // Without this a walk that found nothing would pass the check below.
  expect(files.length).toBeGreaterThan(150);
  expect(files.filter(file => !AssetManager.instance.has(file))).toEqual([]);
});
