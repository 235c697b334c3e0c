/*
 * Runs the `MailCoreBridge` facade against a fake `CalendarJsBridge` whose four methods note their
 * calls in `sent`, while calls on `ExternalRouter` play the native side. The facade keeps one
 * instance per module load, so the module is imported afresh before each test. The last test needs
 * no bridge and checks `flattenParams` alone.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ATTACHES_BRIDGE_EVENTS, BRIDGE_IN_EVENTS } from './bridge-events';
import { flattenParams } from './flatten-params';
import type { BridgeEnvironment } from './mail-core-bridge';

let MailCoreBridge: typeof import('./mail-core-bridge').MailCoreBridge;
let sent: unknown[][];

const environment: BridgeEnvironment = {
  useTesmarBridge: false,
  isTouch: true,
  appSource: 'touch',
  registerDevtools: () => undefined,
};

beforeEach(async () => {
  vi.spyOn(console, 'info').mockImplementation(() => undefined);
  vi.stubGlobal('document', { nodeType: 9 });
  sent = [];
  globalThis.CalendarJsBridge = {
    onAppLoaded: (...args: unknown[]) => sent.push(['onAppLoaded', ...args]),
    HideSpinner: (...args: unknown[]) => sent.push(['HideSpinner', ...args]),
    Pong: (...args: unknown[]) => sent.push(['Pong', ...args]),
    OpenPopup: (...args: unknown[]) => sent.push(['OpenPopup', ...args]),
  };
  vi.resetModules();
  ({ MailCoreBridge } = await import('./mail-core-bridge'));
});

afterEach(() => {
  vi.unstubAllGlobals();
  delete globalThis.CalendarJsBridge;
  delete globalThis.ExternalRouter;
});

// The messenger keeps its bridge object but gets no router functions, whereas the platform flag
// removes the object itself before anything is registered.
it.each<[string, Partial<BridgeEnvironment>, { router: string[]; isLegacy: boolean }]>([
  [
    'the mail app',
    {},
    { router: [...Object.values(BRIDGE_IN_EVENTS), ...ATTACHES_BRIDGE_EVENTS], isLegacy: true },
  ],
  ['the messenger', { appSource: 'rozir-touch' }, { router: [], isLegacy: true }],
  ["the platform's bridge object", { useTesmarBridge: true }, { router: [], isLegacy: false }],
])('prepares the page for %s', (_host, change, expected) => {
  MailCoreBridge.setUp({ ...environment, ...change });
  expect(Object.keys(globalThis.ExternalRouter ?? {})).toEqual(expected.router);
  expect(Boolean(globalThis.CalendarJsBridge)).toBe(expected.isLegacy);
});

// The spinner message is given before `initializeApp`, so it waits and arrives second. `Ping` is
// answered because `initializeApp` subscribes to it.
it('says "onAppLoaded" first, answers "Ping", and a listener can take itself off', () => {
  const bridge = MailCoreBridge.get();
  const heard: unknown[] = [];
  bridge.subscribe('Poll', (payload, { unsubscribe }) => {
    heard.push(payload);
    unsubscribe();
  });
  bridge.hideSpinner();
  bridge.initializeApp();
  globalThis.ExternalRouter?.Ping?.();
  globalThis.ExternalRouter?.Poll?.('first' as never);
  globalThis.ExternalRouter?.Poll?.('second' as never);
  expect(sent).toEqual([['onAppLoaded'], ['HideSpinner'], ['Pong']]);
  expect(heard).toEqual(['first']);
});

it('opens one pop-up for a double tap', () => {
  vi.useFakeTimers();
  const bridge = MailCoreBridge.get();
  bridge.initializeApp();
  // `from=11` is dropped as the same page within 1000 ms. `/settings` differs from `/create`, and
  // the last `/create` differs from `/settings`, so both open.
  for (const link of ['/create?from=10', '/create?from=11', '/settings', '/create']) bridge.openPopup(link);
  vi.advanceTimersByTime(2000);
  // 2000 ms have passed, so the same page opens again. The next one needs no wait, because `Poll`
  // empties the remembered page.
  bridge.openPopup('/create');
  // The native side closes it.
  globalThis.ExternalRouter?.Poll?.();
  bridge.openPopup('/create?from=12');
  vi.useRealTimers();
  expect(sent.slice(1).map(([, link]) => link)).toEqual([
    '/create?from=10',
    '/settings',
    '/create',
    '/create',
    '/create?from=12',
  ]);
});

it('flattens parameters of analytics', () => {
  // The object holds itself: `id` comes out as `broken_id`, and `self` is skipped because it is
  // already on the path, which keeps the recursion finite.
  const broken: Record<string, unknown> = { id: 7 };
  broken.self = broken;
  expect(
    flattenParams({
      a: 1,
      none: null,
      f: () => 1,
      dwh: { source: 'menu', deep: { on: true } },
      l: ['x'],
      broken,
    }),
  ).toEqual({ a: 1, dwh_source: 'menu', dwh_deep_on: true, l_0: 'x', broken_id: 7 });
});
