/*
 * Runs the release detector against a fake clock, a stubbed fetch and a mock in place of the
 * reload, and checks when it asks, what it reports and what holds a reload back. Some tests build
 * a bare detector through start, with recorded metrics; the others take the page's own through
 * startOnPage, to try its isUserBusy against fields, requests and toasts. Both leave it in the
 * shared detector variable, which afterEach switches off.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { getOAuthApiService } from '@/client/auth';
import { networkStatus } from '@/client/network';
import { notifyState } from '@/ui/state';
import { notifyStack } from '@/ui/toasts';
import { offerRetry } from '../lazy/offer-retry';
import { createPageDetector } from './create-page-detector';
import { ReleaseDetector, type ReleaseDetectorOptions } from './release-detector';

const minute = 60_000;
let metrics: string[];
let requestTimes: number[];
let published: unknown;
let detector: ReleaseDetector;
const reloadPage = vi.fn();

/**
 * The property has no setter, so its getter is mocked, and as that fires nothing the event is sent
 * by hand.
 */
function setVisibility(state: DocumentVisibilityState): void {
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue(state);
  document.dispatchEvent(new Event('visibilitychange'));
}

function start(options: ReleaseDetectorOptions = {}): void {
  const send = (name: string) => metrics.push(name.replace('rds-', ''));
  detector = new ReleaseDetector({
    info: { build: 'one', buildTime: 10 },
    manifestUrl: '/srv-st/',
    polling: { visible: { minFrequency: 5 * minute }, hidden: { minFrequency: minute / 2 } },
    metrics: { send, sendImmediately: send },
    allowReloadPage: true,
    reloadPage,
    ...options,
  });
}

