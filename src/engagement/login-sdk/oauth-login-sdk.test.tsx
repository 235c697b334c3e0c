import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { noop } from '@/foundation/functions';
import type { FrameControls, InitOptions } from './login-options';
import { OAuthLoginSdk } from './oauth-login-sdk';
import { getFrameGeometry } from './portals/embedded-frame';

const HOST = 'https://id.test';
const CONNECTED = { status: 'connected', access_token: 'secret' };

const askProfile = vi.fn(async (_url: string) => Response.json({ email: 'anna@id.test' }));
const getFrames = () => [...document.querySelectorAll('iframe')];

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', askProfile.mockClear());
  vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(noop);
  vi.spyOn(window, 'open').mockReturnValue(null);
});

afterEach(() => {
  document.body.innerHTML = '';
  localStorage.clear();
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

function start(options: Partial<InitOptions> = {}): OAuthLoginSdk {
  const sdk = new OAuthLoginSdk({ host: HOST, pixelUrl: '/update' });
  sdk.init({ clientId: 'client', lang: 'ru-RU', ...options });
  return sdk;
}

async function post(cid: number, type: string, detail: object = {}, source = getFrames()[0]?.contentWindow) {
  window.dispatchEvent(
    new MessageEvent('message', { origin: HOST, source, data: JSON.stringify({ cid, type, detail }) }),
  );
  await vi.advanceTimersByTimeAsync(1);
}

describe('a hidden request', () => {
  it('shares the first answer with the others that wait', async () => {
    const sdk = start();
    const callback = vi.fn();
    sdk.auth(() => {
      throw new Error('failed with secret');
    });
    sdk.auth(callback);
    await post(1, 'auth', { ...CONNECTED, url: `${location.origin}#access_token=secret` });
    await vi.advanceTimersByTimeAsync(60_000);
    expect(callback.mock.calls).toEqual([[CONNECTED]]);
    expect(getFrames()).toEqual([]);
    expect(JSON.stringify(sdk.getRuntimeLog())).toContain('failed with');
    expect(JSON.stringify(sdk.getRuntimeLog())).not.toContain('secret');
  });

  it.each(['default', 'embedded'] as const)('gives up on a silent provider (%s), for good', async (mode) => {
    const sdk = start({ mode });
    const callback = vi.fn();
    sdk.auth(callback);
    const source = getFrames()[0]?.contentWindow;
    await vi.advanceTimersByTimeAsync(29_999);
    expect(callback).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1);
    await post(1, 'auth', CONNECTED, source);
    expect(callback.mock.calls).toEqual([[{ status: 'not_authorized', access_token: null }]]);
    expect(sdk.getState().access_token).toBeNull();
    expect(getFrames()).toEqual([]);
  });

  it('goes on to an embedded login when it is refused in that mode', async () => {
    const callback = vi.fn();
    start({ mode: 'embedded' }).auth(callback);
    await post(1, 'auth', { status: 'not_authorized' });
    expect(callback).not.toHaveBeenCalled();
    await post(2, 'auth', CONNECTED);
    await vi.waitFor(() =>
      expect(callback.mock.calls).toEqual([[{ ...CONNECTED, user: { email: 'anna@id.test' } }]]),
    );
    expect(document.body.children).toHaveLength(0);
  });
});

it('ends a login whose window is blocked, for everybody who asked, and can begin the next at once', async () => {
  const sdk = start({ scopes: ['userinfo', 'cloud.api'] });
  const joined = vi.fn();
  sdk.login(() => sdk.login(), { userinfo: false, email: 'a@b' });
  sdk.login(joined);
  const state = '{"cid":1,"loginState":null,"ttlLoginState":0,"skin":"default","txtExp":"default"}';
  const url = `${HOST}/login?scope=userinfo%20cloud.api&response_type=token&mode=default&state=${encodeURIComponent(state)}&login=a%40b&lang=ru-RU&client_id=client&redirect_uri=${location.origin}`;
  expect(vi.mocked(window.open).mock.calls.map((call) => call.slice(0, 2))).toEqual([
    [url, 'oauth2_korvalo_popup_login'],
    [url, '_blank'],
  ]);
  await vi.advanceTimersByTimeAsync(101);
  expect(joined.mock.calls).toEqual([[{ status: 'unknown', user: null, access_token: null }]]);
  expect(askProfile).not.toHaveBeenCalled();
  expect(window.open).toHaveBeenCalledTimes(4);
});

describe('one-tap', () => {
  it.each([
    [59, 60, 0],
    [60, 60, 1],
    [0, 0, 1],
  ])('%i s after a cancel that counts for %i s, starts %i frames', async (seconds, ttlCloseState, frames) => {
    start({ mode: 'onetap', ttlCloseState: 60 });
    await post(1, 'cancel');
    await vi.advanceTimersByTimeAsync(seconds * 1000);
    start({ mode: 'onetap', ttlCloseState });
    expect(getFrames()).toHaveLength(frames);
  });

  it('shows a captured frame only when it is asked to and has been drawn', async () => {
    let controls: FrameControls | undefined;
    const onshow = vi.fn();
    start({
      mode: 'onetap',
      onshow,
      onready: ({ onetap }) => {
        controls = onetap?.capture();
      },
    });
    await post(1, 'ready', { hidden: false });
    void controls?.show('center');
    await post(1, 'repaint', { rect: { height: 100 } });
    expect(onshow).not.toHaveBeenCalled();
    await post(1, 'repaint', { rect: { height: 300 } });
    expect(getFrames()[0]?.parentElement?.style).toMatchObject({
      opacity: '1',
      top: '50%',
      marginTop: '-150px',
    });
    await controls?.close();
    await controls?.show();
    await vi.advanceTimersByTimeAsync(1);
    expect(onshow).toHaveBeenCalledOnce();
    expect(getFrames()).toEqual([]);
  });

  it('gives way to the window once it is unavailable, which answers those who waited', async () => {
    const [onunavailable, waiting] = [vi.fn(), vi.fn()];
    const sdk = start({ onunavailable });
    sdk.login(waiting, { mode: 'onetap' });
    await post(1, 'unavailable', { mode: 'onetap' });
    expect(onunavailable).toHaveBeenCalledWith({ mode: 'onetap' });
    expect(waiting).not.toHaveBeenCalled();
    sdk.login(undefined, { mode: 'onetap', userinfo: false });
    expect(getFrames()).toEqual([]);
    await vi.advanceTimersByTimeAsync(101);
    expect(waiting).toHaveBeenCalledOnce();
  });
});

it.each([
  [530, { width: 510, margin: 10 }],
  [531, { width: 490, margin: 20 }],
])('fits a frame into a viewport of %i px', (width, expected) => {
  expect(getFrameGeometry(width, 800)).toMatchObject(expected);
});

it('sets up each button once, and keeps its callbacks out of the address', async () => {
  const onload = vi.fn();
  vi.stubGlobal('buttonLoaded', onload);
  const button = '<div class="korvalo-login-button" data-ui="full-fit" data-onload="buttonLoaded"></div>';
  document.body.innerHTML = button;
  const sdk = start();
  document.body.insertAdjacentHTML('beforeend', button);
  sdk.init({ clientId: 'ignored' });
  expect(getFrames().map(({ src }) => src)).toEqual(
    [1, 2].map(
      (cid) =>
        `${HOST}/jsapi/button?cid=${cid}&type=login&ui=full-fit&lang=ru-RU&client_id=client&redirect_uri=${location.origin}`,
    ),
  );
  await post(1, 'load', { status: 'connected' });
  expect(onload).toHaveBeenCalledOnce();
  sdk.logout();
  expect(sdk.getState().status).toBe('not_authorized');
});
