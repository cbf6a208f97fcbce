import type { HostFiles } from '../Host';
import { isWebAddress } from '../http';
import { toBytes } from '../webSocket';
import { ask } from './ask';
import type { MiniGameApi } from './MiniGameApi';

export function platformFiles(platform: MiniGameApi): HostFiles {
  const files = platform.getFileSystemManager();

  async function readBytes(path: string): Promise<Uint8Array> {
    if (!isWebAddress(path))
      return toBytes((await ask<{ data: ArrayBuffer | string }>(callbacks => files.readFile({ filePath: path, ...callbacks }))).data);
    type Answer = { statusCode: number; data: unknown };
    const { statusCode, data } = await ask<Answer>(callbacks => platform.request({ url: path, responseType: 'arraybuffer', ...callbacks }));
    if (statusCode !== 200) throw new Error(`the server answered ${statusCode}`);
    return toBytes(data as ArrayBuffer);
  }

  return {
    userFolder: platform.env?.USER_DATA_PATH ?? '',
    readBytes,
    async readText(path) {
      if (isWebAddress(path)) return new TextDecoder().decode(await readBytes(path));
      const { data } = await ask<{ data: ArrayBuffer | string }>(callbacks =>
        files.readFile({ filePath: path, encoding: 'utf8', ...callbacks }),
      );
      return typeof data === 'string' ? data : new TextDecoder().decode(toBytes(data));
    },
    list: folder =>
      ask<{ files: string[] }>(callbacks => files.readdir({ dirPath: folder, ...callbacks })).then(
        answer => answer.files,
        () => [],
      ),
    async remove(path) {
      const isGone = await ask(callbacks => files.unlink({ filePath: path, ...callbacks })).then(
        () => true,
        () => false,
      );
      // What can't be removed as a file is a folder, or isn't there at all.
      if (!isGone) await ask(callbacks => files.rmdir({ dirPath: path, recursive: true, ...callbacks })).catch(() => {});
    },
  };
}
