// Unit tests run on a device without a screen: files come from the drawn art, sockets are real.
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { WebSocket } from 'ws';
import { assets } from '../src/engine/assets/Assets';
import { prefabs } from '../src/generated/prefabs';
import index from '../src/generated/res_map';
import { HeadlessHost, setHost, type WebSocketType } from '../src/host';

setHost(new HeadlessHost({ WebSocket: WebSocket as unknown as WebSocketType, readFile: path => readFile(path) }));
assets.configure({ index, prefabs, baseUrl: join(import.meta.dirname, '../art/out/') });
