import { onTestFinished } from 'vitest';
import { director, instantiate } from '../../../engine';
import { installSpriteLoading } from '../../../framework/asset/spriteLoading';
import { sdkconst } from '../../../framework/sdkconst';
import { MatchInfo } from '../../../services/data/MatchInfo';
import { openTable } from '../../model/testing/redDragonTable';
import { type GameName, games } from './games';

/** A new table of a game, with its scene, until the test ends. */
export function openScene(name: GameName, matchTypeString = 'island') {
  installSpriteLoading();
  const { game, scene } = games[name];
  const table = openTable(game as (typeof games)['mjsc']['game']);
  const match = Object.assign(new MatchInfo(), { matchId: 1, tableid: 5, matchTypeString, isPlaying: true });
  sdkconst.userMatch.matchinfo = sdkconst.userMatch.startMatchinfo = match;
  const root = instantiate(scene);
  director.canvas.addChild(root);
  onTestFinished(() => root.destroy());
  return { ...table, root };
}
