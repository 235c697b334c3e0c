/*
 * Tests the exchange with the host messenger, from its greeting to themes, deep links and sign-on,
 * against a stub in the global `ZuntalBridge`. The stub records actions in `sent` and
 * subscriptions in `listeners`, which tests read or call to play the messenger's part. Each test
 * stubs the messenger first, then calls `load`, which imports the code under the given flags and
 * turns on fake timers, and from there moves the clock by hand.
 */
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { noop } from '@/foundation/functions';

const sent: string[] = [];
/**
 * Keyed by name, so a second subscription to the same name replaces the first.
 */
const listeners = new Map<string, (payload: unknown) => void>();

/**
 * Has the element id and the nested path at which `getAuthCSRFToken` looks for its token, here
 * `act`.
 */
const pageWithToken = `<script id="__SSR_DATA__" type="application/json">
  {"props":{"pageOptions":{"pageTemplateExtraParams":{"actToken":"act"}}}}</script>`;

/** A messenger that answers each action as told, and the others with nothing. */
function stubMessenger(answers: Record<string, () => Promise<unknown>> = {}): void {
  vi.stubGlobal('ZuntalBridge', {
    send: async (action: string) => {
      sent.push(action);
      return answers[action]?.();
    },
    subscribe: async (name: string, listener: (payload: unknown) => void) =>
      void listeners.set(name, listener),
  });
}

function load(flags = {}) {
  return loadWithFlags({ 'use-zuntal-bridge': true, ...flags }, async () => {
    // The exports are spread into one object, so a name exported by two of these modules would
    // come from the later one.
    const code = {
      service: (await import('@/storage/bridge')).ZuntalBridgeService.get(),
      ...(await import('./init-messenger-bridge')),
      ...(await import('./sso-refresh')),
      ...(await import('./zuntal-bridge-events')),
      ...(await import('../start-up/appearance/bootstrap-theme')),
      ...(await import('@/ui/state')),
      ...(await import('@/navigation')),
    };
    // Only after the imports, so that any real timer they wait for can still run.
    vi.useFakeTimers();
    return code;
  });
}

