/** A file of a bundle, `path` below the bundle's folder: `hall.png`, `girl/hu.mp3`. */
export interface OutFile {
  path: string;
  data: Uint8Array | string;
}

/** One step of the art build. It runs again only when one of its inputs changed. */
export interface Job {
  /** unique over all jobs */
  name: string;
  /** the files land in `art/out/<bundle>/` */
  bundle: string;
  /** files and folders from the project's root; a TypeScript file brings along whatever it imports */
  inputs: string[];
  /** What else the result hangs on, when naming whole folders as inputs would run the job too often. */
  key?(): string;
  /** the heaviest jobs start first; seconds, roughly */
  cost?: number;
  /** Same inputs, same bytes: no clock, no unseeded random numbers. Import what is heavy in here, so that an unchanged build stays quick. */
  run(): OutFile[] | Promise<OutFile[]>;
}
