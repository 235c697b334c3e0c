/*
 * Checks when a user is asked to move the calendar to the device's time zone, and which zone is
 * offered. Each case sets a device zone, a date and an account, runs the real check against mocked
 * models, storage and telemetry, and looks at the props that the dialog would get. Storage lives
 * through a test, so a refusal in one check can be seen by the next. The last test loads the
 * modules anew for each start.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { networkStatus } from '@/client/network';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { timezoneSettingsState } from '@/ui/state';
import { checkDeviceTimezoneSafely } from './check-device-timezone';

/**
 * Calls of vi.mock are moved above the imports, so what their factories use has to be hoisted as
 * well.
 */
const { stored, statistics, setTimezone, fetchSuggestedRegions } = vi.hoisted(() => ({
  stored: new Map<string, string>(),
  statistics: [] as string[],
  setTimezone: Object.assign(
    vi.fn(async () => undefined),
    { activeList: [] },
  ),
  fetchSuggestedRegions: vi.fn(),
}));
vi.mock('@/client/models', () => ({ setTimezone, fetchSuggestedRegions }));
vi.mock('@/telemetry/radar', () => ({
  getVexor: () => ({ send: (name: string) => void statistics.push(name) }),
}));
// An absent key gives null, and each method is asynchronous.
vi.mock('@/storage/key-value', () => ({
  getKeyValueStorage: async () => ({
    getItemOrThrow: async (key: string) => stored.get(key) ?? null,
    setItem: async (key: string, value: string) => stored.set(key, value),
    removeItem: async (key: string) => stored.delete(key),
  }),
}));

/**
 * Three hours ahead of UTC, all year.
 */
const moscow = { timezone: 'Europe/Moscow', timezoneOffsetInSeconds: 10_800, regionName: 'Москва' };

/**
 * Gives the props of the first dialog, or undefined if none was shown. Without fake timers,
 * setSystemTime changes the date alone, so real timers go on running.
 */
async function check(deviceZone: string, day = '2027-01-15', account = moscow) {
  vi.setSystemTime(day);
  vi.stubEnv('TZ', deviceZone);
  const showModal = vi.fn();
  timezoneSettingsState.set(() => account);
  await checkDeviceTimezoneSafely(showModal);
  return showModal.mock.calls[0]?.[1];
}

// The array is emptied in place, since the telemetry mock holds on to this very one.
beforeEach(() => {
  stored.clear();
  statistics.length = 0;
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
  fetchSuggestedRegions.mockReset();
});

// Each row has the device's zone, the day, the zone offered and the statistics sent. Istanbul
// shares Moscow's UTC+3, so nothing happens at all. Berlin in July is at UTC+2 and gets Warsaw,
// which changes its clocks on the same days.
it.each([
  ['Europe/Istanbul', '2027-01-15', undefined, []],
  ['Asia/Yekaterinburg', '2027-01-15', 'Asia/Yekaterinburg', ['tzm-g-rb-tz']],
  ['Europe/Berlin', '2027-07-15', 'Europe/Warsaw', ['tzm-g-rb-tz']],
  ['Europe/London', '2027-07-15', 'Europe/London', ['tzm-g-rb-tz']],
  ['America/Los_Angeles', '2027-07-15', 'America/Los_Angeles', ['tzm-g-rb-tz']],
  // Nobody there has the same hours all year: from spring on, Tallinn's would be wrong.
  ['Europe/Kaliningrad', '2027-01-15', undefined, ['tzm-g-rb-tz', 'tzm-nt-clc']],
  ['Pacific/Kiritimati', '2027-01-15', undefined, ['tzm-g-rb-tz', 'tzm-nt-clc']],
])('without the region service it offers a device in %s on %s the zone %s', async (...row) => {
  const [deviceZone, day, timezone, sent] = row;
  expect((await check(deviceZone, day))?.timezone).toBe(timezone);
  expect(statistics).toEqual(sent);
});

// Hours must agree all year, and the device's own zone goes first. Johannesburg stays at UTC+2, so
// Tallinn, which fits in January but not in summer, is passed over for Kaliningrad. Novosibirsk
// has Krasnoyarsk's UTC+7 and stands earlier in the list, yet Krasnoyarsk is offered.
it.each([
  ['Asia/Krasnoyarsk', 'Красноярск'],
  ['America/Chicago', 'Чикаго'],
  ['Africa/Johannesburg', 'Калининград'],
])('offers a device in %s the city with its hours that the region service knows: %s', async (zone, city) => {
  const regions = [
    ['1', 'Новосибирск', 'Asia/Novosibirsk'],
    ['2', 'Таллин', 'Europe/Tallinn'],
    ['3', 'Калининград', 'Europe/Kaliningrad'],
    ['4', 'Красноярск', 'Asia/Krasnoyarsk'],
    ['5', 'Чикаго', 'America/Chicago'],
  ].map(([id, cityName, timezone]) => ({ id, cityName, parentId: '9', timezone }));
  // A call with a search text gets undefined, and one without it gets the whole list.
  fetchSuggestedRegions.mockImplementation(async (search) => (search ? undefined : regions));
  expect((await check(zone))?.regionName).toBe(city);
});

