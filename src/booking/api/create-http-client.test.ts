/*
 * Checks that the access token goes out with the request but is gone from the error that the
 * caller receives.
 */
import { inspect } from 'node:util';
import { AxiosError } from 'axios';
import { expect, it } from 'vitest';
import { createHttpClient } from './create-http-client';

it('gives the token to the service, and not to who hears of a failure', async () => {
  const client = createHttpClient({ apiPrefix: '/intranet', getAccessToken: async () => 'sEcReT' });
  const sent: unknown[] = [];
  // Replacing the adapter keeps the test off the network and records the header as it would be
  // sent.
  client.defaults.adapter = async (config) => {
    sent.push(config.headers.get('Authorization'));
    throw new AxiosError('Network Error', AxiosError.ERR_NETWORK, config);
  };
  const failure: unknown = await client.get('/api/offices/').catch((error: unknown) => error);
  expect(sent).toEqual(['Bearer sEcReT']);
  expect(failure).toMatchObject({ message: 'Network Error' });
  // Unlimited depth also searches the request config nested in the error.
  expect(inspect(failure, { depth: null })).not.toContain('sEcReT');
});
