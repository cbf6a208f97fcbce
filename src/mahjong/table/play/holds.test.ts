import { expect, it } from 'vitest';
import { startClient } from '../../../../test/support/client';
import { director, Node } from '../../../engine';
import { sdkconst } from '../../../framework/sdkconst';
import { GameMsgEvents } from '../../model/def/GameMsgEvents';
import { pauseDelayResumeMsg, pauseDelayResumeMsgByNode } from './holds';

it('keeps the messages back for a while, and for as long as a node lives at most', () => {
  const client = startClient();
  const heard: unknown[] = [];
  sdkconst.msgCenter.on(GameMsgEvents.GAME_LOCK_MSG, heard, bit => heard.push(['lock', bit]));
  sdkconst.msgCenter.on(GameMsgEvents.GAME_UNLOCK_MSG, heard, bit => heard.push(['unlock', bit]));
  const after = (seconds: number) => {
    client.run(seconds);
    return heard.splice(0);
  };
  const [kept, destroyed] = [new Node(), new Node()];
  for (const node of [kept, destroyed]) director.canvas.addChild(node);

  pauseDelayResumeMsg(1, 2, () => heard.push('done'));
  pauseDelayResumeMsgByNode(2, 1500, kept, () => heard.push('node done'));
  pauseDelayResumeMsgByNode(4, 1500, destroyed);
  destroyed.destroy();
  const locked = [1, 2, 4].map(bit => ['lock', bit]);
  expect([after(1.4), after(0.3), after(0.2), after(0.3)]).toEqual([locked, [['unlock', 2], 'node done'], [], [['unlock', 1], 'done']]);
  expect(after(5)).toEqual([]);
});
