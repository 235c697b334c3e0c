import { afterEach, expect, it, vi } from 'vitest';
import { signOnWithMessenger } from './sign-on-with-messenger';

const never = new Promise(() => undefined);
const messenger = (auth: () => Promise<unknown>, loading: Promise<unknown> = Promise.resolve()) => ({
  send: (name: string) => (name === 'GetAuth' ? auth() : loading),
});
const check =
  'https://auth.example/sdc?a=1&from=https%3A%2F%2Fc.example%2F%3Fa%3D1&fail=https%3A%2F%2Faccount.example%2Flogin';

afterEach(() => void vi.useRealTimers());

it.each([
  [
    'gives a token',
    messenger(async () => 't'),
    'getauth getauth-success bridge-init',
    '/silent_auth/sso?silent_token=t&act_token=act&page=',
  ],
  ['has no token', messenger(async () => null), 'getauth no-token bridge-init', check],
  ['fails', messenger(() => Promise.reject(new Error())), 'getauth get-auth-error bridge-init', check],
  ['is silent', messenger(() => never, never), 'getauth timeout', check],
  [
    'falls silent after its token',
    messenger(async () => 't', never),
    'getauth getauth-success timeout',
    check,
  ],
  ['is missing', undefined, 'no-bridge', check],
])('navigates once when the messenger %s', async (_name, bridge, statistics, target) => {
  vi.useFakeTimers();
  const [navigate, sendStatistic] = [vi.fn(), vi.fn()];
  void signOnWithMessenger({
    authUrl: 'https://auth.example/cgi-bin/auth',
    accountUrl: 'https://account.example',
    pageUrl: 'https://c.example/?a=1',
    actToken: 'act',
    bridge,
    navigate,
    sendStatistic,
  });
  await vi.advanceTimersByTimeAsync(10_000);
  expect(navigate.mock.calls).toEqual([[expect.stringContaining(target)]]);
  expect(sendStatistic.mock.calls.map(([name]) => name.replace('zuntal-', '')).join(' ')).toBe(statistics);
});
