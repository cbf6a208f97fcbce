import type { HostSound, HostVoice } from '../../host';
import { VOICE_VOLUME } from './mix';

/** What matters more is heard first: a player's call before the name of a hand, both before the name of a discarded tile. */
export enum LineRank {
  Tile,
  Announcement,
  Call,
}

export interface Line {
  file: string;
  rank: LineRank;
  /** In ms since the epoch: when it should have been heard. */
  askedAt: number;
  /** Runs once, whether the line was heard or not. */
  onEnd?: (() => void) | null;
}

/** Calls and announcements that are asked for within this time are about the same move; one of them is enough. */
const SAME_MOVE_MS = 250;
/** A line that comes later than this says something old. */
const PATIENCE_MS = { [LineRank.Tile]: 800, [LineRank.Announcement]: 1500, [LineRank.Call]: 1500 };

interface Entry {
  line: Line;
  sound: HostSound;
}

/** Lets one voice speak at a time, so that a fast table stays understandable. What can't be said in time is left out. */
export class Speech {
  private current: { line: Line; voice: HostVoice } | null = null;
  private waiting: Entry[] = [];
  /** The last call or announcement that was heard. */
  private told: Line | null = null;

  /** `onChange` runs when `isCalling` may have changed. */
  constructor(private readonly onChange: () => void) {}

  /** Something is being said that matters more than a tile's name. */
  get isCalling(): boolean {
    return this.current !== null && this.current.line.rank > LineRank.Tile;
  }

  say(line: Line, sound: HostSound): void {
    const { current } = this;
    if (this.hasTold(line)) return line.onEnd?.();
    if (!current) return this.start({ line, sound });
    if (line.rank > current.line.rank) {
      this.leaveOut(({ rank }) => rank < line.rank);
      this.cut();
      return this.start({ line, sound });
    }
    // Of several tiles only the newest is worth its name.
    if (line.rank === LineRank.Tile) this.leaveOut(({ rank }) => rank === LineRank.Tile);
    this.waiting.push({ line, sound });
  }

  /** Another line has told the same: its file was there earlier, or it has just had its turn. */
  private hasTold({ rank, askedAt }: Line): boolean {
    const { told } = this;
    return rank > LineRank.Tile && told !== null && rank <= told.rank && Math.abs(askedAt - told.askedAt) < SAME_MOVE_MS;
  }

  /** Silence at once, for one file or for all. */
  stop(file?: string): void {
    const isMeant = (line: Line) => file === undefined || line.file === file;
    this.leaveOut(isMeant);
    if (!this.current || !isMeant(this.current.line)) return;
    this.cut();
    this.goOn();
  }

  private start({ line, sound }: Entry): void {
    const onEnd = () => {
      if (this.current !== spoken) return;
      this.current = null;
      this.onChange();
      line.onEnd?.();
      this.goOn();
    };
    if (line.rank > LineRank.Tile) this.told = line;
    const spoken = { line, voice: sound.play({ volume: VOICE_VOLUME, loop: false, onEnd }) };
    this.current = spoken;
    this.onChange();
  }

  /** The next line that still makes sense. */
  private goOn(): void {
    while (!this.current && this.waiting.length) {
      const next = this.waiting.shift()!;
      const isOld = Date.now() - next.line.askedAt > PATIENCE_MS[next.line.rank];
      if (!isOld && !this.hasTold(next.line)) this.start(next);
      else next.line.onEnd?.();
    }
  }

  private cut(): void {
    const { current } = this;
    this.current = null;
    current?.voice.stop();
    this.onChange();
    current?.line.onEnd?.();
  }

  private leaveOut(isMeant: (line: Line) => boolean): void {
    const left = this.waiting.filter(({ line }) => isMeant(line));
    this.waiting = this.waiting.filter(entry => !left.includes(entry));
    for (const { line } of left) line.onEnd?.();
  }
}
