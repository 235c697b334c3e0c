/*
 * Stores texts by key for each session, one JSON file for each key in the session's "store"
 * folder. Messages of the page read, write and clear them, and two control routes read or write
 * many at once. Both ways go through the same file helpers, so what one writes the other sees at
 * once.
 */
import { createHash } from 'node:crypto';
import { mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { HTTPException } from 'hono/http-exception';
import { isObject, isString } from '@/foundation/guards';
import { writeSampleDrafts } from '../../calendar/seed/sample-drafts';
import type { HostService, HostSession, NativeMessage } from '../host-context';
import { readBody } from '../read-body';
import { mainId } from '../sessions';

/** The texts that the page keeps with the native app, one file each: they outlive a restart. */
export const keyValueStore: HostService = {
  name: 'key-value store',
  register(app, context) {
    // Both versions of the message get the same event, with the key repeated so that the page can
    // tell which read it answers.
    const answerRead = (message: NativeMessage, session: HostSession) => {
      const { key } = readEntry(message);
      return { events: [{ type: 'ReadDataResult', payload: { key, data: readText(session, key) } }] };
    };
    context.answerMessage('ReadData', answerRead);
    context.answerMessage('ReadDataV2', answerRead);

    const store = (message: NativeMessage, session: HostSession) => {
      const { key, data } = readEntry(message);
      writeText(session, key, data);
    };
    context.hearMessage('StoreData', store);
    context.hearMessage('StoreDataV2', store);
    // Clearing removes the whole folder; the next write creates it again.
    context.hearMessage('ClearData', (_message, session) => {
      rmSync(getFolder(session), { recursive: true, force: true });
    });

    app.get('/host/control/store', (request) => request.json(readAll(context.sessionOf(request))));
    // Keys that the body does not name keep their texts, so this adds and overwrites but does not
    // replace the store.
    app.put('/host/control/store', async (request) => {
      const session = context.sessionOf(request);
      const texts = await readBody<Record<string, string>>(request);
      for (const [key, data] of Object.entries(texts)) writeText(session, key, data);
      return request.json({});
    });
  },
};

/** One record or, in the newer messages, its values as arguments; the current path packs those in a list. */
function readEntry({ args }: NativeMessage): { key: string; data: string } {
  // The three forms {key: "a", data: "1"}, "a" with "1", and a list of those two all give the key
  // "a" and the data "1". Data left out becomes an empty text, as a read sends only a key.
  const [first, second] = Array.isArray(args[0]) ? args[0] : args;
  const { key, data = '' } = isObject(first) ? first : { key: first, data: second ?? '' };
  if (isString(key) && isString(data)) return { key, data };
  throw new HTTPException(400, { message: 'A key and its value are texts' });
}

function getFolder(session: HostSession): string {
  return join(session.dataDir, 'store');
}

/**
 * Hashing makes a file name of fixed length from a key with any characters. As the key cannot be
 * got back from the name, it is also kept inside the file.
 */
function getFile(session: HostSession, key: string): string {
  return join(getFolder(session), `${createHash('sha1').update(key).digest('hex')}.json`);
}

function readText(session: HostSession, key: string): string {
  try {
    return JSON.parse(readFileSync(getFile(session, key), 'utf8')).data;
  } catch {
    // Sample drafts appear only where the main session has no readable file for its draft key. An
    // empty text that was stored is returned as it is, so drafts that the page has emptied do not
    // come back.
    return session.id === mainId && key === `${session.email}__draft` ? writeSampleDrafts(session) : '';
  }
}

/**
 * The text is written beside the old file and then renamed over it, so a write cut short leaves
 * the old text whole. The ".new" ending also keeps a half-written file out of `readAll`.
 */
function writeText(session: HostSession, key: string, data: string): void {
  const file = getFile(session, key);
  mkdirSync(getFolder(session), { recursive: true });
  writeFileSync(`${file}.new`, JSON.stringify({ key, data }));
  renameSync(`${file}.new`, file);
}

/**
 * The folder is created first because listing an absent one would throw. Keys with empty texts are
 * left out of the result.
 */
function readAll(session: HostSession): Record<string, string> {
  const folder = getFolder(session);
  mkdirSync(folder, { recursive: true });
  const entries = readdirSync(folder)
    .filter((file) => file.endsWith('.json'))
    .map((file): { key: string; data: string } => JSON.parse(readFileSync(join(folder, file), 'utf8')))
    .filter(({ data }) => data !== '');
  return Object.fromEntries(entries.map(({ key, data }) => [key, data]));
}
