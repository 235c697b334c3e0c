/*
 * Checks the way to the native side from three angles: the gate that holds messages back, the log
 * line sent ahead of each message, and storage reads and writes over both forms of methods.
 * `offerLegacy` puts a fake `CalendarJsBridge` on the page and `calls` collects what reaches it,
 * log lines included; the host bridge test fills the same list from its own fake. Answers travel
 * the other way through `ExternalRouter`, which works only after `legacyInitialize` has registered
 * the name.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';

type Call = [name: string, ...args: unknown[]];

let calls: Call[];
let nativeBridge: typeof import('./native-bridge').nativeBridge;

/** A native side that takes these messages and notes what arrives. */
function offerLegacy(names: string[]): void {
  // Names left out of the list are absent from the object, which is how a test plays a native side
  // that lacks a message.
  globalThis.CalendarJsBridge = Object.fromEntries(
    names.map((name) => [name, (...args: unknown[]) => void calls.push([name, ...args])]),
  );
}

function withoutLogs(): Call[] {
  return calls.filter(([name]) => name !== 'SendLog');
}

function logs(): unknown[] {
  return calls.flatMap(([name, text]) => (name === 'SendLog' ? [text] : []));
}

beforeEach(async () => {
  calls = [];
  for (const method of ['info', 'warn', 'error'] as const) {
    vi.spyOn(console, method).mockImplementation(() => undefined);
  }
  // The gate belongs to the page: each test needs a new one.
  vi.resetModules();
  ({ nativeBridge } = await import('./native-bridge'));
});

afterEach(() => {
  vi.useRealTimers();
  delete globalThis.CalendarJsBridge;
  delete globalThis.CalendarHostBridge;
  delete globalThis.ExternalRouter;
});

describe('gate', () => {
  it('holds messages until the app is ready and sends each after its log line', async () => {
    offerLegacy(['SendLog', 'onAppLoaded', 'OpenPopup', 'onErrorOccurred', 'RefreshOauthToken']);
    // Awaiting here shows that the promise of a held message settles while the gate is still shut;
    // it does not mean delivery.
    await nativeBridge.send('OpenPopup', 'https://calendar.test/create');
    await nativeBridge.send('onErrorOccurred', 'title', 'text', 3);
    expect(calls).toEqual([]);
    // This one overtakes the shut gate, while the two messages before it go on waiting.
    await nativeBridge.send('RefreshOauthToken');
    expect(withoutLogs()).toEqual([['RefreshOauthToken']]);

    calls = [];
    // The message named here goes out first, then the held ones in the order in which they were
    // sent.
    nativeBridge.allowSending('onAppLoaded');
    expect(calls).toEqual([
      ['SendLog', 'Bridge event called onAppLoaded with params: []'],
      ['onAppLoaded'],
      ['SendLog', 'Bridge event called OpenPopup with params: ["https://calendar.test/create"]'],
      ['OpenPopup', 'https://calendar.test/create'],
      ['SendLog', 'Bridge event called onErrorOccurred with params: ["title","text",3]'],
      ['onErrorOccurred', 'title', 'text', 3],
    ]);

    // Unlike after `allowSending`, a message sent after this call is expected to be held, without
    // even a log line.
    nativeBridge.permitSending();
    calls = [];
    await nativeBridge.send('OpenPopup', 'later');
    expect(calls).toEqual([]);
  });

  it('goes on when the native side throws or lacks a message', async () => {
    offerLegacy(['SendLog', 'HideSpinner']);
    // The opening message itself fails, yet the held `HideSpinner` must still go out.
    // `ShowSpinner` has no method on the fake and is left out without an error.
    globalThis.CalendarJsBridge!.onAppLoaded = () => {
      throw new Error('gone');
    };
    await nativeBridge.send('ShowSpinner');
    await nativeBridge.send('HideSpinner');
    nativeBridge.allowSending('onAppLoaded');
    expect(withoutLogs()).toEqual([['HideSpinner']]);
  });
});

describe('log lines', () => {
  // JSON cannot express a cycle, so the log line falls back to the parsing error while the message
  // itself is still sent.
  const cycle: Record<string, unknown> = {};
  cycle.self = cycle;

  // Lengths count the JSON of the whole argument list: `["k","secret"]` makes 14 characters. In
  // the last row the cut takes the closing quote and bracket too.
  it.each<[string, unknown[], string]>([
    ['StoreData', [{ key: 'k', data: 'secret' }], '. Params length: 29'],
    ['StoreDataV2', ['k', 'secret'], '. Params length: 14'],
    ['StoreData', [cycle], '. Parameter parsing error'],
    ['AttachmentsOpen', ['secret'], '. Params length: 10'],
    ['DB::ExecuteQuery', [{ query: 'secret' }], '. Params length: 20'],
    ['OpenPopup', [cycle], '. Parameter parsing error'],
    ['OpenPopup', ['/#/create?token=secret'], ' with params: ["/#/create?token=<<CUT>>'],
  ])('%s', async (name, args, ending) => {
    offerLegacy(['SendLog', name]);
    nativeBridge.allowSending();
    await nativeBridge.send(name, ...args);
    expect(calls).toEqual([
      ['SendLog', `Bridge event called ${name}${ending}`],
      [name, ...args],
    ]);
    const consoleLine = vi.mocked(console.info).mock.lastCall;
    expect(consoleLine).toEqual([`Bridge event called: ${name}`, ...(name === 'OpenPopup' ? [args] : [])]);
  });
});

