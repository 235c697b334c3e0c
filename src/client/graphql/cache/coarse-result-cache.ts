import { EntityStore, InMemoryCache } from '@apollo/client/cache';
import { once } from 'es-toolkit';
import { isString } from '@/foundation/guards';

type Dependencies = EntityStore['group'];
type CacheKeyMaker = (part: { kind: string }, parent: unknown, ...details: unknown[]) => object | undefined;

/** By this pseudo field the library notes that an object came or went, and then forgets what it has of it. */
const EXISTENCE = '__exists';
/** A pseudo field of our own: it stands for all the fields of an object together. */
const CONTENT = '__content';

const sharedSelections = new WeakSet<object>();

/** For a selection in which no variable has a say: its results are kept once, not for each set of variables. */
export function shareResults(selectionSet: object): void {
  sharedSelections.add(selectionSet);
}

/**
 * The cache notes for each result every field that went into it, and it keeps the result of every nested object. With
 * a month of two thousand events that takes longer than all the rest of reading them, and a hundred megabytes. An
 * event is read and drawn as a whole: one note for all its fields does, and what has no key of its own is read again
 * with the event that holds it. The library has no option for this. To be called before there is a cache.
 *
 * The price: when any field of an event changes, its nested lists and records (attendees, reminders) get a new identity
 * too, so a `memo` that is given one of them draws again. Other events keep theirs.
 */
export const makeResultCacheCoarse = once((): void => {
  const { group } = new EntityStore.Root({ policies: new InMemoryCache().policies });
  const dependencies: Dependencies = Object.getPrototypeOf(group);
  const { depend, dirty } = dependencies;
  // The fields of an object are read in a row, and the first one's note does for the others.
  let notedId: string | undefined;
  dependencies.depend = function (objectId, field) {
    if (objectId === notedId && field !== EXISTENCE) return;
    const grain = getGrain(objectId, field);
    // An optimistic layer hands its note on to the store below, through this same function.
    depend.call(this, objectId, grain);
    notedId = grain === CONTENT ? objectId : undefined;
  };
  dependencies.dirty = function (objectId, field) {
    dirty.call(this, objectId, getGrain(objectId, field));
  };

  const store: { makeCacheKey: CacheKeyMaker } = EntityStore.prototype;
  const { makeCacheKey } = store;
  store.makeCacheKey = function (part, parent, variables, ...details) {
    // Every result begins here, and needs notes of its own.
    notedId = undefined;
    // No list is kept by itself: that of events is made anew for each read, and its result would lie here for good.
    if (part.kind !== 'Document' && !isString(parent)) return undefined;
    return makeCacheKey.call(this, part, parent, sharedSelections.has(part) ? '' : variables, ...details);
  };
});

/** Never finer than the library's own notes: whatever would have been read anew there is read anew here. */
function getGrain(objectId: string, field: string): string {
  // The root holds every query's fields, which change one by one.
  return objectId.startsWith('ROOT_') || field === EXISTENCE ? field : CONTENT;
}
