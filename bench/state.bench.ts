/*
 * Measures the app's own state and models: selectors of one store against zustand and nanostores,
 * the same selectors in growing numbers, and sorting or extending a large list of models. Every
 * measurement is turned into tasks that time themselves, and one comparing function runs them in
 * rotating order and returns their medians in the order the tasks were given. Stores are built
 * once per task and live through all rounds, while lists are made anew for each run.
 */
import { computed, map } from 'nanostores';
import { subscribeWithSelector } from 'zustand/middleware';
import { createStore } from 'zustand/vanilla';
import { BaseModel } from '@/foundation/models';
import { createGlobalState, createGlobalStateSelector } from '@/foundation/state';
import type { BenchResult } from './bench-result';
import { getMedian } from './median';

const ROUNDS = 31;
const WARM_UP_ROUNDS = 5;

/** Does its work `times` times and gives the milliseconds that one took. */
type Task = (times: number) => number;

/** All take turns, each time in another order, so that whatever slows the machine slows them all. */
function compare(tasks: readonly Task[], times: number): number[] {
  const durations = tasks.map((): number[] => []);
  for (let round = 0; round < ROUNDS + WARM_UP_ROUNDS; round += 1) {
    // `gc` exists only when the runtime exposes it; otherwise the round simply starts without a
    // collection.
    globalThis.gc?.();
    for (let turn = 0; turn < tasks.length; turn += 1) {
      // With three tasks, round 4 runs them as 1, 2, 0. Results are filed under the task's index,
      // not its turn, so the order of the output does not change.
      const index = (round + turn) % tasks.length;
      const duration = tasks[index]!(times);
      if (round >= WARM_UP_ROUNDS) durations[index]!.push(duration);
    }
  }
  return durations.map(getMedian);
}

/** The chosen event and a flag for each event, as the cards of a week read them. */
function createRecord(subscribers: number) {
  return {
    mode: 'week',
    isOpen: false,
    from: 0,
    to: 7,
    chosen: Array.from({ length: subscribers }, () => 0),
  };
}

type CardsRecord = ReturnType<typeof createRecord>;
type Change = (update: (record: Readonly<CardsRecord>) => Partial<CardsRecord>) => void;
type Projection = (record: Readonly<CardsRecord>) => number;

/** Makes a store whose listeners select one card each, and gives what changes its record. */
type SubscribeCards = (
  record: CardsRecord,
  projections: readonly Projection[],
  onChange: () => void,
) => Change;

const subscribeOurs: SubscribeCards = (record, projections, onChange) => {
  const state = createGlobalState('bench/cards', record);
  for (const projection of projections) {
    const select = createGlobalStateSelector(state, projection);
    let value = select();
    state.subscribe(() => {
      // Each listener selects again and compares with the value it saw last, so a change to one
      // card reaches `onChange` once, not once per card.
      const next = select();
      if (Object.is(value, next)) return;
      value = next;
      onChange();
    });
  }
  return state.set;
};

const subscribeZustand: SubscribeCards = (record, projections, onChange) => {
  // The middleware lets `subscribe` take a selector, and the listener then runs only when the
  // selected value differs.
  const store = createStore(subscribeWithSelector(() => record));
  for (const projection of projections) store.subscribe(projection, onChange);
  return (update) => store.setState(update);
};

const subscribeNanostores: SubscribeCards = (record, projections, onChange) => {
  const store = map(record);
  // `listen`, unlike `subscribe`, does not call the listener at once, so nothing is heard before
  // the first change.
  for (const projection of projections) computed(store, projection).listen(onChange);
  // `set` replaces the whole record of a map, so the partial update has to be spread over the
  // current one. Without that the other fields would be lost.
  return (update) => store.set({ ...store.get(), ...update(store.get()) });
};

