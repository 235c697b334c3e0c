/*
 * Checks the address book's interceptors on a real axios client whose adapter plays the server and
 * answers 'server'. `connect` opens a tab that starts without a network and registers the
 * interceptors with a manager for that client. An answer in the `body` envelope therefore came
 * from the device, while the plain string shows that the request was let through.
 */
import axios, { type AxiosRequestConfig } from 'axios';
import { expect, it, vi } from 'vitest';
import { createLocalLocks } from '@/storage/db';
import { createSharedFlag, ManualClock, openTab } from '../testing';
import { AddressBookController } from './address-book-controller';
import { AxiosNetworkManager } from './axios-network-manager';
import { OFFLINE_PASSTHROUGH_HEADER } from './offline-responses';

const BASE = 'https://korvalo.example/api/v1/ab/smart';

async function connect() {
  const { offline, network, started } = openTab({
    login: 'me@korvalo.example',
    clock: new ManualClock(0),
    unsentFlag: createSharedFlag(),
    withLock: createLocalLocks(),
    transport: () => Promise.reject(new Error('unreachable')),
    isOnline: false,
  });
  await started;
  const client = axios.create({
    // Runs only for requests that no interceptor answered. Its text differs when the passthrough
    // header is still there, so the header's removal is checked too.
    adapter: async (config) => ({
      config,
      status: 200,
      statusText: 'OK',
      headers: {},
      data: config.headers.has(OFFLINE_PASSTHROUGH_HEADER) ? 'server, with our header' : 'server',
    }),
  });
  const { addressbookService } = offline.services;
  const manager = new AxiosNetworkManager(client, offline.context);
  for (const interceptor of new AddressBookController(
    addressbookService,
    offline.context,
  ).getInterceptors()) {
    manager.on(interceptor);
  }
  const ask = async (config: AxiosRequestConfig) =>
    (await client.request({ method: 'POST', ...config })).data;
  return { ask, addressbookService, manager, network };
}

it('answers from the device while there is no network', async () => {
  const { ask, addressbookService } = await connect();
  const getSuggests = vi.spyOn(addressbookService, 'getSuggests');
  expect(await ask({ url: `${BASE}?limit=20&simple=true` })).toEqual({ body: { contacts: [] } });
  expect(await ask({ url: `${BASE}/suggest?search=%D0%BE%D0%BB` })).toMatchObject({ body: { contacts: [] } });
  // The address gives no limit, so `Number(null) || 1` makes it 1, and the search text arrives
  // decoded.
  expect(getSuggests).toHaveBeenCalledWith({ params: { search: 'ол', limit: 1 } });
});

it('leaves everything else to the server', async () => {
  const { ask, addressbookService, manager, network } = await connect();
  // Makes the third request below fail on the device, which then has to let it out to the server.
  vi.spyOn(addressbookService, 'getSuggests').mockRejectedValue(new Error('damaged'));
  const answers = [
    await ask({ url: BASE, method: 'GET' }),
    await ask({ url: BASE, headers: { [OFFLINE_PASSTHROUGH_HEADER]: '1' } }),
    await ask({ url: `${BASE}/suggest` }),
  ];
  network.setOnline(true);
  answers.push(await ask({ url: BASE }));
  network.setOnline(false);
  manager.dispose();
  answers.push(await ask({ url: BASE }));
  expect(answers).toEqual(Array(5).fill('server'));
});
