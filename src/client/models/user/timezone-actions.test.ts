/*
 * Checks how the user's zone and city get into timezoneSettingsState, with the region service and
 * the key-value storage mocked. The first cases test plain formatting; the later ones run
 * initTimezone, initTimezoneOnce or setSearchBy against answers that are late, empty or refused,
 * and then read the state. `service` and `stored` are shared by the whole file, so a case sets the
 * answers it needs, and the storage is emptied after each one.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { sleep } from '@/foundation/async';
import { formatUtcOffset, toTimezoneOptions } from '@/ui/state';

/**
 * vi.mock is moved above the imports, so what its factory uses must be hoisted as well.
 */
const service = vi.hoisted(() => ({ fetchRegionLookup: vi.fn(), fetchRegionSuggest: vi.fn() }));
vi.mock('@/client/rest', () => service);
const stored = vi.hoisted(() => new Map<string, string>());
vi.mock('@/storage/key-value', () => ({
  getKeyValueStorage: async () => ({
    getItem: async (key: string) => stored.get(key) ?? null,
    setItem: async (key: string, value: string) => void stored.set(key, value),
  }),
}));

const country = { id: '24', regionName: 'Россия' };
const omsk = { id: '7', cityName: 'Омск', parentId: '24', timezone: 'Asia/Omsk' };
const load = () =>
  loadWithFlags({}, async () => ({
    ...(await import('./timezone-actions')),
    ...(await import('@/ui/state')),
    ...(await import('@/config/user-time')),
  }));

afterEach(() => {
  vi.unstubAllGlobals();
  stored.clear();
});

// Neither Kolkata nor the Marquesas has summer time, so these offsets hold on whatever day the
// test runs.
it.each([
  ['Asia/Kolkata', '+05:30'],
  ['Pacific/Marquesas', '-09:30'],
  [undefined, '+00:00'],
  ['Nowhere/Town', ''],
])('writes the offset of %s as "%s"', (zone, text) => {
  expect(formatUtcOffset(zone)).toBe(text);
});

it.each([
  ['by id', { 7: omsk, 24: country }],
  ['in a list', [omsk, country]],
])('offers the cities of regions that come %s', (_form, regions) => {
  // The country has no cityName, so it is no option itself: it only lends its name to the city
  // whose parentId is 24. The id '7' becomes the number 7.
  expect(toTimezoneOptions(regions)).toEqual([
    { value: 7, label: '(UTC+06:00) Омск', regionName: 'Омск', timezone: 'Asia/Omsk', description: 'Россия' },
  ]);
});

it("moves the user's clock at once, and again only when the account has another zone", async () => {
  const { initTimezoneOnce, getUserTimezone, timezoneSettingsState } = await load();
  service.fetchRegionLookup.mockResolvedValue({ body: { data: { regions: [{ 7: omsk, 24: country }] } } });
  service.fetchRegionSuggest.mockRejectedValue(new Error('offline'));
  // As a copy has it that was made before.
  const former = initTimezoneOnce({ name: 'Europe/Moscow', regionID: 1, offset: 10_800 });
  // Read before anything is awaited: the pending handler must have set the zone while the city's
  // name is still being asked for.
  expect(getUserTimezone()).toBe('Europe/Moscow');
  const account = { name: 'Asia/Omsk', regionID: 7, offset: 21_600 };
  // The second call has a new key, 'Asia/Omsk 7' after 'Europe/Moscow 1', and starts a run; the
  // third has the same key and gets that run back. Hence two lookups for three calls.
  await Promise.all([former, initTimezoneOnce(account), initTimezoneOnce(account)]);
  expect(getUserTimezone()).toBe('Asia/Omsk');
  expect(service.fetchRegionLookup).toHaveBeenCalledTimes(2);
  expect(timezoneSettingsState.get()).toMatchObject({
    timezone: 'Asia/Omsk',
    regionName: 'Омск',
    regionID: 7,
  });
});

it.each([
  ['another city', { name: 'Europe/Moscow', regionID: 1, offset: 10_800 }, undefined],
  ['the city that the account has by now', { name: 'Asia/Omsk', regionID: 7, offset: 21_600 }, 21_600],
])('keeps the zone that the user chooses while the city is looked up: %s', async (_name, account, offset) => {
  const { initTimezone, timezoneSettingsState } = await load();
  service.fetchRegionLookup.mockImplementation(() => sleep(10).then(() => ({ body: {} })));
  const run = initTimezone(account);
  const chosen = { timezone: 'Asia/Omsk', regionID: 7 };
  // Falls between pending and fulfilled, as the lookup takes 10 ms. Moscow's answer is then
  // dropped because its zone differs from the state's, so no offset is written. Omsk's matches in
  // zone and region, so its offset of 21600 is taken.
  timezoneSettingsState.set(() => chosen);
  await run;
  expect(timezoneSettingsState.get()).toMatchObject({ ...chosen, timezoneOffsetInSeconds: offset });
});

it("keeps the account's new zone when the name of its former city comes late", async () => {
  const { initTimezone, timezoneSettingsState } = await load();
  // The region's id serves as the delay: Moscow is answered after 10 ms, when the state already
  // has Omsk's zone, and Omsk after 20 ms.
  service.fetchRegionLookup.mockImplementation(([id]: string[]) =>
    sleep(Number(id)).then(() => ({ body: {} })),
  );
  const omsk = { name: 'Asia/Omsk', regionID: 20 };
  await Promise.all([initTimezone({ name: 'Europe/Moscow', regionID: 10 }), initTimezone(omsk)]);
  expect(timezoneSettingsState.get()).toMatchObject({
    timezone: 'Asia/Omsk',
    regionID: 20,
    isLoading: false,
  });
});

it('names the city also when the next start has no network', async () => {
  const nameCity = async (regionID: number) => {
    const { initTimezone, timezoneSettingsState } = await load();
    await initTimezone({ name: 'Asia/Omsk', regionID });
    return timezoneSettingsState.get().regionName;
  };
  service.fetchRegionLookup.mockResolvedValue({ body: { data: { regions: [{ 7: omsk, 24: country }] } } });
  await nameCity(7);
  service.fetchRegionLookup.mockRejectedValue(new Error('offline'));
  // The first start stored the name under city-name-7, and the refused lookup falls back to it.
  // Region 8 was never named, so nothing is found for it.
  expect(await nameCity(7)).toBe('Омск');
  expect(await nameCity(8)).toBeUndefined();
});

it('drops the answer of a search that a later one has overtaken', async () => {
  const { setSearchBy, timezoneSettingsState } = await load();
  service.fetchRegionSuggest
    .mockImplementationOnce(() => sleep(10).then(() => ({ body: { regions: {} } })))
    .mockResolvedValueOnce({ body: { regions: [omsk] } });
  // The second search is answered first. When the first one's answer arrives, its uid is no longer
  // the latest; if it were taken, searchBy would go back to 'О'.
  await Promise.all([setSearchBy('О'), setSearchBy('Омск')]);
  expect(timezoneSettingsState.get()).toMatchObject({
    searchBy: 'Омск',
    isLoading: false,
    options: [{ value: 7 }],
  });
});
