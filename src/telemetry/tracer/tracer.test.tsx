/*
 * Runs the whole tracer through `initTracer` against a fake network, clock and browser name.
 * Requests and beacons land in `sent` in the order they go out, and a test plays the service by
 * calling `answer` or `fail` on an entry. Errors come in through window events or through the
 * modules that `start` returns. Each test needs a fresh page record, because a second start on the
 * same one fails.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { getTracerModules } from '@/foundation/page';
import { initTracer } from './init-tracer';
import type { TracerConfig } from './init-tracer-sdk';

interface Sent {
  address: string;
  body: Blob;
  /** Absent for a beacon, which nobody answers. */
  answer?: (response: unknown) => void;
  fail?: () => void;
}

let sent: Sent[];

/**
 * Stays open until the test answers or fails it. Its `abort` calls no handler, unlike a real
 * request's.
 */
class FakeRequest {
  response: unknown = null;
  responseType = '';
  onload?: () => void;
  onerror?: () => void;
  onabort?: () => void;
  private address = '';

  open(_method: string, address: string): void {
    this.address = address;
  }

  setRequestHeader(): void {}

  abort(): void {}

  send(body: Blob): void {
    sent.push({
      address: this.address,
      body,
      // The response is set before `onload` runs, because the sender reads it from there.
      answer: (response) => {
        this.response = response;
        this.onload?.();
      },
      fail: () => this.onerror?.(),
    });
  }
}

beforeEach(() => {
  sent = [];
  vi.useFakeTimers({ now: new Date('2026-12-20T10:00:00Z') });
  vi.stubGlobal('XMLHttpRequest', FakeRequest);
  vi.stubGlobal('navigator', {
    userAgent: 'Mozilla/5.0 (Linux; Android 11; wv) Chrome/87.0.4280',
    // `push` returns the new length, which is truthy, so the sender takes the beacon as accepted.
    sendBeacon: (address: string, body: Blob) => sent.push({ address, body }),
  });
  // The spy still adds the listeners and also remembers them, which the cleanup below relies on.
  vi.spyOn(window, 'addEventListener');
});

afterEach(() => {
  // Listeners of one test must not hear the events of the next.
  for (const [type, listener] of vi.mocked(window.addEventListener).mock.calls) {
    window.removeEventListener(type, listener);
  }
  vi.useRealTimers();
  vi.unstubAllGlobals();
  localStorage.clear();
  // The record holds the modules, mutes, session id and chosen storage. Left in place, it would
  // make the next `initTracer` throw.
  delete window.TracerSDK_2_1_x;
});

/**
 * With `crashFree` on, session reports also land in `sent` and shift its indexes, so tests that
 * count batches turn it off.
 */
const config: TracerConfig = {
  user: 'anon',
  token: 'T',
  build: 'master:1',
  pipelineId: 7,
  environment: 'production',
  crashFree: true,
};

function start(changes: Partial<TracerConfig> = {}) {
  const vexor = { send: vi.fn() };
  initTracer({ ...config, ...changes }, vexor);
  return { vexor, modules: getTracerModules() };
}

function throwUncaught(error: unknown): void {
  // The frames of the test runner lie in files, where only extensions have theirs.
  if (error instanceof Error) error.stack = `${error}\n    at https://a.ru/x.js:1:2`;
  window.dispatchEvent(new ErrorEvent('error', { error }));
}

async function read(body: Blob | undefined) {
  // Puts the real clock back, so a test may read bodies only after its last step in fake time.
  vi.useRealTimers();
  const text = await new Promise<string>((resolve) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result));
    reader.readAsText(body ?? new Blob());
  });
  return JSON.parse(text);
}

const addresses = () => sent.map(({ address }) => address.replace(/^https:\/\/tracer\.korvalo\.example/, ''));
const BATCH = '/api/crash/uploadBatch?crashToken=T&compressType=NONE&sdkVersion=2.1.0';
const SESSION = '/api/crash/trackSession?crashToken=T&sdkVersion=2.1.0';

