import { useEffect } from 'react';
import { createSingleFlight } from '@/foundation/async';
import { noop, resolveValue, type ValueOrGetter } from '@/foundation/functions';
import { getKeyValueStorage } from '@/storage/key-value';
import { createStateCell, type StateCell, useStateCell } from './state-cell';

interface ChoiceState<T> {
  value: T;
  /** Until the storage has answered or failed. */
  loading: boolean;
}

interface ChoiceOptions<T> {
  format?: (value: T) => string;
  /** Where nothing is stored yet, the fallback is: another default of a later version leaves this user alone. */
  storesFallback?: boolean;
}

/** Its answer may still come, and counts. Asked more often, a slow storage would only get slower. */
const RETRY_PAUSE_MS = 6000;

/** Something that the user has chosen, for this page and the ones after it. */
export interface StoredChoice<T> {
  readonly state: Pick<StateCell<ChoiceState<T>>, 'get' | 'subscribe'>;
  /** Asks the storage until it has answered once. Fails when it does; what it tells later counts all the same. */
  read(): Promise<T>;
  /** Takes over what another web view has chosen since. What is chosen here meanwhile, or cannot be stored, stays. */
  refresh(): Promise<void>;
  /** Holds at once. Fails when it could not be stored, and holds for this page all the same. */
  choose(value: T): Promise<void>;
  /** The same for a part of the choice. The rest is kept, also when the storage has yet to tell it. */
  change(update: (value: T) => T): Promise<void>;
}

/** `parse` gets an empty text when nothing is stored, and gives nothing for what it does not know. */
export function createStoredChoice<T>(
  key: ValueOrGetter<string>,
  parse: (text: string) => T | undefined,
  fallback: T,
  { format = String, storesFallback = false }: ChoiceOptions<T> = {},
): StoredChoice<T> {
  const state = createStateCell<ChoiceState<T>>({ value: fallback, loading: true });
  /** Present while the stored choice is unknown: what the user has changed since. */
  let changes: ((value: T) => T)[] | undefined = [];
  let lastWrite: Promise<unknown> = Promise.resolve();
  let nextTry: ReturnType<typeof setTimeout> | undefined;

  function accept(text: string | null): void {
    clearTimeout(nextTry);
    if (!changes) return;
    const stored = parse(text ?? '') ?? fallback;
    const value = changes.reduce((changed, update) => update(changed), stored);
    // What was changed while the storage was silent could not be written then.
    const isNew = changes.length > 0 || (text === null && storesFallback);
    changes = undefined;
    state({ value, loading: false });
    if (isNew) store().catch(noop);
  }

  const reading = createSingleFlight(async () => {
    clearTimeout(nextTry);
    try {
      accept(await (await getKeyValueStorage()).getItemOrThrow(resolveValue(key), accept));
    } catch (error) {
      state({ ...state.get(), loading: false });
      nextTry = setTimeout(() => void read().catch(noop), RETRY_PAUSE_MS);
      throw error;
    }
  });

  async function read(): Promise<T> {
    if (changes) await reading.execute();
    return state.get().value;
  }

  async function refresh(): Promise<void> {
    const known = state.get();
    await lastWrite;
    const text = await (await getKeyValueStorage()).getItemOrThrow(resolveValue(key));
    // Of an unknown choice `read` is still to merge the changes.
    if (!changes && state.get() === known) state({ value: parse(text ?? '') ?? fallback, loading: false });
  }

  async function write(): Promise<void> {
    // A part of the choice would be written over the rest, which may still be good.
    const value = await read();
    await (await getKeyValueStorage()).setItem(resolveValue(key), format(value));
  }

  /** One after the other, so that a slow write cannot land on top of a later one. */
  function store(): Promise<void> {
    const writing = lastWrite.then(write, write);
    lastWrite = writing;
    return writing;
  }

  return {
    state,
    read,
    refresh,
    choose(value) {
      changes = undefined;
      state({ value, loading: false });
      return store();
    },
    change(update) {
      changes?.push(update);
      const { value, loading } = state.get();
      state({ value: update(value), loading });
      return store();
    },
  };
}

/** For a screen that waits for the choice. The storage logs its own failures; the screen goes on without it. */
export function useStoredChoice<T>(choice: StoredChoice<T>): ChoiceState<T> {
  useEffect(() => void choice.read().catch(noop), [choice]);
  return useStateCell(choice.state);
}
