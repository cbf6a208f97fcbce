import { KonType, ScoreReason } from '../../src/mahjong/model/def/TableNumbers';
import { HZXL_FANS, HZXL_MODES } from '../../src/mahjong/variants/hzxl/def/HZXLFanDef';
import type { InnerAnswer, Sitting } from './Sitting';

const KONGS: Record<number, string> = { [KonType.AN]: '暗杠', [KonType.BU]: '补杠', [KonType.ZHI]: '直杠', [KonType.AFTER_BU]: '后补杠' };
const MONEY: Record<number, string> = {
  [ScoreReason.REFUND]: '退雨',
  [ScoreReason.READY_CHECK]: '查叫',
  [ScoreReason.TRANSFER]: '呼叫转移',
};
const PLAIN = '平胡';
const namesOf = (rows: readonly (readonly [id: number, name: string, ...unknown[]])[]) => rows.map(([, name]) => name || PLAIN);

/** Everything that can happen in a hand of the red-dragon game, by the name it has at the table. */
export const CLAIMS = ['碰', ...Object.values(KONGS)];
export const WINS = [...namesOf(HZXL_MODES), '一炮多响'];
export const FAN_NAMES = namesOf(HZXL_FANS);
export const SETTLEMENTS = ['打红中', '破产', '流局', ...Object.values(MONEY)];

interface WinAnswer {
  hu_data: { hu_types: number[] }[];
}

/** Counts what the server tells a player of all four seats. */
export class Tally {
  readonly counts = new Map<string, number>();

  constructor(private readonly sitting: Sitting) {
    sitting.onSend((_name, inner) => inner && this.read(inner));
  }

  of(name: string): number {
    return this.counts.get(name) ?? 0;
  }

  missing(names: readonly string[]): string[] {
    return names.filter(name => this.of(name) === 0);
  }

  private add(name: string): void {
    this.counts.set(name, this.of(name) + 1);
  }

  private read(answer: InnerAnswer): void {
    switch (answer['@type'].split('.').at(-1)) {
      case 'TDHPonAck':
      case 'MJPonAck':
        return this.add(answer.ting ? '碰听' : '碰');
      case 'MJChowAck':
        return this.add(answer.ting ? '吃听' : '吃');
      case 'MJTingAck':
        return this.add('听');
      case 'MJKonAck':
        return this.add(KONGS[answer.kon_type as number]);
      case 'TDHBumaAck':
        return this.add('补马');
      case 'HZXLOutZhongAck':
        return this.add('打红中');
      case 'BankruptAck':
        return this.add('破产');
      case 'MJResultAck':
        return answer.liuju ? this.add('流局') : undefined;
      case 'MJScoreChangeAck':
        return MONEY[answer.score_reason as number] ? this.add(MONEY[answer.score_reason as number]) : undefined;
      case 'MJHuAck': {
        const { hu_data } = answer as unknown as WinAnswer;
        if (hu_data.length > 1) this.add('一炮多响');
        for (const id of hu_data.flatMap(win => win.hu_types)) this.add(this.sitting.table.look.fans.getHuDesc([id]) || PLAIN);
      }
    }
  }
}