it('sends a crash at once, with the log and what is known of the page', async () => {
  // `other` lacks the prefix and gives no tag, and the object under `b` becomes JSON text.
  vi.stubGlobal('__INJECTED_OSTREL__', {
    config: { 'tracer-meta-a': 1, 'tracer-meta-b': { c: 2 }, other: 3 },
  });
  vi.stubGlobal('__INJECTED_APP_CONFIG__', { config: { userEmail: 'anna@korvalo.example' } });
  // Only the value of a segment counts, not its key `x`: "form_wide" becomes
  // `exp_form=segment_wide`.
  const { modules, vexor } = start({ ostrelSegments: { x: 'form_wide' } });
  modules.log?.log?.('[I]: opened with Bearer abc.def');
  throwUncaught(new TypeError('broken: ?access_token=abc'));
  await vi.advanceTimersByTimeAsync(0);
  // The session goes first, since `recordTracerError` marks it as crashed before it forces the
  // batch out.
  expect(addresses()).toEqual([SESSION, BATCH]);
  expect(vexor.send).toHaveBeenCalledWith('tracer_sdk_error');

  const [item] = await read(sent[1]?.body);
  expect(item).toMatchObject({
    type: 'CRASH',
    uploadBean: {
      versionName: 'master:1',
      versionCode: 7,
      module: 'production',
      tags: ['a=1', 'b={"c":2}', 'exp_form=segment_wide'],
      properties: {
        tracerSdkVersion: '2.1.0',
        userId: 'anna@korvalo.example',
        errorEventType: 'error',
        browserName: 'Chrome WebView',
        osFamily: 'Android',
        osVersion: '11',
      },
      device: '87.0.4280',
    },
  });
  expect(item.stackTrace).toMatch(/^TypeError: broken: \?access_token=<<CUT>>\n {4}at /);
  // The token was cut out when the line was appended, so the buffer never held it.
  expect(atob(item.logsFile)).toMatch(/^#0 \d+ \| \[I\]: opened with Bearer <<CUT>>\n$/);
  // The session sends the version code as text, the batch as a number. Both carry the session id
  // of the page record.
  expect(await read(sent[0]?.body)).toMatchObject({
    versionCode: '7',
    sessions: [{ status: 'CRASH', sessionUuid: item.uploadBean.sessionUuid }],
  });
});

it('keeps reported errors for the next batch, and repeats none of them', async () => {
  const { modules } = start({ crashFree: false, log: false });
  expect(modules.log).toBeUndefined();
  const report = (message: string, stack: string) => {
    const error = new Error(message);
    error.stack = stack;
    modules.error?.error?.(error, { issueKey: 'sdc', keys: { a: 1 } });
  };
  report('first', 'at a');
  // An error without frames is expected in no batch.
  report('without a stack', '');
  await vi.advanceTimersByTimeAsync(5000);
  // Same stack as the first, five seconds later: it is dropped although its message differs.
  // Twelve seconds after the first, the same stack is accepted again.
  report('again', 'at a');
  await vi.advanceTimersByTimeAsync(7000);
  report('later', 'at a');
  // Once the first batch is answered, the next one goes out without further waiting.
  sent[0]?.answer?.({});
  await vi.advanceTimersByTimeAsync(0);
  const batches = [];
  for (const { body } of sent) batches.push(await read(body));
  expect(batches.map((items) => items.map((item: { stackTrace: string }) => item.stackTrace))).toEqual([
    ['Error: first\nat a'],
    ['Error: later\nat a'],
  ]);
  expect(batches[0][0]).toMatchObject({ type: 'NON_FATAL', uploadBean: { properties: { issueKey: 'sdc' } } });
});

it('records only errors that are ours to mend', async () => {
  start();
  // Not an Error object, so the page listener ignores it.
  throwUncaught('a text');
  // This one reaches the filter, which turns it down. `recordTracerError` then stops before it
  // marks the session, so not even a session report is sent.
  throwUncaught(new Error("TypeError: can't access dead object"));
  await vi.advanceTimersByTimeAsync(2000);
  expect(sent).toEqual([]);
});

it('tries again while there is no network, waiting longer each time, but not after a refusal', async () => {
  start({ crashFree: false });
  throwUncaught(new Error('x'));
  await vi.advanceTimersByTimeAsync(0);
  // The wait starts at 10 seconds and doubles after each failure. Stopping one millisecond short
  // proves that no retry comes early.
  for (const seconds of [10, 20, 40]) {
    const count = sent.length;
    sent[count - 1]?.fail?.();
    await vi.advanceTimersByTimeAsync(seconds * 1000 - 1);
    expect(sent.length).toBe(count);
    await vi.advanceTimersByTimeAsync(1);
    expect(sent.length).toBe(count + 1);
  }
  // Any answer ends the request, even an empty one. Only network errors and timeouts are repeated.
  sent[3]?.answer?.(null);
  await vi.advanceTimersByTimeAsync(600_000);
  expect(sent.length).toBe(4);
});

it('lets crashes wait where the network blocks the service, and then sends them together', async () => {
  start({ crashFree: false });
  for (let count = 0; count < 10; count += 1) {
    throwUncaught(new Error('x'));
    // Eleven seconds are enough for an equal crash not to be dropped as a repeat.
    await vi.advanceTimersByTimeAsync(11_000);
  }
  // Three unanswered requests hold back the rest. One answer frees a place, and the seven waiting
  // crashes of the ten go out in one batch.
  expect(sent.length).toBe(3);
  sent[0]?.answer?.({});
  await vi.advanceTimersByTimeAsync(0);
  expect(sent.length).toBe(4);
  expect(await read(sent[3]?.body)).toHaveLength(7);
});

it('falls silent for as long as the service asks', async () => {
  const { modules } = start();
  throwUncaught(new Error('x'));
  await vi.advanceTimersByTimeAsync(0);
  // Entry 0 is the session and entry 1 the batch, so the mute falls on `crashUpload` alone.
  sent[1]?.answer?.({ commands: { featureShutdownMs: 60_000 } });
  expect(localStorage.getItem('tracer-mute-crashUpload')).toBe(String(Date.now() + 60_000));
  // Dropped when it is recorded, not held back, so it does not turn up after the mute either.
  modules.error?.error?.(new Error('dropped'));
  await vi.advanceTimersByTimeAsync(60_000);
  expect(sent.length).toBe(2);
  // The mute ends exactly at its 60,000th millisecond. This report is the first to look it up
  // again, which also removes the stored key.
  modules.error?.error?.(new Error('y'));
  await vi.advanceTimersByTimeAsync(15_000);
  expect([sent.length, localStorage.getItem('tracer-mute-crashUpload')]).toEqual([3, null]);
});

it('leaves the last reports to the browser when the page closes', async () => {
  const { modules } = start();
  // The whole log is more than a browser takes from a closing page.
  for (let line = 0; line < 70; line += 1) modules.log?.log?.('x'.repeat(1000));
  modules.log?.log?.('the last line');
  modules.error?.error?.(new Error('x'));
  window.dispatchEvent(new Event('beforeunload'));
  // Beacons have no `answer`, so this shows that no ordinary request was made.
  expect([addresses().sort(), sent.some(({ answer }) => answer)]).toEqual([[SESSION, BATCH], false]);
  const [session, batch] = ['trackSession', 'uploadBatch'].map(
    (path) => sent.find(({ address }) => address.includes(path))?.body,
  );
  // The reported error is no crash, so the session still closes as BLANK.
  expect((await read(session)).sessions).toMatchObject([{ status: 'BLANK' }]);
  expect(atob((await read(batch))[0].logsFile)).toMatch(/the last line\n$/);
});

it('goes on when the page stays after all', async () => {
  const { modules } = start({ crashFree: false });
  throwUncaught(new Error('running'));
  await vi.advanceTimersByTimeAsync(0);
  const abort = vi.spyOn(FakeRequest.prototype, 'abort');
  // Refuses one beacon only; later ones reach the fake again and are listed in `sent`.
  const sendBeacon = vi.spyOn(navigator, 'sendBeacon').mockReturnValueOnce(false);
  window.dispatchEvent(new Event('beforeunload'));
  // The browser did not take it over.
  expect([sendBeacon.mock.calls.length, abort.mock.calls.length]).toEqual([1, 0]);

  await vi.advanceTimersByTimeAsync(11_000);
  throwUncaught(new Error('a crash before anything else'));
  modules.error?.error?.(new Error('later'));
  await vi.advanceTimersByTimeAsync(15_000);
  // After the close that did not happen, the next crash still goes out as a beacon, and the report
  // after it as a request again.
  expect(sent.map(({ answer }) => Boolean(answer))).toEqual([true, false, true]);
});

it('reports its own failure to the radar', () => {
  start();
  const vexor = { send: vi.fn() };
  // The second start finds the name "error" taken. `initTracer` catches that and reports it
  // instead of throwing into the page.
  initTracer(config, vexor);
  expect(vexor.send).toHaveBeenCalledWith('tracer-init', {
    rlog: 'pk-init-fail',
    rlog_message: {
      error: { message: 'Tracer module "error" was already initialized', stack: expect.any(String) },
    },
  });
});
