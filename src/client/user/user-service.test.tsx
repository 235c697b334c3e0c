/*
 * Checks the user module against a faked page: how the service hands out the user and the time
 * zone, how failures are counted, and how the e-mail and days off are worked out. Each test loads
 * the modules afresh with its own flags, since flags and shared state belong to a loaded module.
 * The GraphQL client is a bare mock, whose answer must be set before `fetch` is called.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { type ClientPage, closePage, openPage } from '../testing/client-page';
// Compiled before any test's time runs: each loads the modules afresh.
import './index';

const user = { email: 'a@b.ru', timezone: { name: 'Europe/Moscow', offset: 10_800, regionID: 1 } };

let page: ClientPage;

beforeEach(() => {
  page = openPage();
});

// Also takes back globals that a test stubbed itself, such as `CURRENT_USER` below.
afterEach(closePage);

/**
 * Subscribes before anything is fetched, so `heard` holds what is dispatched later and stays empty
 * when no user comes.
 */
async function start(flags = {}) {
  const client = { query: vi.fn() };
  const initTimezoneOnce = vi.fn();
  const { UserService } = await loadWithFlags(flags, () => import('./index'));
  const service = new UserService(client, { initTimezoneOnce });
  const heard: unknown[] = [];
  service.user.subscribe(({ email }) => heard.push(email));
  return { client, initTimezoneOnce, service, heard };
}

it('tells everybody who the user is, also who comes late', async () => {
  const { client, initTimezoneOnce, service, heard } = await start({
    'settings-general-settings-timezone-enabled': true,
  });
  client.query.mockResolvedValue({ data: { user } });
  // The very object from the answer is handed on, not a copy.
  expect(await service.fetch()).toBe(user);
  service.user.subscribe(({ email }) => heard.push(`late ${email}`));
  // The first entry comes from the dispatch during `fetch`, the second straight from the
  // remembered user at the moment of subscribing.
  expect(heard).toEqual(['a@b.ru', 'late a@b.ru']);
  expect(initTimezoneOnce).toHaveBeenCalledWith(user.timezone);
});

it("tells the screens of the account's zone also where it cannot be set", async () => {
  // Without the flag the zone goes to the settings state instead of `initTimezoneOnce`. The two
  // readers are imported after `start`, so that they share the service's freshly loaded modules.
  const { client, initTimezoneOnce, service } = await start();
  const [{ getUserTimezone }, { selectUserTimezone }] = await Promise.all([
    import('@/config/user-time'),
    import('@/ui/state'),
  ]);
  client.query.mockResolvedValue({ data: { user } });
  await service.fetch();
  expect([getUserTimezone(), selectUserTimezone()]).toEqual(['Europe/Moscow', 'Europe/Moscow']);
  expect(initTimezoneOnce).not.toHaveBeenCalled();
});

it('gives nobody when the question fails', async () => {
  const { client, service, heard } = await start();
  client.query.mockRejectedValue(new Error('no'));
  expect(await service.fetch()).toBeUndefined();
  expect(heard).toEqual([]);
  // Compares the whole list, so a second report of the same failure would break the test.
  expect(page.statistics).toEqual([
    ['get_user_error', expect.objectContaining({ rlog: 'calendar_user_err' })],
  ]);
});

it('gives nobody when the API knows of no user', async () => {
  const { client, service, heard } = await start();
  client.query.mockResolvedValue({ data: { user: null } });
  // A null user is an answer and not a failure: nobody is told and nothing is counted.
  expect([await service.fetch(), heard, page.statistics]).toEqual([undefined, [], []]);
});

it('knows the e-mail without asking', async () => {
  const { getCurrentUserEmail, getEmailScopedKey } = await loadWithFlags({}, () => import('./index'), {
    appConfig: { userEmail: 'injected@b.ru' },
  });
  expect([getCurrentUserEmail(), getEmailScopedKey('key', true), getEmailScopedKey('key')]).toEqual([
    'injected@b.ru',
    'injected@b.ru:key',
    'key',
  ]);
  // The page global is looked up on each call and goes before the injected address, so a late
  // change counts at once.
  vi.stubGlobal('CURRENT_USER', { email: 'known@b.ru' });
  expect(getCurrentUserEmail()).toBe('known@b.ru');
});

it('counts working days as the platform does', async () => {
  const { getNonWorkingDays, toWeekdayIndexes } = await loadWithFlags({}, () => import('./index'));
  const free = getNonWorkingDays(['MO', 'TU', 'WE', 'TH', 'FR']);
  expect([free, toWeekdayIndexes(free)]).toEqual([
    ['SA', 'SU'],
    [6, 0],
  ]);
});
