import { vi } from 'vitest';
import { init } from '../../src/app/init';
import { openPayments } from '../../src/app/openPayments';
import '../../src/channel/storeChannels';
import { director } from '../../src/engine';
import { MsgCenter } from '../../src/framework/event/MsgCenter';
import { Inject } from '../../src/framework/log/Inject';
import { sdkconst } from '../../src/framework/sdkconst';
import { Timer } from '../../src/framework/timer/Timer';
import { AnyTypeUrlPrefix } from '../../src/network/def/ApiMsgEnum';
import type { MsgEnvelope } from '../../src/network/def/MsgEnvelope';
import { networkNewMgr, NetworkState } from '../../src/network/NetworkNewManager';
import { handleServerResponse } from '../../src/network/normalise';
import { GameData } from '../../src/services/data/GameData';
import { GamePlayer } from '../../src/services/data/GamePlayer';
import { SignDataManager } from '../../src/services/match/SignDataManager';
import { TourneyManager } from '../../src/services/match/TourneyManager';
import { BaseGameSystem } from '../../src/services/system/BaseGameSystem';
import { fakeWindows } from './windows';

type Fields = Record<string, unknown>;

export interface Sent {
  route: string;
  name: string;
  fields: Fields;
  /** What stands beside the request: match, server and table. */
  scope: Fields;
}

/** A game without rules and scene. */
export class TestGame extends BaseGameSystem {
  createGameData(matchId: number, gameType: number): GameData {
    return new GameData(matchId, gameType);
  }

  createPlayerInfo(): GamePlayer {
    return new GamePlayer();
  }
}

/** A new client without screen and socket. Tests say what the server says, and see what the client asks for and opens. */
export function startClient(now?: number) {
  // it would route the console through one more layer each time
  vi.spyOn(Inject, 'init').mockImplementation(() => {});
  vi.useFakeTimers({ toFake: ['Date'], ...(now && { now }) });
  sdkconst.msgCenter = new MsgCenter();
  sdkconst.timer = new Timer();
  // the matches belong to the client before
  SignDataManager['_instance'] = TourneyManager['store'] = null;
  openPayments();
  init();

  /** A request's id is its place, from 1. */
  const sent: Sent[] = [];
  const opened = fakeWindows();
  const send = (route: string, body: object) => {
    const { req, ...scope } = body as { req: Fields & { '@type': string } };
    const { '@type': type, ...fields } = req;
    return sent.push({ route, name: type.slice(AnyTypeUrlPrefix.length), fields, scope });
  };
  vi.spyOn(networkNewMgr, 'sendAsyncMessage').mockImplementation(send);
  vi.spyOn(networkNewMgr, 'sendNotify').mockImplementation((route, body) => void send(route, body));
  vi.spyOn(networkNewMgr, 'getState').mockReturnValue(NetworkState.Connected);
  vi.spyOn(networkNewMgr, 'connect').mockImplementation(() => {});
  sdkconst.networkMgr.isLoginMissing = false;
  sdkconst.networkMgr['clearAttemptTimers']();

  const client = {
    sent,
    opened,
    /** Texts of the toasts so far. */
    get toasts(): string[] {
      return opened.filter(view => view.name === 'toastView.prefab').map(view => (view.data as { tips: string }).tips);
    },
    frames(count = 1): void {
      for (let i = 0; i < count; i++) sdkconst.timer.tick();
    },
    /** Time goes by, in ms, up to the next frame. */
    wait(ms: number): void {
      vi.setSystemTime(Date.now() + ms);
      client.frames();
    },
    /** Seconds go by frame by frame, also for what moves. */
    run(seconds: number): void {
      for (let left = seconds; left > 1e-6; left -= 0.1) {
        client.wait(100);
        director.tick(0.1);
      }
    },
    /** A message arrives. `beside` stands in its body next to the answer. */
    say(name: string, fields: Fields = {}, beside: Fields = {}): void {
      sdkconst.msgCenter.notify(name, envelopeOf(name, fields, beside));
    },
    /** The answer to a request, which is told by its id: its place in `sent`, from 1. */
    respond(id: number, name: string, fields: Fields = {}): void {
      sdkconst.msgCenter.notify(name, { ...envelopeOf(name, fields), id });
    },
    /** Like `say`, and a frame passes, so that the queue hands it out. */
    tell(name: string, fields: Fields = {}, beside: Fields = {}): void {
      client.say(name, fields, beside);
      client.frames();
    },
    sayAtTable(name: string, fields: Fields = {}): void {
      const ack = handleServerResponse(name, { '@type': AnyTypeUrlPrefix + name, ...fields });
      sdkconst.msgCenter.notify('cproto.TableMsgAck' as string, envelopeOf('cproto.TableMsgAck', { msg: { ack } }));
    },
    /** Payloads with which an event is told from now on. */
    hear(event: string): unknown[] {
      const heard: unknown[] = [];
      sdkconst.msgCenter.on(event, {}, (...args: unknown[]) => heard.push(args.length > 1 ? args : args[0]));
      return heard;
    },
    /** The player is at a table scene, or in the hall. */
    showScene(isTable: boolean): void {
      sdkconst.sceneManager.setCurScene(isTable ? 'table.prefab' : 'hallScene.prefab', isTable);
    },
  };
  return client;
}

function envelopeOf(name: string, fields: Fields, beside: Fields = {}): MsgEnvelope {
  const answer = { '@type': AnyTypeUrlPrefix + name, ...fields };
  const ack = name === 'cproto.TableMsgAck' ? answer : handleServerResponse(name, answer);
  return { err: false, type: 3, id: 0, route: '', data: { ...beside, ack }, msgType: name };
}