/** One card in the middle changes with each run. */
function createCardsTask(subscribe: SubscribeCards, subscribers: number): Task {
  const changed = Math.floor(subscribers / 2);
  const projections = Array.from(
    { length: subscribers },
    (_, index): Projection =>
      ({ chosen }) =>
        chosen[index]!,
  );
  let heard = 0;
  const change = subscribe(createRecord(subscribers), projections, () => {
    heard += 1;
  });
  // Kept outside the returned task, so the number goes on rising from one round to the next and
  // each write differs from the value already in the store.
  let value = 0;
  return (times) => {
    // `heard` is never reset, so the target is counted from where the last round ended.
    const expected = heard + times;
    const start = performance.now();
    for (let run = 0; run < times; run += 1) {
      value += 1;
      change(({ chosen }) => {
        // A new array leaves the previous record as it was. The copy is timed too, and it grows
        // with the number of cards.
        const next = chosen.slice();
        next[changed] = value;
        return { chosen: next };
      });
    }
    const duration = performance.now() - start;
    // The listeners must have run by the time the loop ends. The first figure is what this round
    // heard: 49 calls for 50 changes read as 49 of 50.
    if (heard !== expected) throw new Error(`${heard - expected + times} of ${times} changes were heard`);
    return duration / times;
  };
}

function measureSelectors(): BenchResult[] {
  const group = '1,000 selectors of one store, one of them changes';
  const [ours = 0, zustand = 0, nanostores = 0] = compare(
    [
      createCardsTask(subscribeOurs, 1000),
      createCardsTask(subscribeZustand, 1000),
      createCardsTask(subscribeNanostores, 1000),
    ],
    50,
  );
  return [
    { group, name: 'global state', medianMs: ours, ratio: ours / Math.min(zustand, nanostores) },
    { group, name: 'zustand', medianMs: zustand },
    { group, name: 'nanostores', medianMs: nanostores },
  ];
}

function measureGrowth(): BenchResult[] {
  const group = 'global state with more selectors, one of them changes';
  const counts = [1000, 2000, 4000, 8000];
  const medians = compare(
    counts.map((count) => createCardsTask(subscribeOurs, count)),
    20,
  );
  return counts.map((count, index) => {
    const medianMs = medians[index] ?? Number.NaN;
    // Milliseconds over selectors, times a million, gives nanoseconds: 0.2 ms with 1,000 selectors
    // is 200.0 ns for each. A figure that stays level across the counts means that the cost grows
    // in proportion.
    const note = `${((medianMs / count) * 1e6).toFixed(1)} ns for each`;
    return { group, name: `${count.toLocaleString('en')} selectors`, medianMs, note };
  });
}

const RECORDS = 10_000;
const BATCH = 500;

function createEvents(first: number, count: number) {
  return Array.from({ length: count }, (_, index) => {
    const id = first + index;
    // The remainder scatters the starts, so the list does not arrive sorted: id 9 gets 942,561 and
    // id 10 gets 47,287. No two of the ids used here share a start.
    return { id, title: `Событие ${id}`, from: (id * 104_729) % 1_000_003, isFullDay: false };
  });
}

function measureList(): BenchResult[] {
  const group = `sorted list of ${RECORDS.toLocaleString('en')} models`;
  const Event = BaseModel.extend({
    defaults: { id: 0, title: '', from: 0, isFullDay: false },
    getters: true,
  });
  const models = Event.map(createEvents(0, RECORDS)).toArray();
  // Ids go on from 10,000, so none of the batch repeats a model that is already in the list.
  const batch = Event.map(createEvents(RECORDS, BATCH)).toArray();

  /** Each run has a fresh list, whose making is not measured. */
  const createListTask =
    (isSorted: boolean, work: (list: InstanceType<typeof Event.List>) => void): Task =>
    () => {
      const list = new Event.List(models);
      if (isSorted) list.comparator = 'from';
      // Sorted before the clock starts, so the adding task times only `set` on a list that is
      // already in order.
      if (isSorted) list.sort();
      const start = performance.now();
      work(list);
      return performance.now() - start;
    };
  // List tasks ignore `times` and return the duration of a single piece of work, hence the 1.
  const [sorting = 0, adding = 0] = compare(
    [createListTask(false, (list) => list.sort('from')), createListTask(true, (list) => list.set(batch))],
    1,
  );
  return [
    { group, name: 'sort once', medianMs: sorting },
    { group, name: `add ${BATCH} more`, medianMs: adding, ratio: adding / sorting },
  ];
}

export async function run(): Promise<BenchResult[]> {
  return [...measureSelectors(), ...measureGrowth(), ...measureList()];
}
