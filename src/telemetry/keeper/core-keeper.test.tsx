import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { VexorParams } from '@/foundation/page';
import { createCoreKeeper, type KeeperOptions } from './create-core-keeper';
import { type BootMarks, createBootMarks } from './timers/boot-marks';
import { endOpenFormCreate, endViewReady, startOpenFormCreate } from './timers/performance-marks';

const sectionsKey = '@korvalo-core/dashboard:timespent_sections';
const dispatchError = vi.fn();
let sent: [string, VexorParams][];
let listeners: [EventTarget, Parameters<EventTarget['addEventListener']>][];
let isHidden: boolean;
let marks: BootMarks;

const getSent = (name: string) => sent.filter(([radar]) => radar === name).map(([, params]) => params);

function start(options: KeeperOptions = {}) {
  const keeper = createCoreKeeper();
  vi.stubGlobal('coreKeeper', keeper);
  keeper.init(options);
  return keeper;
}

function setHidden(value: boolean): void {
  isHidden = value;
  const event = new Event('visibilitychange');
  document.dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: performance.now() }));
}

/** Remembers the listeners, which a real page takes with it. */
function track(target: EventTarget): void {
  const listen = target.addEventListener.bind(target);
  vi.spyOn(target, 'addEventListener').mockImplementation((...args) => {
    listeners.push([target, args]);
    listen(...args);
  });
}

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
  vi.clearAllMocks();
  localStorage.clear();
  sent = [];
  listeners = [];
  isHidden = false;
  vi.spyOn(document, 'hidden', 'get').mockImplementation(() => isHidden);
  vi.spyOn(document, 'visibilityState', 'get').mockImplementation(() => (isHidden ? 'hidden' : 'visible'));
  for (const target of [window, document]) track(target);
  const send = (name: string, params: VexorParams) => sent.push([name, JSON.parse(JSON.stringify(params))]);
  vi.stubGlobal('vexor', { send, sendImmediately: send });
  vi.stubGlobal('coreLogger', { dispatchError });
  marks = createBootMarks();
  vi.stubGlobal('userKeeper', marks);
});