beforeEach(() => {
  vi.useFakeTimers({ now: 0 });
  [metrics, requestTimes, published] = [[], [], { build: 'one', buildTime: 10 }];
  reloadPage.mockClear();
  // decideChange leaves a mark here that counts for a minute. With the clock back at 0, a mark
  // from the test before would make it refuse the next change.
  sessionStorage.clear();
  setVisibility('visible');
  // An answer takes two seconds, and published is read as late as json(), so a test may set it
  // after the detector is built.
  vi.stubGlobal('fetch', async () => {
    requestTimes.push(Date.now());
    await new Promise((resolve) => setTimeout(resolve, 2000));
    return { ok: true, status: 200, json: async () => published };
  });
});
afterEach(() => {
  detector.setOptions({ disabled: true });
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it.each([
  ['visible', 5 * minute],
  ['hidden', minute / 2],
] as const)(
  'a %s page asks once in every period, however long the answers take, until it is switched off',
  async (state, period) => {
    // The period runs from request to request: with answers that take 2 s, a hidden page still
    // asks at 30, 60 and 90 s, not at 62 or 94. The third request is unanswered when the detector
    // is switched off, and no fourth follows.
    setVisibility(state);
    start();
    await vi.advanceTimersByTimeAsync(3 * period);
    detector.setOptions({ disabled: true });
    await vi.advanceTimersByTimeAsync(3 * period);
    expect(requestTimes).toEqual([period, 2 * period, 3 * period]);
  },
);

it.each([
  ['the same build', { build: 'one', buildTime: 10 }, undefined, 'build-notchanged-equals'],
  ['a newer build', { build: 'two', buildTime: 20 }, undefined, 'build-changed-next-ok'],
  ['an older build', { build: 'two', buildTime: 5 }, undefined, 'build-changed-prev-ok'],
  [
    'the change that it has just reloaded for',
    { build: 'two', buildTime: 20 },
    'two',
    'build-notchanged-out-of-sync',
  ],
  [
    'another change within a minute',
    { build: 'two', buildTime: 20 },
    'three',
    'build-notchanged-check-delay',
  ],
  ['no build', {}, undefined, 'fail-build-next'],
])('reports %s', async (_name, manifest, reloadedFor, metric) => {
  published = manifest;
  if (reloadedFor)
    sessionStorage.setItem('release-detector', JSON.stringify({ from: 'one', to: reloadedFor, time: 0 }));
  setVisibility('hidden');
  start();
  // A hidden page asks at 30 s and has its answer at 32 s. That is within 60 s of the mark at time
  // 0, so the change is refused: as out-of-sync if the mark leads to 'two', as check-delay if it
  // leads to 'three'.
  await vi.advanceTimersByTimeAsync(33_000);
  expect(metrics).toEqual(['reinit', metric]);
});

it('reloads neither under a finger nor over an open form, whether they are seen or not', async () => {
  published = { build: 'two', buildTime: 20 };
  let isFormOpen = false;
  start({ minIdleTime: 30_000, isUserBusy: () => isFormOpen });
  // Sixty taps 10 s apart fill ten minutes, in which a poll at 5 minutes finds the new build, but
  // no gap between them reaches the 30 s of minIdleTime.
  for (let tap = 0; tap < 60; tap += 1) {
    document.dispatchEvent(new Event('touchend'));
    await vi.advanceTimersByTimeAsync(10_000);
  }
  isFormOpen = true;
  for (const visibility of ['visible', 'hidden'] as const) {
    setVisibility(visibility);
    await vi.advanceTimersByTimeAsync(10 * minute);
  }
  expect(reloadPage).not.toHaveBeenCalled();

  isFormOpen = false;
  await vi.advanceTimersByTimeAsync(10 * minute);
  expect(reloadPage).toHaveBeenCalledOnce();
});

/** The page's own detector, with a new build to be had. */
function startOnPage(): void {
  published = { build: 'two', buildTime: 20 };
  detector = createPageDetector();
  const info = { build: 'one', buildTime: 10 };
  // Metrics stay those of the page, so tests that start this way do not look at the metrics list.
  detector.setOptions({ disabled: false, allowReloadPage: true, reloadPage, info });
}

it.each(['input', 'textarea', 'iframe'])(
  'leaves the page alone while somebody writes in its %s',
  async (tagName) => {
    startOnPage();
    const field = document.createElement(tagName);
    field.tabIndex = 0;
    document.body.append(field);
    field.focus();
    for (const visibility of ['visible', 'hidden'] as const) {
      setVisibility(visibility);
      await vi.advanceTimersByTimeAsync(10 * minute);
    }
    expect(reloadPage).not.toHaveBeenCalled();

    // Removing the focused field gives the focus back to the body, which isWriting does not match.
    field.remove();
    await vi.advanceTimersByTimeAsync(minute);
    expect(reloadPage).toHaveBeenCalledOnce();
  },
);

it('does not give the calendar away for a document that cannot be had', async () => {
  startOnPage();
  setVisibility('hidden');
  // By now it knows of the release.
  await vi.advanceTimersByTimeAsync(33_000);
  networkStatus.realStatus.setForcedState('offline');
  await vi.advanceTimersByTimeAsync(10 * minute);
  expect(reloadPage).not.toHaveBeenCalled();

  // A phone that wakes up without its network takes a while to notice.
  const answer = globalThis.fetch;
  // With the forced state lifted below, it is the failing request that has to hold the reload
  // back.
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')));
  networkStatus.realStatus.setForcedState(null);
  await vi.advanceTimersByTimeAsync(minute);
  expect(reloadPage).not.toHaveBeenCalled();

  vi.stubGlobal('fetch', answer);
  await vi.advanceTimersByTimeAsync(minute);
  expect(reloadPage).toHaveBeenCalledOnce();
});

it('takes no change along whose form was left, nor the offer to try it again', async () => {
  startOnPage();
  setVisibility('hidden');
  let toastId = 0;
  await vi.advanceTimersByTimeAsync(20_000);
  // It waits half a minute for a token.
  const saving = getOAuthApiService()
    .request({ method: 'POST', apiPrefix: 'gql', url: '/graphql' })
    .catch(() => {
      toastId = notifyStack.showError({ error: 'Не сохранено', withButton: true, autohide: false });
    });
  await vi.advanceTimersByTimeAsync(25_000);
  // At 45 s the release has been known since 32 s, but the request made at 20 s still waits for
  // its token, so neither the toast nor the reload has come.
  expect([toastId, reloadPage.mock.calls.length]).toEqual([0, 0]);
  await vi.advanceTimersByTimeAsync(10 * minute);
  await saving;
  expect(reloadPage).not.toHaveBeenCalled();

  // Until now the toast with its button has held the reload back, long after the request itself
  // had failed.
  notifyStack.removeNotify(toastId);
  await vi.advanceTimersByTimeAsync(minute);
  expect(reloadPage).toHaveBeenCalledOnce();
});

it('moves on from a build of which the server no longer has all parts', async () => {
  startOnPage();
  setVisibility('hidden');
  offerRetry({ preload: vi.fn(), subscribe: vi.fn(), getStatus: () => 'missing' });
  await vi.advanceTimersByTimeAsync(minute);
  // A toast is up here too, but unlike the one about an unsaved change it does not stop the
  // reload.
  expect(notifyState.get().messages).toHaveLength(1);
  expect(reloadPage).toHaveBeenCalledOnce();
});

it('only reports a change where reloads are not allowed, and then stays silent', async () => {
  published = { build: 'two', buildTime: 20 };
  start({ allowReloadPage: false, minIdleTime: 30_000 });
  // An hour holds twelve periods of 5 minutes, yet the change is reported once.
  await vi.advanceTimersByTimeAsync(60 * minute);
  expect(metrics).toEqual(['reinit', 'build-changed-next-ok', 'reload-start']);
  expect(reloadPage).not.toHaveBeenCalled();
});