beforeEach(() => {
  sent.length = 0;
  listeners.clear();
  for (const level of ['info', 'warn', 'error'] as const) vi.spyOn(console, level).mockReturnValue();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('a messenger that answers too late is not spoken to, but is listened to from then on', async () => {
  stubMessenger({ LoadingCompleted: () => new Promise((resolve) => setTimeout(resolve, 5000)) });
  const { service } = await load();
  // Not awaited yet: the clock has to move before this promise can settle.
  const deciding = service.init();
  void service.subscribe({ action: 'ThemeSettings', callback: vi.fn() });
  await vi.advanceTimersByTimeAsync(3000);
  // At 3000 ms the greeting has been given up as `false`, and the subscription is still held back.
  expect([await deciding, listeners.size]).toEqual([false, 0]);

  await vi.advanceTimersByTimeAsync(2000);
  const fallback = vi.fn();
  // The answer at 5000 ms lets the waiting subscription through, but `send` still takes the
  // fallback: `sent` holds the greeting alone, and the default 7 comes back.
  expect(await service.send({ action: 'OpenLink', fallback, defaultValue: 7 })).toBe(7);
  expect([sent, fallback.mock.calls.length, listeners.size]).toEqual([['LoadingCompleted'], 1, 1]);
});

// Each row has the messenger's answer, the theme in the address and the theme expected. The first
// shows that `colorsScheme` goes before `colorScheme`. In the third, 'blue' is not recognised and
// the address decides, although `colorScheme` says light.
it.each([
  ['the first spelling', async () => ({ colorsScheme: 'dark', colorScheme: 'light' }), 'light', 'dark'],
  ['the second spelling', async () => ({ colorScheme: 'dark' }), 'light', 'dark'],
  [
    'the address after an unknown scheme',
    async () => ({ colorsScheme: 'blue', colorScheme: 'light' }),
    'dark',
    'dark',
  ],
  ['the address after a refusal', () => Promise.reject(new Error('no')), 'dark', 'dark'],
  ['the address after a silence', () => new Promise(noop), 'dark', 'dark'],
  ['light when nobody knows', async () => undefined, 'blue', 'light'],
])('the first theme follows %s', async (_name, GetThemeSettings, urlParamsTheme, expected) => {
  stubMessenger({ GetThemeSettings });
  const { service, bootstrapTheme } = await load();
  await service.init();
  const chosen = bootstrapTheme({ source: 'touch', urlParamsTheme });
  // In the row with a silent messenger the promise never settles, so `bootstrapTheme` has to give
  // up within these 3000 ms.
  await vi.advanceTimersByTimeAsync(3000);
  expect(await chosen).toBe(expected);
  expect(document.body.className).toBe(`theme-${expected}`);
});

it.each([
  ['/#/inbox', 'OpenMiniapp', true],
  ['https://elsewhere.example/', 'OpenLink', false],
  ['javascript:alert(1)', undefined, false],
  ['http://', undefined, false],
])('the deep link %s is answered with %s', async (url, action, isFollowed) => {
  stubMessenger();
  const { initMessengerBridge, locationService } = await load({ 'intercept-deeplink-enabled': true });
  const navigate = vi.spyOn(locationService, 'href', 'set').mockReturnValue();
  initMessengerBridge();
  // `initMessengerBridge` does not wait for the interceptor's import. Until that and the
  // subscription are done, `listeners` has no entry to call, and `?.` would skip the link
  // silently.
  await vi.dynamicImportSettled();
  await vi.advanceTimersByTimeAsync(0);
  listeners.get('InterceptDeeplink')?.({ url });
  await vi.advanceTimersByTimeAsync(0);
  // `sent[0]` is the greeting, so the answer to the link stands at index 1, or is `undefined` if
  // the link was dropped.
  expect([sent[1], navigate.mock.calls.length > 0]).toEqual([action, isFollowed]);
});

it('a sign-on that keeps failing says so once, and gives up when a request goes through', async () => {
  stubMessenger({ GetAuth: () => Promise.reject(new Error('no token')) });
  const { redirectWithFreshSsoToken, notifyState, zuntalBridgeEvents, REQUEST_SUCCESS } = await load();
  const series = redirectWithFreshSsoToken();
  await vi.advanceTimersByTimeAsync(60_000);
  // Several sends within the minute show that it keeps trying, while the failures share one toast.
  expect(sent.length).toBeGreaterThan(2);
  expect(notifyState.get().messages).toMatchObject([{ data: { error: 'Не удалось обновить данные' } }]);

  zuntalBridgeEvents.dispatchEvent(new Event(REQUEST_SUCCESS));
  await vi.advanceTimersByTimeAsync(60_000);
  await series;
  expect(notifyState.get().messages).toEqual([]);
});

it('a sign-on that the user began anew still counts as the one that runs', async () => {
  stubMessenger({ GetAuth: () => Promise.reject(new Error('no token')) });
  const { redirectWithFreshSsoToken, notifyState, zuntalBridgeEvents, REQUEST_SUCCESS } = await load();
  const handleEnd = vi.fn();
  const series = redirectWithFreshSsoToken().then(handleEnd);
  await vi.advanceTimersByTimeAsync(60_000);
  const [toast] = notifyState.get().messages;
  // Plays the user pressing retry in the toast. The promise of the first call must stay pending,
  // so that whoever waits for it is not told of an end while the renewed attempt runs.
  if (toast?.type === 'error') toast.data.onRetryClick?.();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(handleEnd).not.toHaveBeenCalled();

  zuntalBridgeEvents.dispatchEvent(new Event(REQUEST_SUCCESS));
  await vi.advanceTimersByTimeAsync(60_000);
  await series;
});

it('a user for whom silent sign-on is off is sent to the login page, with the way back', async () => {
  stubMessenger({ GetAuth: async () => '' });
  document.head.innerHTML = pageWithToken;
  const { redirectWithFreshSsoToken, locationService } = await load();
  const navigate = vi.spyOn(locationService, 'href', 'set').mockReturnValue();
  void redirectWithFreshSsoToken();
  await vi.advanceTimersByTimeAsync(1000);
  // The way back is nested: the login address carries `page`, itself an address, whose `from`
  // holds where the user was. `searchParams` decodes one level at a time.
  const login = new URL(String(navigate.mock.calls[0]?.[0]));
  const page = new URL(login.searchParams.get('page') ?? '');
  expect([login.pathname, page.pathname, page.searchParams.get('from')]).toEqual([
    '/login',
    '/sdc',
    location.href,
  ]);
});

it('a sign-on that has told of its trouble still ends at the login page', async () => {
  // Looked up anew at each `GetAuth`, so the test can change the answer in the middle of the
  // series.
  let getToken: () => Promise<string> = () => Promise.reject(new Error('no token'));
  stubMessenger({ GetAuth: () => getToken() });
  document.head.innerHTML = pageWithToken;
  const { redirectWithFreshSsoToken, notifyState, locationService } = await load();
  const navigate = vi.spyOn(locationService, 'href', 'set').mockReturnValue();
  void redirectWithFreshSsoToken();
  await vi.advanceTimersByTimeAsync(60_000);
  expect([notifyState.get().messages.length, navigate.mock.calls.length]).toEqual([1, 0]);
  getToken = async () => '';
  await vi.advanceTimersByTimeAsync(60_000);
  expect(navigate).toHaveBeenCalledOnce();
});

it.each([
  ['', 0],
  ['silent token', 1],
])(
  'a sign-on with "%s" leaves no page with unsaved text, which can be saved afterwards if it succeeds',
  async (token, sessions) => {
    // Has to come before `load`, since `doMock` affects only later imports. Everything but
    // `hasWork` stays real, and the mock is removed at the end so that other tests don't get it.
    vi.doMock('@/navigation', async (load) => ({ ...(await load<object>()), hasWork: () => true }));
    onTestFinished(() => void vi.doUnmock('@/navigation'));
    stubMessenger({ GetAuth: async () => token });
    document.head.innerHTML = pageWithToken;
    const fetch = vi.fn(async (_url: string) => new Response());
    vi.stubGlobal('fetch', fetch);
    const { redirectWithFreshSsoToken, locationService } = await load();
    const navigate = vi.spyOn(locationService, 'href', 'set').mockReturnValue();
    const handleEnd = vi.fn();
    void redirectWithFreshSsoToken().then(handleEnd);
    await vi.advanceTimersByTimeAsync(1000);
    // In both rows the promise has settled and the page has not been left.
    expect([handleEnd.mock.calls.length, navigate.mock.calls.length]).toEqual([1, 0]);
    // The space in `silent token` appears as `+`, the form encoding of a query, so the request
    // counts only if the token was encoded.
    const asked = fetch.mock.calls.filter(([url]) =>
      url.includes('/silent_auth/sso?silent_token=silent+token&'),
    );
    expect(asked).toHaveLength(sessions);
  },
);
