/*
 * Tests the attachment download classes together, with a fake bridge and a fake clock. The first
 * block drives the SDK through the real adapters, the second gives the token provider numbered
 * tokens and measures its pauses, and the last two check the backoff and the statistics by
 * themselves. The helpers `connect` and `provide` build fresh objects with each call, so no token,
 * listener or failure count passes from one test to another.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { noop } from '@/foundation/functions';
import type { BridgeListener } from '@/storage/bridge';
import { AttachesDownloadAnalytics, getFileExtensionType } from './attaches-download-analytics';
import { AttachesDownloadSdk } from './attaches-download-sdk';
import { type AttachesOutcome, failWith } from './attaches-outcome';
import { CloudTokenProvider } from './cloud-token-provider';
import { createExponentialBackoff } from './exponential-backoff';
import type { FileStatus, OfflineFileRecord } from './file-status';

const logger = { info: noop, warn: noop, error: noop };

function makeFile(publicId: string): OfflineFileRecord {
  return {
    id: { type: 'cloud', publicId },
    fileName: 'a.pdf',
    sizeBytes: 1,
    attachmentUrl: publicId,
    sourceDate: 0,
  };
}

const file = makeFile('a');

// Pauses and time limits run on timers; with fake ones a test can step through minutes at once and
// read exact durations from `Date.now()`.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

describe('the way to the downloader', () => {
  // `answer` makes what the bridge's `send` resolves to. On the older bridge that value is not the
  // answer to the request, which has to come through `emit`.
  function connect(bridgeType: string, answer: (payload: unknown) => unknown = noop) {
    const listeners = new Set<BridgeListener>();
    const send = vi.fn(async (_name: string, payload?: unknown) => answer(payload));
    const bridge = {
      send,
      subscribe: (listener: BridgeListener) => void listeners.add(listener),
      unsubscribe: (listener: BridgeListener) => void listeners.delete(listener),
    };
    const emit = (type: string, payload: object) =>
      [...listeners].map((listener) => listener({ type, payload }));
    return { sdk: new AttachesDownloadSdk({ bridgeType, bridge, logger }), send, emit, listeners };
  }

  it('saves in batches, and stops at one that fails', async () => {
    // The first batch gets a result, the second a plain object with a `code`, which the adapter
    // passes on as the error unchanged. The third batch, files 100 to 119, is not sent.
    const answers = [() => ({ results: ['first'] }), () => Promise.reject({ code: 'no_space' })];
    const { sdk, send } = connect('daro-reza', () => answers.shift()?.());
    const files = Array.from({ length: 120 }, (_, index) => makeFile(String(index)));
    expect(await sdk.saveFiles({ files, accessToken: 't' })).toEqual({
      ok: false,
      error: { code: 'no_space' },
      results: ['first'],
    });
    expect(send.mock.calls.map(([, payload]) => payload)).toMatchObject([
      { files: files.slice(0, 50), accessToken: 't' },
      { files: files.slice(50, 100) },
    ]);
  });

  it.each([
    ['AttachmentsOpen_Reply', { ok: true }, { ok: true }],
    ['AttachmentsOpen_Failure', { ok: false, error: { code: 'gone' } }, { error: { code: 'gone' } }],
    [
      'AttachmentsSave_Reply',
      { ok: true },
      { error: { code: 'bridge_error', reason: 'unsuportedEventName' } },
    ],
  ])('on the older bridge takes %s with its own id for the answer', async (type, answer, expected) => {
    const { sdk, send, emit, listeners } = connect('daro-reza-legacy');
    const opened = sdk.openFile({ file, accessToken: '' });
    // The request reaches the bridge before `openFile` gives its promise back, so its id can be
    // read at once. It is JSON text here, not an object.
    const { reqId } = JSON.parse(String(send.mock.calls[0]?.[1]));
    emit('AttachmentsOpen_Failure', { reqId: 'another', ok: false });
    emit(type, { reqId, ...answer });
    expect([await opened, listeners.size]).toMatchObject([expected, 0]);
  });

  it('gives up after the time that was asked for', async () => {
    // The bridge takes the call but no event follows, so nothing except the limit can end the
    // wait.
    const asked = connect('daro-reza-legacy').sdk.getStatus({ ids: [file.id] }, { timeout: 500 });
    await vi.advanceTimersByTimeAsync(500);
    expect(await asked).toEqual({ ok: false, error: { code: 'timeout' }, files: [] });
  });

  it('knows its bridges', () => {
    expect(() => connect('x')).toThrow('x is unsupported bridge');
  });
});

describe('the token', () => {
  const expired: FileStatus = { id: file.id, status: 'not_cached', reason: 'token_expired', intent: file };

  function provide(isOnline = true) {
    let count = 0;
    const getToken = vi.fn(async () => `token ${++count}`);
    const provider = new CloudTokenProvider({ deps: { getToken, isOnline: () => isOnline }, logger });
    const resend = vi.fn(
      async (_files: OfflineFileRecord[], _token: string): Promise<AttachesOutcome> => ({ ok: true }),
    );
    /** Gives how long the files took to be asked for again, or why they were not. */
    async function report(...files: FileStatus[]) {
      // Fake time moves while the timers run, so the difference is the length of the pause.
      const start = Date.now();
      const handled = provider.handleTokenExpired({ files }, resend);
      await vi.runAllTimersAsync();
      const outcome = await handled;
      return outcome.ok ? Date.now() - start : outcome.error.code;
    }
    return { provider, getToken, resend, report };
  }

  it('is fetched once for all who wait, and not for a file of a letter', async () => {
    const { provider, getToken } = provide();
    const action = async (result: string): Promise<AttachesOutcome> => ({ ok: true, result });
    // A mail file's action runs at once with the token as it stands, still empty; the two cloud
    // files share the first fetch.
    const mailFile: OfflineFileRecord = { ...file, id: { type: 'mail', messageId: '7', attachId: '2' } };
    const outcomes = await Promise.all([mailFile, file, file].map((one) => provider.withToken(one, action)));
    expect(outcomes).toMatchObject([{ result: '' }, { result: 'token 1' }, { result: 'token 1' }]);
    expect(getToken).toHaveBeenCalledOnce();
  });

  it('is renewed once for an action; a second refusal is a matter of signing in', async () => {
    // The first refusal makes token 1 invalid, so token 2 is fetched without a pause; its refusal
    // turns into 'auth', and there is no third attempt.
    const action = vi.fn(async (_token: string) => failWith({ code: 'token_expired' }));
    const outcome = await provide().provider.withToken(file, action, { retryOnTokenExpired: true });
    expect([outcome, action.mock.calls.flat()]).toEqual([failWith({ code: 'auth' }), ['token 1', 'token 2']]);
  });

  it('is renewed ever more slowly for refused downloads, then not at all for a while', async () => {
    const { report, resend } = provide();
    const waits = [];
    for (let round = 0; round < 6; round += 1) waits.push(await report(expired));
    // Each refusal doubles the pause, beginning with one second. After five of them the sixth
    // report is turned away before anything is sent, so token 5 stays the last one used.
    expect(waits).toEqual([1000, 2000, 4000, 8000, 16_000, 'hard_limit']);
    expect(resend).toHaveBeenLastCalledWith([file], 'token 5');

    // Once the limit has run out, one more attempt is let through at double the last pause, and
    // the next is refused again.
    vi.advanceTimersByTime(300_000);
    expect([await report(expired), await report(expired)]).toEqual([32_000, 'hard_limit']);
    // The cached cloud file resets the count before the refusal is recorded, so the pause starts
    // over at one second.
    expect(await report({ id: makeFile('b').id, status: 'cached' }, expired)).toBe(1000);
  });

  it('comes at once for a person, though the background waits for it', async () => {
    const { provider, resend } = provide();
    const background = provider.handleTokenExpired({ files: [expired] }, resend);
    // Joins the refresh that the background has begun and ends its pause, so one fetch serves
    // both.
    const outcome = provider.withToken(file, async (result) => ({ ok: true, result }), {
      skipBackoffDelay: true,
    });
    // No time passes here.
    expect(await outcome).toMatchObject({ result: 'token 1' });
    await background;
  });

  it('asks for a file once at a time, and never without a network', async () => {
    const { report, resend } = provide();
    // The second report finds the file marked as being asked for again and ends with nothing to
    // do.
    await Promise.all([report(expired), report(expired)]);
    expect([resend.mock.calls.length, await provide(false).report(expired)]).toEqual([1, 'network']);
  });
});

