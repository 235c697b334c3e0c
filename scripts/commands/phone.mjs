/*
 * Keeps a phone running in a background process, so that separate commands can work with it one
 * after another. The "start" command launches this same script again as "serve", detached from the
 * terminal, and "serve" writes its port into the phone's folder. That port file is the only state
 * the commands share: "do" posts code to the port and prints the reply, and "end" removes the
 * file.
 */
import { spawn } from 'node:child_process';
import { existsSync, mkdirSync, openSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { ensureBrowser } from './browser.mjs';
import { buildWhenStale } from './build.mjs';
import { Failure } from './processes.mjs';

const START_MS = 60_000;

/** A phone to be used by hand from the command line, in as many steps as somebody likes: "start", "do" and "end". */
export async function handPhone([action, name, text = '']) {
  const known = { start, do: tell, end, serve };
  if (!name || !Object.hasOwn(known, action))
    throw new Failure("It knows: start NAME ['{OPTIONS}'] · do NAME 'JAVASCRIPT' · end NAME");
  const folder = resolve('test-results/phones', name);
  await known[action](folder, text, name);
}

async function start(folder, options, name) {
  await ensureBrowser();
  await buildWhenStale();
  // The old phone has to end before its folder goes, as its port is known only from there.
  if (existsSync(getPortFile(folder))) await end(folder);
  rmSync(folder, { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  const log = openSync(`${folder}/log`, 'a');
  spawn(process.execPath, ['scripts/run.mjs', 'phone', 'serve', name, options || '{}'], {
    detached: true,
    stdio: ['ignore', log, log],
  }).unref();
  // The port file is the sign of readiness. After a minute without it, the log of the background
  // process becomes the error message.
  for (let waited = 0; !existsSync(getPortFile(folder)); waited += 200) {
    if (waited > START_MS)
      throw new Failure(readFileSync(`${folder}/log`, 'utf8') || 'The phone does not start');
    await sleep(200);
  }
  await tell(folder, 'return look()');
}

async function tell(folder, code) {
  if (!existsSync(getPortFile(folder))) throw new Failure('No phone of that name is on');
  const port = readFileSync(getPortFile(folder), 'utf8');
  // Without code in the arguments, the code is read from standard input (descriptor 0).
  const answer = await fetch(`http://127.0.0.1:${port}`, { method: 'POST', body: code || readFileSync(0) });
  console.log(await answer.text());
}

async function end(folder) {
  // A phone that no longer answers must not keep its port file from being removed.
  await tell(folder, 'end()').catch(() => undefined);
  rmSync(getPortFile(folder), { force: true });
}

async function serve(folder, options) {
  const { runnerImport } = await import('vite');
  const { module } = await runnerImport('./tests/support/hand-phone.ts', { configFile: false });
  writeFileSync(getPortFile(folder), String(await module.serveHandPhone(folder, JSON.parse(options))));
}

const getPortFile = (folder) => `${folder}/port`;
