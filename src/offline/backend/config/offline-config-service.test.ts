/*
 * Checks the fallback to built-in settings, the order of overlapping reads, writes and
 * invalidations, and the opening of calendar databases. Each test works on what openCalendar gives
 * it, and the overlap test leaves promises unawaited on purpose so that the calls meet in flight.
 */
import { expect, it } from 'vitest';
import { openCalendarDb } from '../database/calendar-db';
import { EventNotFoundError } from '../errors/not-found-errors';
import { openCalendar, silentLogger } from '../testing/open-calendar';
import { loggerConfigRegistry } from './offline-config';

it('gives the built-in settings where nothing, or null, was stored', async () => {
  const { configService } = await openCalendar();
  expect(await configService.getCalendarDeps()).toEqual({ CALENDAR_DEFAULT_COLOR: '#9EDBFF' });
  expect(await configService.getEventDeps()).toEqual({ CALLS_LOCATIONS: [], TITLE_MAX_SIZE: 256 });
  expect(await configService.getConfig('logger')).toEqual(loggerConfigRegistry.setup({}));

  // The stored 100 replaces 256, while the null counts as missing and gives the empty list again.
  await configService.setConfig('foundation', { event: { TITLE_MAX_SIZE: 100, CALLS_LOCATIONS: null } });
  expect(await configService.getEventDeps()).toEqual({ CALLS_LOCATIONS: [], TITLE_MAX_SIZE: 100 });
});

it('never lets an older read win over what was set or dropped in the meantime', async () => {
  const { configService } = await openCalendar();
  await configService.setConfig('logger', { silent: true });
  // setConfig has filled the cache; without this the next getConfig would not go to the store.
  await configService.invalidateCache(['logger']);

  const read = configService.getConfig('logger');
  expect(configService.getConfig('logger')).toBe(read);
  // Not awaited: the cache is set and the running read dropped before the store is written, so the
  // next line already sees false.
  const write = configService.setConfig('logger', { silent: false });
  expect(await configService.getConfig('logger')).toEqual({ silent: false });
  // The older read finds that it is no longer current and asks again, so it too ends with the new
  // value.
  expect(await read).toEqual({ silent: false });
  await write;
  expect(await configService.getConfig('logger')).toEqual({ silent: false });

  await configService.invalidateCache(['logger']);
  const secondRead = configService.getConfig('logger');
  // Another page or the worker stores a value and tells this one to forget its own.
  await configService.configStore.put([{ id: 'logger', data: { persisted: true } }]);
  await configService.invalidateCache(['logger']);
  // Waiting lets the dropped read finish, so a late write of its own to the cache would show
  // below.
  await secondRead;
  expect(await configService.getConfig('logger')).toEqual({ persisted: true });
});

it('opens one database a login and passes refusals of the services through', async () => {
  const [first, second] = [await openCalendar(), await openCalendar()];
  const open = ({ configService }: typeof first) => openCalendarDb({ configService, logger: silentLogger });
  expect(open(first)).toBe(first.db);
  expect(open(second)).not.toBe(first.db);
  expect(second.db.name).toContain(second.configService.env.login);

  const refusal = new EventNotFoundError();
  const update = first.db.use('calendar').update({
    keys: ['home'],
    mutate: () => {
      throw refusal;
    },
  });
  // The calendar database rethrows a GraphQLError found as the cause, so this very object has to
  // arrive and not a wrapper.
  await expect(update).rejects.toBe(refusal);
});
