import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { checkDeviceTimezoneSafely } from './check-device-timezone';

const { stored, statistics, setTimezone } = vi.hoisted(() => ({
  stored: new Map<string, string>(),
  statistics: [] as string[],
  setTimezone: vi.fn(async () => undefined),
}));
vi.mock('@/client/models', () => ({ setTimezone }));
vi.mock('@/telemetry/radar', () => ({
  getVexor: () => ({ send: (name: string) => void statistics.push(name) }),
}));
vi.mock('@/storage/key-value', () => ({
  getKeyValueStorage: async () => ({
    getItemOrThrow: async (key: string) => stored.get(key) ?? null,
    setItem: async (key: string, value: string) => stored.set(key, value),
    removeItem: async (key: string) => stored.delete(key),
  }),
}));

const moscow = { timezone: 'Europe/Moscow', timezoneOffsetInSeconds: 10_800, regionName: 'Москва' };

async function check(deviceOffset: number, day = '2027-01-15', account = moscow) {
  vi.setSystemTime(day);
  vi.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(-deviceOffset);
  const showModal = vi.fn();
  await checkDeviceTimezoneSafely(account, showModal);
  return showModal.mock.calls[0]?.[1];
}

beforeEach(() => {
  stored.clear();
  statistics.length = 0;
});
afterEach(() => void vi.useRealTimers());

it.each([
  ['nothing where the clocks agree', 180, '2027-01-15', undefined, []],
  ['a city with the offset of the device', 300, '2027-01-15', 'Asia/Yekaterinburg', ['tzm-g-rb-tz']],
  ['Tallinn in winter', 120, '2027-01-15', 'Europe/Tallinn', ['tzm-g-rb-tz']],
  [
    'no Tallinn in summer, when it is an hour ahead',
    120,
    '2027-07-15',
    undefined,
    ['tzm-g-rb-tz', 'tzm-nt-clc'],
  ],
  ['nothing for an offset without a city', 840, '2027-01-15', undefined, ['tzm-g-rb-tz', 'tzm-nt-clc']],
])('offers %s', async (_name, deviceOffset, day, timezone, sent) => {
  expect((await check(deviceOffset, day))?.timezone).toBe(timezone);
  expect(statistics).toEqual(sent);
});

it('offers nothing when the clocks have changed since the account last told its offset', async () => {
  const london = { timezone: 'Europe/London', timezoneOffsetInSeconds: 3600, regionName: 'Лондон' };
  expect(await check(0, '2027-11-15', london)).toBeUndefined();
});

it('a refusal holds until the device moves on, and an agreement forgets it', async () => {
  (await check(300)).onCancel();
  expect(await check(300)).toBeUndefined();
  expect(statistics).toEqual(['tzm-g-rb-tz', 'cancel_update_timezone', 'tzm-ws-shwd']);

  (await check(420)).onConfirm();
  expect(setTimezone).toHaveBeenCalledWith({
    timezone: 'Asia/Barnaul',
    regionID: 5513,
    regionName: 'Барнаул',
  });
  expect(stored.size).toBe(0);
});
