import type { HostSocket, SocketHandlers } from '../Host';
import { toBytes } from '../webSocket';
import type { MiniGameApi } from './MiniGameApi';

export function openPlatformSocket(platform: MiniGameApi, url: string, handlers: SocketHandlers): HostSocket {
  let state: HostSocket['state'] = 'connecting';
  // A connection that never opened reports its failure in several ways; the game hears of its end once.
  const end = (code: number, reason: string) => {
    if (state === 'closed') return;
    state = 'closed';
    handlers.onClose(code, reason);
  };
  const failed = (message = `connection to ${url} failed`) => {
    if (state === 'closed') return;
    handlers.onError(message);
    end(1006, message);
  };

  const socket = platform.connectSocket({ url, fail: error => failed(error.errMsg) });
  socket.onOpen(() => {
    if (state !== 'connecting') return;
    state = 'open';
    handlers.onOpen();
  });
  socket.onMessage(({ data }) => handlers.onMessage(toBytes(data)));
  socket.onError(error => failed(error.errMsg));
  socket.onClose(({ code = 1006, reason = '' }) => end(code, reason));

  return {
    get state() {
      return state;
    },
    send(data) {
      if (state !== 'open') return false;
      // The platform sends whole buffers, so that a view into a larger one is copied out.
      socket.send({ data: data.slice().buffer as ArrayBuffer });
      return true;
    },
    close(code, reason) {
      if (state === 'closed' || state === 'closing') return;
      state = 'closing';
      socket.close({ code, reason });
    },
  };
}
