/**
 * Draws and sounds everything under `art/` into `art/out/<bundle>/`.
 *
 *   npm run art            what changed since the last time
 *   npm run art -- --all   everything
 *   npm run art -- tiles   of that only the jobs whose name contains "tiles"
 *
 * Each folder below `art/` may hold a `jobs.ts` whose default export is its list of jobs.
 */
import { fork } from 'node:child_process';
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { dirname, join } from 'node:path';
import { fileURLToPath, pathToFileURL } from 'node:url';
import { fingerprint } from './pipeline/inputs';
import type { Job } from './pipeline/job';

const artFolder = dirname(fileURLToPath(import.meta.url));
const root = dirname(artFolder);
const outFolder = join(artFolder, 'out');
const recordFile = join(outFolder, '.built.json');

/** job name -> what it was built from, and the files it made */
type BuildRecord = Record<string, { print: string; files: string[] }>;

async function allJobs(): Promise<Job[]> {
  const jobs: Job[] = [];
  for (const folder of readdirSync(artFolder).sort()) {
    const file = join(artFolder, folder, 'jobs.ts');
    if (existsSync(file)) jobs.push(...((await import(pathToFileURL(file).href)) as { default: Job[] }).default);
  }
  const names = jobs.map(job => job.name);
  const doubled = names.find((name, i) => names.indexOf(name) !== i);
  if (doubled) throw new Error(`two art jobs are called "${doubled}"`);
  return jobs;
}

async function runJob(job: Job): Promise<string[]> {
  const files = await job.run();
  return files.map(({ path, data }) => {
    const file = join(job.bundle, path);
    mkdirSync(dirname(join(outFolder, file)), { recursive: true });
    writeFileSync(join(outFolder, file), data);
    return file;
  });
}

/** Hands the jobs to worker processes, one at a time each. Resolves to the files every job made. */
function runInWorkers(jobs: Job[], done: (job: Job, files: string[], seconds: number) => void): Promise<string[]> {
  const queue = [...jobs].sort((a, b) => (b.cost ?? 1) - (a.cost ?? 1));
  const failures: string[] = [];
  const worker = () =>
    new Promise<void>(resolve => {
      const child = fork(fileURLToPath(import.meta.url), ['--worker'], { cwd: root });
      let job: Job | undefined;
      let started = 0;
      const next = () => {
        job = queue.shift();
        started = performance.now();
        if (job) child.send(job.name);
        else child.disconnect();
      };
      child.on('message', (answer: { files?: string[]; error?: string }) => {
        if (job && answer.files) done(job, answer.files, (performance.now() - started) / 1000);
        else if (job) failures.push(`${job.name}: ${answer.error}`);
        next();
      });
      child.on('exit', code => {
        if (code && job) failures.push(`${job.name}: the worker ended with code ${code}`);
        resolve();
      });
      next();
    });
  const count = Math.min(availableParallelism(), jobs.length);
  return Promise.all(Array.from({ length: count }, worker)).then(() => {
    for (const job of queue) failures.push(`${job.name}: not run`);
    return failures;
  });
}

function readRecord(): BuildRecord {
  try {
    return JSON.parse(readFileSync(recordFile, 'utf8')) as BuildRecord;
  } catch {
    return {};
  }
}
/** Written aside and moved, so that a build broken off leaves a whole record. */
function saveRecord(record: BuildRecord) {
  const aside = `${recordFile}.${process.pid}`;
  writeFileSync(aside, JSON.stringify(record, null, 1));
  renameSync(aside, recordFile);
}
const filesOf = (record: BuildRecord) => new Set(Object.values(record).flatMap(({ files }) => files));

async function main() {
  const started = performance.now();
  const flags = process.argv.slice(2);
  const wanted = flags.filter(flag => !flag.startsWith('--'));
  const jobs = await allJobs();
  mkdirSync(outFolder, { recursive: true });
  const record = readRecord();
  const before = filesOf(record);
  for (const name of Object.keys(record)) if (!jobs.some(job => job.name === name)) delete record[name];

  const failures: string[] = [];
  const prints = new Map<string, string>();
  const stale = jobs.filter(job => {
    if (wanted.length && !wanted.some(word => job.name.includes(word))) return false;
    try {
      prints.set(job.name, fingerprint(root, job.inputs, `${job.name} ${job.bundle} ${job.key?.() ?? ''}`));
    } catch (error) {
      failures.push(`${job.name}: ${(error as Error).message}`);
      return false;
    }
    const last = record[job.name];
    return flags.includes('--all') || last?.print !== prints.get(job.name) || last.files.some(file => !existsSync(join(outFolder, file)));
  });
  // Broken off, a job may leave files of this state; the next build is not to take them for those of the last one.
  for (const { name } of stale) if (record[name]) record[name].print = '';
  saveRecord(record);
  const failed = await runInWorkers(stale, (job, files, seconds) => {
    record[job.name] = { print: prints.get(job.name)!, files };
    saveRecord(record);
    console.log(`${seconds.toFixed(1).padStart(5)} s  ${job.name}`);
  });
  saveRecord(record);
  const now = filesOf(record);
  for (const file of before) if (!now.has(file)) rmSync(join(outFolder, file), { force: true });

  failures.push(...failed);
  if (failures.length) {
    for (const failure of failures) console.error(failure);
    process.exitCode = 1;
  }
  const seconds = ((performance.now() - started) / 1000).toFixed(1);
  console.log(`art: ${stale.length - failed.length} of ${jobs.length} jobs drawn in ${seconds} s, ${failures.length} failed`);
}

async function serveAsWorker() {
  const jobs = await allJobs();
  process.on('message', async (name: string) => {
    try {
      process.send!({ files: await runJob(jobs.find(job => job.name === name)!) });
    } catch (error) {
      process.send!({ error: error instanceof Error ? (error.stack ?? error.message) : String(error) });
    }
  });
}

await (process.argv.includes('--worker') ? serveAsWorker() : main());
