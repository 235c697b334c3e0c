/*
 * Checks the addresses that the routes write, as whole strings for ordinary pages and as decoded
 * parameters for a new event. Both tests load the routes through loadRoutes and call getLocation
 * directly, without a router.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { makeDay } from '@/foundation/dates';

afterEach(() => {
  vi.unstubAllGlobals();
});

const loadRoutes = async () => (await loadWithFlags({}, () => import('./routes'))).routes;

it('builds the address of every kind of page', async () => {
  const routes = await loadRoutes();
  const date = makeDay(2024, 3, 5);
  // A null recurrenceId leaves no trace in the address, while a false setting is written out.
  // Identifiers and links placed in the path are escaped, so their slashes and question marks
  // cannot split it.
  expect([
    routes.root.getLocation(),
    routes.root.getLocation('touch', 'dark'),
    routes.dayEvents.getLocation(date, 'dark'),
    routes.tutorial.getLocation(false),
    routes.editCalendar.getLocation('a/b?c', 'touch', 'dark'),
    routes.importCalendar.getLocation('https://x.example/a b.ics?d=1'),
    routes.settings.getLocation({ theme: 'dark' }),
    routes.edit.getLocation({ uid: 'A', calendar: 'B', recurrenceId: null, selectedDate: '2024-03-05' }),
    routes.agenda.getLocation(date),
  ]).toEqual([
    '/',
    '/?theme=dark&source=touch',
    '/day/2024/3/5?theme=dark',
    '/tutorial?settings=false',
    '/calendar/edit/a%2Fb%3Fc?theme=dark&source=touch',
    '/calendar/import/https%3A%2F%2Fx.example%2Fa%20b.ics%3Fd%3D1',
    '/settings?settings=open&theme=dark',
    '/edit?uid=A&calendar=B&selectedDate=2024-03-05',
    '/agenda/2024-03-05',
  ]);
});

it('keeps a create address short and tells how many attendees there are', async () => {
  const { create } = await loadRoutes();
  const emails = Array.from({ length: 15 }, (_, index) => `${index}@a.example`);
  // The slice leaves the leading "?", which URLSearchParams ignores. Comparing the decoded record
  // keeps escaping and parameter order out of the expectations.
  const query = (prefill: Parameters<typeof create.getLocation>[0]) =>
    Object.fromEntries(new URLSearchParams(create.getLocation(prefill).slice('/create'.length)));

  // Fifteen addresses go in and ten are written, yet the count still says 15.
  expect(query({ emails })).toEqual({ emails: emails.slice(0, 10).join(','), attendeesCount: '15' });
  expect(query({ attendeesCount: 5000 })).toEqual({ attendeesCount: '1000' });
  expect(
    query({
      from: new Date(Number.NaN),
      to: '2024-03-05T10:00:00+03:00',
      title: 'A&B + C?',
      fullDay: false,
      metric: 'x',
      hiddenFields: ['call'],
    }),
  ).toEqual({ to: '2024-03-05T07:00:00.000Z', title: 'A&B + C?', metric: '"x"', hiddenFields: '["call"]' });
});
