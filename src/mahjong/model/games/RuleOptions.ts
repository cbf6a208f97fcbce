/** What an option asks of other groups: by their keys, one value or several. */
type Elsewhere = Readonly<Record<string, { value: number | number[] }>>;

/** One choice of a friend room's rules. */
export interface RuleOptionItem {
  title: string;
  type: 'unit';
  value: number;
  /** Under this name a box enters the room's rules: 1 when ticked, else 0. */
  name?: string;
  /** Goes before the title in the room's description. */
  addName?: string;
  /** Hidden while another group holds one of these. */
  dependencies?: Elsewhere;
  /** Can be chosen only while another group holds one of these. */
  interactable?: Elsewhere;
  /** Comes with these choices of another group, and takes them along when it goes. */
  lock?: Elsewhere;
  // the dialog's marks
  visible?: boolean;
  disable?: boolean;
}

export interface RuleOptionGroup {
  /** Order on screen and in the room's description. */
  index: number;
  /** Under this name a radio group's value enters the room's rules. */
  name?: string;
  /** Empty: shown with the group before. */
  title: string;
  type: 'radio' | 'checkbox';
  /** The chosen value, or the ticked ones. */
  value: number | number[];
  /** Goes before the chosen title in the room's description. */
  addName?: string;
  items: RuleOptionItem[];
  /** Values that rule each other out. */
  mutex: Readonly<Record<number, number | number[]>>;
  /** What comes with a value; without one of these it can't stay. */
  dependencies: Readonly<Record<number, number | number[]>>;
}

/** What a player may set up in a friend room. Saved choices of a lower version are dropped. */
export interface RuleOptionTable {
  version: number;
  type: 'object';
  [group: string]: RuleOptionGroup | number | string;
}

/** Shown text and value. */
type Choice = readonly [title: string, value: number];
/** Name in the room's rules, shown text and value. */
type Box = readonly [name: string, title: string, value: number];

const base = { mutex: {}, dependencies: {} };

function radio(index: number, name: string, title: string, choices: readonly Choice[], value: number): RuleOptionGroup {
  const items = choices.map(([text, each]): RuleOptionItem => ({ title: text, type: 'unit', value: each }));
  return { index, name, title, type: 'radio', value, items, ...base };
}

function boxes(index: number, rows: readonly Box[], ticked: number[]): RuleOptionGroup {
  const items = rows.map(([name, title, value]): RuleOptionItem => ({ title, type: 'unit', value, name }));
  return { index, title: '规则', type: 'checkbox', value: ticked, items, ...base };
}

const rounds = () => radio(5, 'jushu', '局数', [['4局', 4], ['8局', 8], ['16局', 16]], 8); // prettier-ignore
const scoreBase = () => radio(10, 'difen', '底分', [['底分1', 1], ['底分2', 2], ['底分5', 5]], 1); // prettier-ignore

export const MahjongCDXLRuleConfig: RuleOptionTable = {
  version: 3,
  type: 'object',
  jushu: rounds(),
  fengding: radio(30, 'fengding', '封顶', [['8倍', 8], ['16倍', 16], ['32倍', 32], ['64倍', 64], ['不封顶', 0]], 16), // prettier-ignore
  wanfa: radio(40, 'wanfa', '玩法', [['点杠花(自摸)', 0], ['点杠花(点炮)', 1]], 0), // prettier-ignore
  guize: boxes(
    60,
    [
      ['zimox2', '自摸X2', 1],
      ['huansz', '换三张', 2],
      ['hjzy', '呼叫转移', 3],
      ['tuiyu', '退雨', 4],
      ['tiandihu', '天地胡', 5],
      ['yaojiu', '幺九', 6],
      ['jiangdui', '将对', 7],
      ['menqing', '门清', 8],
      ['duanyaojiu', '断幺九', 9],
      ['chagua', '擦挂', 10],
    ],
    [2, 8, 9],
  ),
};

export const MahjongCDXZRuleConfig: RuleOptionTable = {
  version: 2.6,
  type: 'object',
  jushu: rounds(),
  player_count: radio(10, 'player_count', '玩家', [['3人', 3], ['4人', 4]], 4), // prettier-ignore
  liangmen: radio(20, 'liangmen', '门数', [['2门', 1], ['3门', 0]], 1), // prettier-ignore
  maxmulti: radio(30, 'maxmulti', '封顶', [['8倍', 8], ['16倍', 16], ['不封顶', 0]], 16), // prettier-ignore
  zimojd: radio(40, 'zimojd', '玩法', [['自摸加番', 0], ['自摸加底', 1]], 0), // prettier-ignore
  diankhsdp: radio(50, 'diankhsdp', '', [['点杠花(自摸)', 0], ['点杠花(点炮)', 1]], 0), // prettier-ignore
  play6: boxes(
    60,
    [
      ['huansz', '换三张', 1],
      ['tiandihu', '天地胡', 2],
      ['jiangdui19', '幺九将对', 3],
      ['mqzz', '门清中张', 4],
      ['yitiaolong', '一条龙', 5],
      ['jiaxw', '夹心五', 6],
      ['kabianz', '卡边张', 7],
      ['zhuanyu', '呼叫转移', 8],
      ['chajiao', '查大叫', 9],
      ['tuiyu', '退雨', 10],
      ['haidi', '海底捞月', 11],
      ['sijbsj', '死叫不算叫', 12],
      ['chagua', '擦挂', 13],
      ['juezhang', '绝张加番', 14],
    ],
    [1, 8, 9, 10, 11],
  ),
};

export const MahjongDZRuleConfig: RuleOptionTable = {
  version: 1,
  type: 'object',
  jushu: rounds(),
  difen: scoreBase(),
  zhongpai: boxes(60, [['zhongpai', '中牌玩法', 1]], [1]),
};

export const MahjongHZXLRuleConfig: RuleOptionTable = {
  version: 2.5,
  type: 'object',
  jushu: rounds(),
  fengding: radio(30, 'fengding', '封顶', [['8倍', 8], ['16倍', 16], ['不封顶', 0]], 16), // prettier-ignore
};

export const MahjongTDHRuleConfig: RuleOptionTable = {
  version: 1,
  type: 'object',
  jushu: rounds(),
  difen: scoreBase(),
  maima: radio(20, 'maima', '买马', [['买4马', 4], ['买5马', 5], ['买6马', 6]], 4), // prettier-ignore
  guize: boxes(60, [['hzlz', '荒庄连庄', 1]], [1]),
};

export const MahjongHaebRuleConfig: RuleOptionTable = {
  version: 1,
  type: 'object',
  jushu: rounds(),
  fengding: radio(30, 'fengding', '封顶', [['32倍', 32], ['64倍', 64], ['不封顶', 0]], 64), // prettier-ignore
  guize: boxes(
    60,
    [
      ['mobao', '摸宝', 1],
      ['baozhongbao', '宝中宝', 2],
      ['guadafeng', '刮大风', 3],
    ],
    [1, 2, 3],
  ),
};
