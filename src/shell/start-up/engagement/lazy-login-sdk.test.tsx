/*
 * Takes the lazy sign-in through one failed and one successful load of its code, and reads the
 * result from the hidden form that the real SDK submits.
 */
import { expect, it, vi } from 'vitest';
import { noop } from '@/foundation/functions';
import { engagementRegistry } from './engagement-registry';
import { createLazyLoginSdk } from './lazy-login-sdk';

it('refuses a token while its code cannot be had, and asks the provider once it can', async () => {
  // Only the first load is rejected; the second call reaches the real loader.
  const load = vi.spyOn(engagementRegistry, 'loadLoginSdk').mockRejectedValueOnce(new Error('offline'));
  const sent = new Promise<HTMLFormElement>((resolve) => {
    vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(function submit(this: HTMLFormElement) {
      resolve(this);
    });
  });
  const sdk = createLazyLoginSdk();
  sdk.init({ clientId: 'client', scopes: ['a', 'b'], login: 'anna@id.test', onunavailable: noop });
  sdk.setOAuthHost('https://id.test');
  // Settings alone must not fetch the code.
  expect(load).not.toHaveBeenCalled();

  // The refusal is awaited first, so the next request begins a new load instead of joining the
  // failed one.
  expect(await new Promise((resolve) => sdk.auth(resolve))).toMatchObject({ status: 'not_authorized' });
  sdk.auth(noop);
  const form = await sent;
  expect(form.action).toBe('https://id.test/login');
  expect(Object.fromEntries(new FormData(form))).toMatchObject({
    mode: 'hidden',
    client_id: 'client',
    scope: 'a b',
    login: 'anna@id.test',
  });
});
