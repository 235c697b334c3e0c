import { EntityStore } from '@apollo/client/cache';
import { once, pick } from 'es-toolkit';
import { getOrCreate } from '@/foundation/functions';
import { isString } from '@/foundation/guards';
import { createSubject } from '@/foundation/state';
import type { TimeInterval } from './event-intervals';

/** What the cache has to know of an answer besides its data. */
interface Origin {
  question: number;
  /** The time of which it tells all events; the rest of what was asked for it may know in part. */
  reach?: TimeInterval | undefined;
}

/** Questions and changes are numbered together, in their order. */
let lastNumber = 0;
let lastChange = 0;
/** Of the answer that is being stored. Nothing for anything else, such as a change that is shown at once: the latest news. */
let stored: Origin | undefined;

/** The server has made a change: what it was asked before may be answered without it. */
export const changes = createSubject<void>();

/** By the data of an answer. */
const origins = new WeakMap<object, Origin>();
/** By store and object: the question that each field was last answered to. */
const writers = new WeakMap<object, Map<string, Record<string, number>>>();

export function numberQuestion(): number {
  lastNumber += 1;
  return lastNumber;
}

export function noteChange(): void {
  lastChange = numberQuestion();
  changes.dispatch();
}

export function isBeforeChange(question: number): boolean {
  return question < lastChange;
}

export function numberAnswer(
  { data }: { data?: object | null },
  question: number,
  reach?: TimeInterval,
): void {
  if (data) origins.set(data, { question, reach });
}

/** Zero for one that has none. */
export function getAnswerNumber({ data }: { data?: object | null | undefined }): number {
  return (data && origins.get(data)?.question) ?? 0;
}

export function storeInOrder<T>(data: object | null | undefined, store: () => T): T {
  stored = data ? origins.get(data) : undefined;
  try {
    return store();
  } finally {
    stored = undefined;
  }
}

export function getStoredNumber(): number {
  return stored?.question ?? numberQuestion();
}

export function getStoredReach(): TimeInterval | undefined {
  return stored?.reach;
}

/**
 * Of an answer that a later question's has overtaken, the cache takes only what that one has not told. The list of events
 * is put together by a policy of its own. To be called before there is a cache.
 */
export const keepLaterAnswers = once((): void => {
  const { merge } = EntityStore.prototype;
  EntityStore.prototype.merge = function (older, newer) {
    if (!isString(older) || isString(newer)) return merge.call(this, older, newer);
    const objects = getOrCreate(writers, this.policies, () => new Map());
    const written = getOrCreate<string, Record<string, number>>(objects, older, () => ({}));
    const number = getStoredNumber();
    const isTaken = (field: string) => {
      const isLatest = (written[field] ?? 0) <= number;
      if (isLatest) written[field] = number;
      return isLatest || field === 'events' || this.get(older, field) === undefined;
    };
    const fields = Object.keys(newer);
    const taken = fields.filter(isTaken);
    return merge.call(this, older, taken.length < fields.length ? pick(newer, taken) : newer);
  };
});
