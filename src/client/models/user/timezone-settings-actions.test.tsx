/*
 * Runs setTimezone against a served calendar whose UpdateUserTimezone mutation can be delayed,
 * refused or robbed of its answer. Each case then compares the settings state and the toasts with
 * what the account really has. The state modules live as long as the file, so the region is set
 * before each case and the toasts are cleared after it.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { UserQuery } from '@/client/graphql/documents';
import { type ServedCalendar, startServedCalendar } from '@/client/graphql/testing/served-calendar';
import { loseConnection } from '@/client/graphql/testing/served-client';
import { createOpenPromise, sleep } from '@/foundation/async';
import { notifyState, timezoneSettingsState } from '@/ui/state';
import { setTimezone } from './timezone-settings-actions';

const tokyo = { regionID: 7, regionName: 'Токио', timezone: 'Asia/Tokyo' };
/**
 * Shares its zone with the region that each case starts from, so only the regionID can tell that
 * the account has moved.
 */
const tula = { regionID: 15, regionName: 'Тула', timezone: 'Europe/Moscow' };
const omsk = { regionID: 3, regionName: 'Омск', timezone: 'Asia/Omsk' };
const options = [{ value: 1, label: 'Москва', regionName: 'Москва', timezone: 'Europe/Moscow' }];

let page: ServedCalendar;

// `page` is read at the call, not when the mock is made, so each case gets the client of its own
// calendar.
vi.mock('@/client/graphql/get-apollo-client', () => ({ getApolloClient: async () => page.client }));
// Without a name initTimezone starts no region search, and the options stay as they were set.
vi.mock('./fetch-regions', () => ({ fetchCityName: async () => undefined }));

beforeEach(async () => {
  page = await startServedCalendar();
  timezoneSettingsState.set(() => ({ regionID: 1, timezone: 'Europe/Moscow', options }));
});

afterEach(() => notifyState.set(() => ({ messages: [], actionQueue: [], processingAction: null })));

const getToasts = () => notifyState.get().messages.map(({ data }) => data.testId);

it('leaves the account in the city chosen last, however slow the change before was', async () => {
  const arrival = createOpenPromise();
  page.intercept('UpdateUserTimezone', async ({ variables }, pass) => {
    if (variables.regionID === omsk.regionID) await arrival;
    return pass();
  });
  // Omsk's mutation is held until `arrival` resolves. If Tokyo's did not queue behind it, the 50
  // ms would let Tokyo through first, and Omsk would be written last.
  const changes = [setTimezone(omsk), setTimezone(tokyo)];
  await sleep(50);
  arrival.resolve();
  await Promise.all(changes);
  expect(await page.host.ask('{ user { timezone { name } } }')).toEqual({
    user: { timezone: { name: 'Asia/Tokyo' } },
  });
  expect(timezoneSettingsState.get()).toMatchObject({ ...tokyo, options, isLoading: false });
  expect(getToasts()).toContain('change-timezone-success');
});

it('goes back to the old region when the server has not changed it', async () => {
  page.intercept('UpdateUserTimezone', loseConnection);
  await expect(setTimezone(tokyo)).rejects.toBeDefined();
  expect(timezoneSettingsState.get()).toMatchObject({
    regionID: 1,
    timezone: 'Europe/Moscow',
    isLoading: false,
  });
  expect(getToasts()).toEqual(['change-timezone-error']);
  page.intercept('UpdateUserTimezone', (_operation, pass) => pass());
  // The second try takes the error toast away as it starts, so in the end only the success is
  // left.
  await setTimezone(tokyo);
  await expect.poll(getToasts).toEqual(['change-timezone-success']);
});

it.each([tokyo, tula])(
  'knows that the account is in $regionName when only the answer was lost',
  async (city) => {
    // The server makes the change before the connection is lost, so the mutation fails although
    // the account has the new city.
    page.intercept('UpdateUserTimezone', (_operation, pass) => pass().then(loseConnection));
    await setTimezone(city);
    expect(getToasts()).toEqual(['change-timezone-success']);
    const readZone = () => page.client.readQuery({ query: UserQuery })?.user?.timezone?.regionID;
    await expect.poll(readZone).toBe(city.regionID);
    const { regionID, timezone } = city;
    await expect.poll(() => timezoneSettingsState.get()).toMatchObject({ regionID, timezone });
  },
);
