import type { NormalizedCacheObject, StoreObject } from '@apollo/client/core';
import { APOLLO_CACHE_EVENTS_PERSISTENCE_CONFIG, APOLLO_CACHE_MAX_SIZE } from '@/config/constants';
import { runWhenIdle } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { mapCacheForPersistence } from './persisted-copy';
import { createPersistenceWindow } from './persistence-window';

/** Characters of new text between two pauses: a few milliseconds on a slow phone. */
const SLICE_LENGTH = 100_000;
const LONGEST_PAUSE_MS = 50;
/** What is longer has an event that somebody filled for fun: it would be read anew at every start. */
const LONGEST_EVENT = 100_000;

/** The cache replaces an object that changes, so a text that was made of one stays true. */
const texts = new WeakMap<StoreObject, string>();

const pause = () => runWhenIdle(noop, { timeout: LONGEST_PAUSE_MS });

/** The text to store. Null when even the events of these weeks are more than may be stored. */
export async function makeCopy(cache: NormalizedCacheObject): Promise<string | null> {
  const text = await stringifyInSlices(cache);
  if (!isTooLong(text) && !APOLLO_CACHE_EVENTS_PERSISTENCE_CONFIG.enabled) return text;
  // The page may have been open since another week.
  const cut = await mapCacheForPersistence(text, createPersistenceWindow(new Date()));
  return isTooLong(cut) ? null : cut;
}

function isTooLong({ length }: string): boolean {
  return APOLLO_CACHE_MAX_SIZE > 0 && length > 1024 * APOLLO_CACHE_MAX_SIZE;
}

async function stringifyInSlices(cache: NormalizedCacheObject): Promise<string> {
  const members: string[] = [];
  let sliceLength = 0;
  for (const [id, object] of Object.entries(cache)) {
    if (!object) continue;
    let text = texts.get(object);
    if (!text) {
      text = JSON.stringify(object);
      texts.set(object, text);
      sliceLength += text.length;
    }
    if (object.__typename !== 'Event' || text.length <= LONGEST_EVENT)
      members.push(`${JSON.stringify(id)}:${text}`);
    if (sliceLength < SLICE_LENGTH) continue;
    sliceLength = 0;
    await pause();
  }
  const whole = `{${members.join()}}`;
  // What is done with a long text next is a task's worth by itself.
  if (whole.length > SLICE_LENGTH) await pause();
  return whole;
}