// An empty list is an answer, unlike the undefined of the first table. Kaliningrad's UTC+2 is
// Tallinn's time in winter and Warsaw's in summer, so the offer depends on the day.
it("offers today's hours where the region service knows nobody who has the device's all year", async () => {
  fetchSuggestedRegions.mockResolvedValue([]);
  expect((await check('Europe/Kaliningrad', '2027-01-15')).timezone).toBe('Europe/Tallinn');
  expect((await check('Europe/Kaliningrad', '2027-07-15')).timezone).toBe('Europe/Warsaw');
});

it('offers nothing when the clocks have changed since the account last told its offset', async () => {
  // In November London is at UTC+0, while the account still says 3600 seconds. The zone is the
  // same, so the difference comes from the clocks.
  const london = { timezone: 'Europe/London', timezoneOffsetInSeconds: 3600, regionName: 'Лондон' };
  expect(await check('Europe/London', '2027-11-15', london)).toBeUndefined();
});

it('does not ask over a form, beneath which the calendar asks as well', async () => {
  window.history.replaceState(null, '', '#/create?from=2027-01-15');
  expect(await check('Asia/Yekaterinburg')).toBeUndefined();
  window.history.replaceState(null, '', '#/agenda/2027-01-15');
  expect(await check('Asia/Yekaterinburg')).toBeDefined();
});

it('does not ask without a network, where agreeing would fail', async () => {
  networkStatus.realStatus.setForcedState('offline');
  expect(await check('Asia/Yekaterinburg')).toBeUndefined();
  // Nothing in the hooks above lifts the forced state, so later tests depend on this line too.
  networkStatus.realStatus.setForcedState(null);
  expect(await check('Asia/Yekaterinburg')).toBeDefined();
});

it('a refusal holds until the device moves on, and an agreement forgets it', async () => {
  (await check('Asia/Yekaterinburg')).onCancel();
  expect(await check('Asia/Yekaterinburg')).toBeUndefined();
  // The first name appears once, so the check after the refusal does not send it again.
  expect(statistics).toEqual(['tzm-g-rb-tz', 'cancel_update_timezone', 'tzm-ws-shwd']);
  // On the way home the clocks may agree.
  expect(await check('Asia/Tashkent')).toBeDefined();
  await check('Europe/Moscow');
  expect(await check('Asia/Yekaterinburg')).toBeDefined();

  (await check('Asia/Barnaul')).onConfirm();
  expect(setTimezone).toHaveBeenCalledWith({
    timezone: 'Asia/Barnaul',
    regionID: 5513,
    regionName: 'Барнаул',
  });
  // The mocked setTimezone leaves the account in Moscow, so the zones still differ. A question
  // here shows that the agreement left no refusal behind.
  expect(await check('Asia/Barnaul')).toBeDefined();
});

it('says at each start after a refusal whose hours the calendar shows, until that is closed', async () => {
  // The state comes from the same load as the check, so that both work on one instance. What was
  // stored by an earlier start is kept, as it would be on a device.
  const start = async () => {
    const [calendar, { notifyState, ...state }] = await loadWithFlags(
      { 'use-user-timezone-for-event-dates': true },
      () => Promise.all([import('./check-device-timezone'), import('@/ui/state')]),
    );
    const showModal = vi.fn();
    state.timezoneSettingsState.set(() => moscow);
    await calendar.checkDeviceTimezoneSafely(showModal);
    return { question: showModal.mock.calls[0]?.[1], getToasts: () => notifyState.get().messages };
  };
  // No date is set here: neither Moscow nor Yekaterinburg changes its clocks, so the two hours
  // between them hold on any day.
  vi.stubEnv('TZ', 'Asia/Yekaterinburg');
  const landed = await start();
  expect(landed.getToasts()).toEqual([]);
  landed.question.onCancel();
  expect(landed.getToasts()).toHaveLength(1);
  const { getToasts } = await start();
  expect(getToasts()).toHaveLength(1);
  getToasts()[0]?.data.onClose?.();
  // The result of onClose is not awaited, so new starts are tried until one shows no toast.
  await vi.waitFor(async () => expect((await start()).getToasts()).toEqual([]));
});