afterEach(() => {
  for (const [target, args] of listeners) target.removeEventListener(...args);
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

it('reports the marks of the page, those from before its start as well', () => {
  marks.time('view-ready');
  vi.advanceTimersByTime(3600);
  endViewReady('agenda');
  start();
  startOpenFormCreate();
  vi.advanceTimersByTime(1200);
  endOpenFormCreate();
  endOpenFormCreate();
  vi.advanceTimersByTime(500);
  expect(getSent('ut-view-ready-agenda')).toEqual([
    { t: 'ut-view-ready-agenda', v: 3600, i: { poor: 3600 }, skipdwh: true },
  ]);
  expect(getSent('ut-open-form-create')).toEqual([
    { t: 'ut-open-form-create', v: 1200, i: { moderate: 1200 } },
  ]);
});

it('loses nothing of what it measures between two scripts of the document', () => {
  const keeper = createCoreKeeper();
  vi.advanceTimersByTime(500);
  keeper.init();
  vi.advanceTimersByTime(500);
  expect([getSent('pk-device').length, getSent('pk-conn').length]).toEqual([1, 1]);
});

it('tells once how the app has started', () => {
  vi.advanceTimersByTime(300);
  const keeper = start();
  keeper.init({ appReadyTimeout: 1 });
  vi.advanceTimersByTime(1500);
  keeper.appReady();
  keeper.appReady(new Error('late'));
  vi.advanceTimersByTime(100_000);
  const [ready, ...others] = getSent('pk-app-ready');
  expect(Object.keys(ready?.i ?? {})).toEqual(['success', 'total', 'score_fast']);
  expect([others, dispatchError.mock.calls]).toEqual([[], []]);
  expect(getSent('pk-init')[0]?.i).toMatchObject({ ver_1700070000: 1, tab_visible: 1 });
});

it('reports a failed start, and one that takes too long', () => {
  const cycle: Record<string, unknown> = { requireType: 'scripterror' };
  cycle.self = cycle;
  start().appReady(cycle);
  start({ appReadyTimeout: 5000 });
  vi.advanceTimersByTime(5000);
  expect(dispatchError.mock.calls.map(([error, , rule]) => [String(error), rule])).toEqual([
    [
      expect.stringMatching(/^Error: AppReady "TypeError: .*circular[\s\S]*" failed$/),
      { category: 'app-err', tag: 'self' },
    ],
    ['AppTimeout: 5000', { category: 'app-timeout', tag: 'ign' }],
  ]);
});

it('says nothing of the speed of a page that was hidden', () => {
  const keeper = start({ appReadyTimeout: 5000 });
  vi.advanceTimersByTime(500);
  setHidden(true);
  vi.advanceTimersByTime(5000);
  keeper.appReady();
  vi.advanceTimersByTime(500);
  expect(dispatchError).not.toHaveBeenCalled();
  expect(Object.keys(getSent('pk-app-ready')[0]?.i ?? {})).toEqual([
    'success',
    'idle_total',
    'idle_score_slow',
  ]);
  expect(getSent('pk-vis-state').map(({ i }) => i)).toEqual([{ visible: 1 }, { hidden: 1 }]);
});

it('reports how the page was left, and that somebody stayed', () => {
  const keeper = start();
  vi.advanceTimersByTime(2500);
  keeper.appReady();
  window.dispatchEvent(new Event('beforeunload'));
  expect(Object.keys(getSent('pk-page-close')[0]?.i ?? {})).toEqual(
    expect.arrayContaining(['view', 'focus', 'ready', expect.stringMatching(/^(no)?fast_view_focus_ready$/)]),
  );
  expect([getSent('pk-unload').length, getSent('pk-app-ready').length]).toEqual([1, 1]);
  const names = sent.map(([name]) => name);
  expect(names.indexOf('pk-page-close')).toBeLessThan(names.indexOf('pk-unload'));
  window.dispatchEvent(new Event('beforeunload'));
  expect(sent.filter(([name]) => /close/.test(name)).map(([name]) => name)).toEqual([
    'pk-page-close',
    'pk-close-dupl',
    'pk-page-close',
  ]);
});

it('counts the seconds for which a section is looked at', () => {
  const readSections = () => JSON.parse(localStorage.getItem(sectionsKey) ?? '[]');
  const keeper = start({ timespent: { section: 'main', login: 'a@b.ru' } });
  vi.advanceTimersByTime(5000 + 12_000);
  expect(readSections()).toMatchObject([{ user_id: 'a@b.ru', section: 'main', duration_sec: 12 }]);
  // The statistics service says the same again when it starts.
  keeper.setTimespentsConfig({ login: 'a@b.ru' });
  expect(readSections()).toHaveLength(1);

  setHidden(true);
  vi.advanceTimersByTime(10_000);
  expect(getSent('pk-timespent')).toEqual([]);
  setHidden(false);
  vi.advanceTimersByTime(500);
  expect(getSent('pk-timespent')).toEqual([
    {
      t: 'pk-timespent',
      v: 12,
      i: { duration: 12 },
      dwh: expect.objectContaining({
        user_id: 'a@b.ru',
        section: 'main',
        duration_sec: 12,
        pause_allowed_sec: 5,
      }),
    },
  ]);

  keeper.setTimespentsConfig({ login: 'c@d.ru' });
  expect(readSections().map(({ user_id }: { user_id: string }) => user_id)).toEqual(['a@b.ru', 'c@d.ru']);
  localStorage.setItem(sectionsKey, '[{"section":"main"}]');
  setHidden(true);
  setHidden(false);
  expect(readSections()).toMatchObject([{ user_id: 'c@d.ru', duration_sec: 0 }]);
});

it('sends the stays of others that have ended, each for itself', () => {
  const stays = [3, 4].map((duration_sec) => ({
    user_id: `user${duration_sec}`,
    section: 'main',
    duration_sec,
    open_timestamp: 1,
    last_duration_update_timestamp: 900,
    max_session_pause: 5,
  }));
  localStorage.setItem(sectionsKey, JSON.stringify(stays));
  start({ timespent: { section: 'main', login: 'a@b.ru' } });
  vi.advanceTimersByTime(6000);
  expect(getSent('pk-timespent').map(({ v, dwh }) => [v, dwh?.user_id])).toEqual([
    [3, 'user3'],
    [4, 'user4'],
  ]);

  // Another page has sent this one's stay, and goes on with its own.
  const other = { ...stays[0], last_duration_update_timestamp: 2000 };
  localStorage.setItem(sectionsKey, JSON.stringify([other]));
  vi.advanceTimersByTime(3000);
  expect(JSON.parse(localStorage.getItem(sectionsKey) ?? '')).toMatchObject([
    other,
    { user_id: 'a@b.ru', duration_sec: 2 },
  ]);
});

it('goes on without what the browser lacks, and tells why it could not start', () => {
  vi.stubGlobal('PerformanceObserver', undefined);
  vi.stubGlobal('performance', { now: () => 1, getEntriesByType: () => [] });
  start({ traffic: { processTraffic: () => [] } });
  expect(dispatchError).toHaveBeenLastCalledWith(
    'Resource Timing API (get: true, clear: false)',
    undefined,
    expect.objectContaining({ category: 'pk-tfc', tag: 'ign' }),
  );
  start({
    get systemAddons(): [] {
      throw new TypeError('addons');
    },
  });
  expect(getSent('pk-init-fail')).toMatchObject([{ rlog_message: { message: 'TypeError: addons' } }]);
});
