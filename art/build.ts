/**
 * Draws and sounds everything under `art/` into `art/out/<bundle>/`.
 *
 *   npm run art            what changed since the last time
 *   npm run art -- --all   everything
 *   npm run art -- tiles   only the jobs whose name contains "tiles"
 *
 * Each folder below `art/` may hold a `jobs.ts` whose default export is its list of jobs.
 */
import { fork } from 'node:child_process';
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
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

async function main() {
  const started = performance.now();
  const flags = process.argv.slice(2);
  const wanted = flags.filter(flag => !flag.startsWith('--'));
  const jobs = await allJobs();
  const record: BuildRecord = existsSync(recordFile) ? JSON.parse(readFileSync(recordFile, 'utf8')) : {};
  const save = () => writeFileSync(recordFile, JSON.stringify(record, null, 1));
  mkdirSync(outFolder, { recursive: true });

  for (const name of Object.keys(record).filter(name => !jobs.some(job => job.name === name))) {
    for (const file of record[name].files) rmSync(join(outFolder, file), { force: true });
    delete record[name];
  }

  const prints = new Map(jobs.map(job => [job.name, fingerprint(root, job.inputs, `${job.name} ${job.bundle} ${job.key?.() ?? ''}`)]));
  const stale = jobs.filter(job => {
    if (wanted.length && !wanted.some(word => job.name.includes(word))) return false;
    const last = record[job.name];
    return flags.includes('--all') || last?.print !== prints.get(job.name) || last.files.some(file => !existsSync(join(outFolder, file)));
  });
  const failures = await runInWorkers(stale, (job, files, seconds) => {
    for (const file of record[job.name]?.files ?? []) if (!files.includes(file)) rmSync(join(outFolder, file), { force: true });
    record[job.name] = { print: prints.get(job.name)!, files };
    save();
    console.log(`${seconds.toFixed(1).padStart(5)} s  ${job.name}`);
  });
  save();

  if (failures.length) {
    for (const failure of failures) console.error(failure);
    process.exitCode = 1;
  }
  const seconds = ((performance.now() - started) / 1000).toFixed(1);
  console.log(`art: ${stale.length - failures.length} of ${jobs.length} jobs drawn in ${seconds} s, the rest was up to date`);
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
