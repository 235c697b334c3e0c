/*
 * Runs the promo manager against fake timers, a Map in place of local storage and a mocked card
 * renderer, and judges it mostly by what lands in the document body. A test fills `stored` if it
 * needs a past, calls start() to build a manager over it, and calls update() to run the manager
 * and read the id of the first element. The last group needs no manager and calls the card action
 * functions directly. The stored records and the images are new for each test.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { noop } from '@/foundation/functions';
import { AppLogger } from '@/telemetry/logger';
import { runCardAction, substitutePromoParams } from './divkit/card-actions';
import { makeDivkitModelFactories } from './divkit/divkit-models';
import { getConfigsPromoDivkit } from './divkit/promo-configs';
import type { CardTheme, PromoDocument } from './divkit/promo-document';
import { PromoManager } from './manager/promo-manager';
import { DuplicateIdsError } from './promo-errors';

/**
 * vi.mock is hoisted above the imports, so the function that its factory refers to is hoisted as
 * well and exists whenever the mocked module is loaded.
 */
const execAction = vi.hoisted(() => vi.fn());
vi.mock('./divkit/card-renderer', () => ({
  render({ target }: { target: Element }) {
    target.innerHTML = '<div><img alt=""></div>';
    return { execAction, $destroy: () => undefined };
  },
}));

/**
 * In seconds, as the stores keep time; the fake clock takes it times 1000.
 */
const NOW = 1_800_000_000;
const DAY = 86_400;
const CARD: PromoDocument = { json: { card: { log_id: 'card', states: [] } }, skipUpdatePosition: true };
const PICTURES = { light: ['https://img.test/light'], dark: ['https://img.test/dark'] };

let stored: Map<string, unknown>;
let images: HTMLImageElement[];
let manager: PromoManager | undefined;
let changeTheme: (theme: CardTheme) => void;

beforeEach(() => {
  vi.useFakeTimers({ now: NOW * 1000 });
  stored = new Map();
  images = [];
  // An ordinary function, because an arrow function cannot be called with `new`. The returned
  // element replaces the instance, so `images` holds each created picture in order of creation.
  vi.stubGlobal('Image', function createImage() {
    const image = document.createElement('img');
    images.push(image);
    return image;
  });
  // Nothing has a box without a layout.
  Object.assign(document.body, { getClientRects: () => [{}] });
});