describe('the pause', () => {
  const options = { threshold: 2, baseMs: 1000, maxMs: 5000, logger };

  // Each row breaks one rule: a longest pause of 1 is below the base of 1000, and a hard limit of
  // 1 is below the threshold of 2.
  it.each([
    [{ threshold: 0 }, 'threshold must be > 0'],
    [{ maxMs: 1 }, 'maxMs must be >= baseMs'],
    [{ hardLimit: 1 }, 'hardLimit must be >= threshold'],
  ])('refuses %j', (wrong, text) => {
    expect(() => createExponentialBackoff({ ...options, ...wrong })).toThrow(text);
  });

  it('begins at the threshold, is shared, and ends at once with a reset', async () => {
    const backoff = createExponentialBackoff(options);
    backoff.recordFailure();
    expect(backoff.isActive()).toBe(false);
    backoff.recordFailure();
    const pause = backoff.getDelay();
    expect(backoff.getDelay()).toBe(pause);
    // The reset has to release the waiting promise and clear its timer; otherwise the `await`
    // would hang, since no time passes.
    backoff.reset();
    await pause;
    expect([backoff.isActive(), backoff.failureCount, vi.getTimerCount()]).toEqual([false, 0, 0]);
  });
});

describe('statistics', () => {
  it('name the type of a file by what follows its last dot', () => {
    const names = ['report.PDF', 'a.tar.gz', '.bashrc', 'archive.', 'README', undefined];
    expect(names.map(getFileExtensionType)).toEqual([
      'pdf',
      'gz',
      'unknown',
      'unknown',
      'unknown',
      'unknown',
    ]);
  });

  it.each([
    [true, { export_source: 'cache', error_type: null }],
    [false, { export_source: 'none', error_type: 'unknown' }],
  ])('of an export whose success is %s', (isSuccess, fields) => {
    const vexorSend = vi.fn();
    // The same `exportSource` goes in both times; on failure it is replaced by 'none', and the
    // missing error type becomes 'unknown'.
    new AttachesDownloadAnalytics({ vexorSend, networkStatus: { isOnline: () => false } }).exportResult({
      attachmentId: { type: 'mail', messageId: '7', attachId: '2' },
      source: 'calendar_event',
      fileSizeBytes: 9,
      fileName: 'a.pdf',
      exportSource: 'cache',
      isSuccess,
    });
    const facts = {
      attachment_id: 'mail:7::2',
      source: 'calendar_event',
      file_size_bytes: 9,
      file_type: 'pdf',
    };
    expect(vexorSend).toHaveBeenCalledWith('offline_attachments_export_result', {
      dwh: { ...facts, is_offline: true, is_success: isSuccess, ...fields },
    });
  });
});
