/*
 * Taps each day of 2027 in many pairs of device and account time zones, and checks that the event
 * made from the tap stands on that day and no other. Each tap goes through the create address, the
 * form state and the server input in save, and the result is then looked up in the week, day and
 * agenda views, the strip's dots and the updates. The zone set for a case is shared by all these
 * functions, so it has to be in place before the first tap.
 */
import Fraction from 'fraction.js';
import { afterAll, beforeAll, describe, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { type CalendarDate, listDays, MINUTES_IN_DAY, makeDay } from '@/foundation/dates';

/** The real functions between a tap and the views, without their screens. */
const load = () =>
  loadWithFlags(
    { 'use-user-timezone-for-event-dates': true, 'use-user-timezone-for-current-time': true },
    async () => ({
      ...(await import('@/config/user-time')),
      ...(await import('@/navigation')),
      ...(await import('@/client/models')),
      ...(await import('@/ui/view-state')),
      ...(await import('@/client/graphql/cache/event-overlap')),
      ...(await import('@/components/event-services')),
      ...(await import('@/components/form-model')),
      ...(await import('@/components/event-pages/create/read-create-address')),
      ...(await import('@/components/event-pages/create/build-create-event-input')),
      ...(await import('./agenda/data/build-day-entries')),
      ...(await import('./day/select-day-events')),
      ...(await import('./grid/column/free-slot')),
      ...(await import('./strip/dots/build-day-calendars')),
      ...(await import('./updates/update-days')),
      ...(await import('./week/all-day/pack-all-day-rows')),
      ...(await import('./week/week-days')),
    }),
  );

/**
 * Filled in beforeAll, so only running tests and the helpers they call may use it, not the code
 * that lists the cases.
 */
let page: Awaited<ReturnType<typeof load>>;

beforeAll(async () => {
  page = await load();
});
// The time zone stubbed in each case stays until here.
afterAll(() => {
  vi.unstubAllEnvs();
  vi.unstubAllGlobals();
});

type Prefill = Parameters<typeof page.routes.create.getLocation>[0];

/** Opens the form by its address, saves what it holds, and gives the event as the server has it. */
function save(prefill: Prefill, account: string) {
  // The reader gets what follows the path, so the prefill has to survive being written into an
  // address and read back.
  const { payload } = page.readCreateAddress(page.routes.create.getLocation(prefill).replace('/create', ''));
  const state = page.createPayloadToFormState({ createEventPayload: payload });
  const { from, to, fullDay } = page.buildCreateEventInput(state, account);
  return {
    ...page.VIRTUAL_EVENT_TEMPLATE,
    isVirtual: false,
    recurrenceID: null,
    from,
    to,
    fullDay: Boolean(fullDay),
  };
}

/** On which days of the view around a day the event stands; "-" where it is not even asked for. */
function findIn(view: string, day: CalendarDate, event: ReturnType<typeof save>, account: string): string {
  // Where the view names no interval, the day alone is asked for.
  const interval = page.getVisibleInterval(view, day) ?? { from: day, to: day };
  const { from, to } = page.getMoments(interval, account);
  const times = { from: Date.parse(event.from), to: Date.parse(event.to) };
  const asked = page.toAskedInterval(from.toISOString(), to.toISOString());
  // An event outside the asked interval would never reach the view, so drawing it is not even
  // tried.
  if (!page.isEventInInterval(times, asked, () => event.fullDay)) return '-';

  // From here on the event is in display dates, as the builders of the views get it.
  const shown = page.normalizeEvent(page.toDisplayDates(event));
  if (view === 'day') {
    // Each day of the interval is tried by itself, so an event that also leaks into a neighbouring
    // day gives two dates and fails the comparison.
    return listDays(interval)
      .filter((one) => Object.values(page.selectDayEvents([shown], one, [])).flat().length > 0)
      .join();
  }
  if (view === 'agenda') {
    // Days without events may have entries too, marked as empty; they do not count.
    return page
      .buildDayEntries([shown], interval, '')
      .flatMap(({ isEmpty, date }) => (isEmpty ? [] : date))
      .join();
  }
  const days = page.buildWeekDays(interval, day, day);
  // All-day rows count columns from 1, while slice counts from 0: columnStart 3 with columnsSpan 2
  // gives slice(2, 4), the third and fourth day. Timed events are grouped per day instead, with
  // groups in the order of the days.
  const columns = event.fullDay
    ? page
        .packAllDayRows([shown], days)
        .flat()
        .flatMap(({ columnStart, columnsSpan }) => days.slice(columnStart - 1, columnStart - 1 + columnsSpan))
    : days.filter((_day, index) => page.groupEventsByDay([shown], days)[index]?.length);
  return columns.map((column) => column.day).join();
}

describe.each([
  ['America/Los_Angeles'],
  ['America/St_Johns'],
  ['Atlantic/Azores'],
  ['Europe/London'],
  ['Europe/Moscow'],
  ['Africa/Cairo'],
  ['Asia/Beirut'],
  ['Australia/Lord_Howe'],
  ['Pacific/Auckland'],
  ['Pacific/Chatham'],
  ['America/Santiago'],
  ['Pacific/Apia'],
  ['America/Los_Angeles', 'Pacific/Auckland'],
  ['Pacific/Apia', 'America/Los_Angeles'],
  ['Europe/Moscow', 'America/Santiago'],
  ['America/Santiago', 'Europe/Moscow'],
  ['Asia/Beirut', 'Europe/London'],
])('a phone in %s, an account in %s', (device, account = device) => {
  // Minutes count from the start of the day; undefined stands for an all-day event.
  it.each([
    ['all day', undefined],
    ['at ten', 600],
    ['at midnight', 0],
  ])('%s: the event stands on the tapped day, and on no other', (_name, minutes) => {
    // The device zone is the process's own, the account zone is the app's setting. Both are set
    // anew in each case, as the loaded page is shared.
    vi.stubEnv('TZ', device);
    page.setUserTimezone(account);
    const misplaced: string[] = [];
    for (const day of listDays({ from: makeDay(2027, 1, 1), to: makeDay(2027, 12, 31) })) {
      const event = save(
        minutes === undefined
          ? { from: day, to: day, fullDay: true }
          : page.getFreeClickSlot(new Fraction(minutes, MINUTES_IN_DAY), day, 30),
        account,
      );
      const places = {
        ...Object.fromEntries(
          ['week', 'day', 'agenda'].map((view) => [view, findIn(view, day, event, account)]),
        ),
        dots: [
          ...page
            .buildDayCalendars(
              [event],
              page.getVisibleInterval('week', day) ?? { from: day, to: day },
              () => true,
            )
            .keys(),
        ].join(),
        updates: page
          .buildUpdateDays([{ event, changes: ['add'] }], day, '')
          .map(({ date }) => date)
          .join(),
      };
      // A missing event gives an empty text or "-", a doubled one gives two dates, so one
      // comparison catches all of these.
      for (const [place, days] of Object.entries(places))
        if (days !== String(day)) misplaced.push(`${place} ${day}: ${days}`);
    }
    // Collected over the year, so that a failure shows every wrong day and place at once, not just
    // the first.
    expect(misplaced).toEqual([]);
  });
});
