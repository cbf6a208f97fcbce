import { sdkconst } from '../../framework/sdkconst';
import { currentTable } from './currentTable';
import { ProjectDef } from './games/ProjectDef';

declare module '../../framework/sdkconst' {
  interface Services {
    /** There once the table's sounds are loaded. */
    tableVoices?: TableVoices;
  }
}

/** The player of the table's voices. */
export interface TableVoices {
  /** 1 female, 2 male. */
  setSex(sex: number): void;
  /** Null is Putonghua. */
  setDialect(dialect: string | null): void;
}

/** Lets the table speak in the voice of the player's settings, and in its game's dialect unless he wants none. */
export function chooseVoice(): void {
  const { audioMgr, tableVoices } = sdkconst;
  const table = currentTable();
  tableVoices?.setSex(audioMgr.sex);
  tableVoices?.setDialect(table && !audioMgr.isFangyanPause ? ProjectDef.getDialectDef(table.gameType) : null);
}