afterEach(() => {
  // The manager goes first, while the stubbed globals and the fake timers that it ran under are
  // still in place.
  manager?.destroy();
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

function createFactories(records: Record<string, object>, promo = CARD) {
  return makeDivkitModelFactories({
    configsPromoDivkit: getConfigsPromoDivkit({
      keys: () => Object.keys(records).map((id) => `nocode-cfg-${id}`),
      getItem: (name) => {
        const record = records[name.replace('nocode-cfg-', '')];
        // The test's record is spread last, so it can override any of these defaults. A name
        // without a record gives undefined.
        return record && { storage: 'LS', closeLimit: 3, showLimit: 10, showInterval: 2 * DAY, ...record };
      },
    }),
    getFile: async () => promo,
    getTheme: () => 'light',
    subscribeTheme: (listener) => {
      // Keeps the listener, so that a test can switch the theme by calling `changeTheme`.
      changeTheme = listener;
      return noop;
    },
    typefaceProvider: String,
    vexorSend: noop,
    windowOpen: noop,
  });
}

/** As after a reload: only what is stored is known. */
function start(factories: ReturnType<typeof createFactories>, debug = {}): void {
  manager?.destroy();
  const localStorage = {
    getAsJSON: (key: string) => stored.get(key),
    setAsJSON: (key: string, value: unknown) => stored.set(key, value),
  };
  // `flags.get` finds nothing here, so any promo that relies on a helper flag meets a missing one.
  manager = new PromoManager(
    {
      debug,
      defaultChecks: { isModelEnabled: () => true },
      models: { base: { counter: noop } },
      stores: { localStorage, flags: { flags: { get: () => undefined } } },
    },
    factories,
  );
}

async function settle(): Promise<void> {
  // Imports on demand and timers can set each other off, so both are drained in turn. One call
  // moves the clock by 15 ms, so it stays within the second NOW even after several updates.
  for (let round = 0; round < 3; round++) {
    await vi.dynamicImportSettled();
    await vi.advanceTimersByTimeAsync(5);
  }
}

/** The id of the promo that is on the page afterwards. */
async function update(): Promise<string | undefined> {
  // Not awaited, since the timers that it may wait for only move inside settle().
  void manager?.update();
  await settle();
  return document.body.firstElementChild?.id;
}

describe('limits', () => {
  // `high` has order 10 and goes before `low` with 5, so `low` appears only when `high` is ruled
  // out. Counts rule out on reaching the limit: 3 closes of 3 do, 2 do not. An interval is over
  // once exactly its length has passed: a show 172,800 seconds ago no longer blocks, one 172,799
  // seconds ago does. In the row that expects nothing, the day between any two promos holds back
  // `high`, and the two-day interval of `low` holds back `low` itself.
  it.each([
    ['nothing stored: the higher order', {}, 'high'],
    ['completed', { high: { state: true } }, 'low'],
    ['closed less often than allowed', { high: { counts: { close: 2 } } }, 'high'],
    ['closed as often as allowed', { high: { counts: { close: 3 } } }, 'low'],
    ['shown as often as allowed', { high: { counts: { show: 10 } } }, 'low'],
    ['inside its own interval', { high: { time: NOW - 2 * DAY + 1 } }, 'low'],
    ['exactly its own interval ago', { high: { time: NOW - 2 * DAY } }, 'high'],
    ['a later one was shown within the day', { low: { time: NOW - DAY + 1 } }, undefined],
    ['a later one was shown exactly a day ago', { low: { time: NOW - DAY } }, 'high'],
    ['a damaged record', { high: 'text' }, 'high'],
  ])('%s', async (_name, records, expected) => {
    for (const [id, record] of Object.entries(records)) stored.set(`3promo:${id}`, record);
    start(createFactories({ low: { order: 5 }, high: { order: 10 } }));
    expect(await update()).toBe(expected);
  });

  it('counts one show however often it is updated, and keeps fields that it does not know', async () => {
    // The record lies under the `storageId`, not under the promo's own id `one`.
    stored.set('3promo:shared', { counts: { show: 3 }, note: 'kept' });
    start(createFactories({ one: { storageId: 'shared' } }));
    await update();
    await update();
    manager?.closeActivePromo('one');
    // The text is compared, so the order of the fields counts too: the known ones first, `note`
    // last. Two updates raise `show` from 3 to 4 only, and the one close starts from a missing
    // count.
    expect(JSON.stringify(stored.get('3promo:shared'))).toBe(
      `{"state":false,"time":${NOW},"counts":{"close":1,"show":4},"note":"kept"}`,
    );
    // One close of the three allowed does not rule it out, but the show just recorded puts it
    // inside its two-day interval.
    expect(await update()).toBeUndefined();
  });

  it('a closed promo does not come back on the next page because its store cannot be written', async () => {
    // Each write throws, as a full storage does. The local storage store then takes its change
    // back, so its counters alone would not keep the promo away.
    vi.spyOn(stored, 'set').mockImplementation(() => {
      throw new DOMException('', 'QuotaExceededError');
    });
    start(createFactories({ one: {} }));
    expect(await update()).toBe('one');
    manager?.closeActivePromo('one');
    expect(await update()).toBeUndefined();
  });

  it('a forced promo passes its limits, and the others are left out', async () => {
    // Completed and shown just now, either of which would normally rule `second` out.
    stored.set('3promo:second', { state: true, time: NOW });
    start(createFactories({ first: {}, second: {} }), { SHOW_ID: 'second', FORCE_SHOW: true });
    expect(await update()).toBe('second');
  });

  it('shows nothing while it is paused', async () => {
    start(createFactories({ one: {} }));
    manager?.pause();
    expect(await update()).toBeUndefined();
    manager?.resume();
    expect(await update()).toBe('one');
  });

  it('refuses two promos of one id', () => {
    const factories = createFactories({ one: {} });
    expect(() => start([...factories, ...factories])).toThrow(DuplicateIdsError);
  });
});

it.each(['cookie', 'helper'])('a promo whose store (%s) does not exist is skipped alone', async (storage) => {
  const warn = vi.spyOn(AppLogger.get(), 'warn').mockImplementation(noop);
  start(createFactories({ broken: { storage }, sound: {} }));
  expect(await update()).toBe('sound');
  expect(warn).toHaveBeenCalledWith(expect.stringContaining('skipped'), { id: 'broken' });
});

describe('pictures', () => {
  async function finishImage(index: number, outcome: 'load' | 'error'): Promise<void> {
    // The index follows the order of creation; an index without a picture does nothing.
    images[index]?.dispatchEvent(new Event(outcome));
    await settle();
  }

  beforeEach(async () => {
    // The first update creates `images[0]` and leaves it pending, so that each test decides how it
    // ends.
    start(createFactories({ one: {} }, { ...CARD, preloadImages: PICTURES }));
    await update();
  });

  it('one that failed is tried again by the next update', async () => {
    await finishImage(0, 'error');
    // This update starts `images[1]`, which is still pending, so nothing is on the page yet.
    expect(await update()).toBeUndefined();
    await finishImage(1, 'load');
    expect(manager?.getActiveItem()?.isBeShowen()).toBe(true);
  });

  it('the card ends in the latest theme, in whatever order and however they arrive', async () => {
    // Reads the theme out of the last action that was passed to the mocked card.
    const getTheme = () => execAction.mock.lastCall?.[0].typed.value.value;
    await finishImage(0, 'load');
    // The two changes request `images[1]` for light and `images[2]` for dark. Dark is the latest
    // and must win although its picture fails, and the light one that loads afterwards must not
    // switch the card back.
    changeTheme('light');
    changeTheme('dark');
    await finishImage(2, 'error');
    expect(getTheme()).toBe('dark');
    await finishImage(1, 'load');
    expect(getTheme()).toBe('dark');
  });
});

describe('actions of a card', () => {
  const item = {
    id: 'one',
    close: vi.fn(),
    complete: noop,
    hide: noop,
    snooze: noop,
    updatePositionThrottled: noop,
  };

  // URL parsers skip leading blanks, drop line breaks and ignore case in the scheme, so the fifth
  // address is still a script although it does not start with `javascript:`.
  it.each([
    ['https://korvalo.example/', true],
    ['/relative', true],
    ['portal://calendar', true],
    ['javascript:alert(1)', false],
    [' Java\nScript:alert(1)', false],
    ['data:text/html,x', false],
    ['vbscript:x', false],
  ])('opens %j: %s', (url, isOpened) => {
    const windowOpen = vi.fn();
    runCardAction({ url: 'custom://window_open', payload: { args: [url, '_self'] } }, item, {
      windowOpen,
      vexorSend: noop,
    });
    expect(windowOpen.mock.calls).toEqual(isOpened ? [[url, '_self']] : []);
  });

  // The scheme is matched without regard to case and the query is ignored, but the action's name
  // must match as a whole: `closer` is not `close`.
  it.each([
    ['CUSTOM://close?from=cross', 1],
    ['custom://closer', 0],
    ['https://close', 0],
  ])('%s closes %i times', (url, times) => {
    item.close.mockClear();
    runCardAction({ url }, item, { windowOpen: noop, vexorSend: noop });
    expect(item.close).toHaveBeenCalledTimes(times);
  });

  it('fills parameters into values and keys', () => {
    // A function among the parameters is called for its value. An unknown name drops the key or
    // turns the value into undefined, and `$toString` must not find the method that each object
    // inherits.
    const params = { id_promo: 'one', project: () => 'calendar' };
    expect(
      substitutePromoParams(['$id_promo', { $project: '$id_promo', $unknown: 1 }, '$toString'], params),
    ).toEqual(['one', { calendar: 'one' }, undefined]);
  });
});