describe('current path', () => {
  it('sends one payload, answers with the result and reads both forms of events', async () => {
    const heard: unknown[] = [];
    const listeners = new Set<(event: never) => void>();
    // No `CalendarJsBridge` is offered in this test, so messages go to this object.
    globalThis.CalendarHostBridge = {
      send: async (name, payload) => {
        calls.push([name, payload]);
        // A failing log line must not keep back the message that it announces.
        if (name === 'SendLog') throw new Error('log is full');
        return 'answer';
      },
      supports: (name) => name === 'ClearData',
      subscribe: (listener) => void listeners.add(listener),
      unsubscribe: (listener) => void listeners.delete(listener),
    };
    nativeBridge.allowSending();
    await expect(nativeBridge.send('DB::ExecuteQuery', { query: '' })).resolves.toBe('answer');
    await nativeBridge.send('onAnalyticEventSent', 'name', '{}');
    // A single argument travels bare as the payload, whereas two are packed into one array.
    expect(withoutLogs()).toEqual([
      ['DB::ExecuteQuery', { query: '' }],
      ['onAnalyticEventSent', ['name', '{}']],
    ]);
    expect(nativeBridge.supportsMethods(['ClearData'])).toBe(true);
    // One method that is not supported is enough for a false answer.
    expect(nativeBridge.supportsMethods(['ClearData', 'ReadData'])).toBe(false);

    const { MailCoreBridge } = await import('./mail-core-bridge');
    const facade = MailCoreBridge.get();
    facade.subscribe('Poll', (payload) => heard.push(payload));
    const emit = (event: unknown) => {
      for (const listener of listeners) listener(event as never);
    };
    emit({ type: 'Poll', payload: 1 });
    // In the wrapped form the payload is called `data`, and `readBridgeEvent` maps it to
    // `payload`.
    emit({ detail: { type: 'Poll', data: 2 } });
    expect(heard).toEqual([1, 2]);
  });
});

describe('storage', () => {
  const firstList = ['ReadData', 'StoreData', 'ClearData'];
  const secondList = ['ReadDataV2', 'StoreDataV2', 'ClearData'];

  it.each<[string, string[], Call[]]>([
    [
      'records',
      firstList,
      [
        ['ReadData', { key: 'k' }],
        ['StoreData', { key: 'k', data: 'v' }],
        ['StoreData', { key: 'k', data: '' }],
      ],
    ],
    [
      'arguments',
      secondList,
      [
        ['ReadDataV2', 'k'],
        ['StoreDataV2', 'k', 'v'],
        ['StoreDataV2', 'k', ''],
      ],
    ],
  ])('sends %s', async (_form, methods, expected) => {
    // `SendLog` is not offered, so the storage's own log lines vanish and `calls` holds nothing
    // but storage messages.
    offerLegacy(methods);
    nativeBridge.legacyInitialize(['ReadDataResult']);
    expect(nativeBridge.isStorageSupports()).toBe(true);
    const storage = new nativeBridge.Storage();
    const reading = storage.getItem('k');
    // Reads overtake the closed gate, writes wait.
    expect(calls).toHaveLength(1);
    // The answer gets in although the gate is still shut, since only outgoing messages wait. Its
    // empty text reads as null.
    answer({ key: 'k', data: '' });
    nativeBridge.allowSending();
    await storage.setItem('k', 'v');
    await storage.removeItem('k');
    expect(calls).toEqual(expected);
    await expect(reading).resolves.toBeNull();
  });

  it('reads a value that is answered within the call, and logs no value', async () => {
    offerLegacy(['SendLog', 'StoreDataV2', 'ClearData']);
    nativeBridge.legacyInitialize(['ReadDataResult']);
    // Answers before the call has returned, so `ask` must have its timer and listener in place
    // before it sends. The answer for `other` must leave the read pending.
    globalThis.CalendarJsBridge!.ReadDataV2 = (key: string) => {
      answer({ key: 'other', data: 'not asked for' });
      answer({ key, data: 'my secret draft' });
    };
    nativeBridge.allowSending();
    const storage = new nativeBridge.Storage();
    await expect(Promise.all([storage.getItem('draft'), storage.getItem('draft')])).resolves.toEqual([
      'my secret draft',
      'my secret draft',
    ]);
    expect(logs()).toContain('[BridgeStorage][ReadDataResult] Key: draft. Value length: 15');
    // Joining all the lines catches the value wherever it might slip in, not just in the line
    // checked above.
    expect(logs().join()).not.toContain('secret');
  });

  it('gives up after the time-out and stops listening', async () => {
    vi.useFakeTimers();
    offerLegacy([...firstList, 'SendLog']);
    nativeBridge.legacyInitialize(['ReadDataResult']);
    nativeBridge.allowSending();
    const storage = new nativeBridge.Storage();
    const onTimeout = vi.fn();
    storage.on('ReadDataTimeout', onTimeout);
    const reading = storage.getItem('k');
    // The default wait is 2000 ms: nothing may happen at 1999, and the next millisecond ends the
    // read.
    await vi.advanceTimersByTimeAsync(1999);
    expect(onTimeout).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1);
    await expect(reading).resolves.toBeNull();
    expect(onTimeout).toHaveBeenCalledTimes(1);
    const seen = logs();
    expect(seen.at(-1)).toBe('[BridgeStorage] Timeout reading from bridge 2000ms');
    // A listener still in place would log this event even before comparing keys, so an unchanged
    // log proves that it is gone.
    answer({ key: 'k', data: 'late' });
    expect(logs()).toEqual(seen);
  });

  function answer(payload: { key: string; data: string }): void {
    // Enters where the native side would. The optional calls make it do nothing if
    // `ReadDataResult` was never registered.
    globalThis.ExternalRouter?.ReadDataResult?.(payload as never);
  }
});
