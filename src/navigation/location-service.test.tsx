/*
 * Checks how the location service reads the path and query from the fragment, recognises pages and
 * steps back, and how the navigation service queues its calls. Tests write the address through the
 * window's history, and each starts with a location service loaded anew.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';

/**
 * Only a type: it does not load the module ahead of the flags.
 */
type LocationService = typeof import('./location-service')['locationService'];
let locationService: LocationService;

beforeEach(async () => {
  ({ locationService } = await loadWithFlags({}, () => import('./location-service')));
});

// The address outlives a test, so it is put back for the next one.
afterEach(() => {
  vi.unstubAllGlobals();
  window.history.replaceState(null, '', '/');
});

it.each([
  ['', '', ''],
  ['#/day/2024/3/5', '/day/2024/3/5', ''],
  ['#/create?title=a?x=1', '/create', 'x=1'],
])('the fragment "%s" holds the path "%s" and the query "%s"', (hash, pathname, search) => {
  // The page's own query stands before the fragment and must not show up in the results.
  window.history.replaceState(null, '', `/page?own=1${hash}`);
  expect([locationService.pathname, locationService.search]).toEqual([pathname, search]);
});

it('recognises pages by their path', () => {
  // Taken off the object, so these have to work without `this`.
  const { isTouchDayView, isTouchAgendaView, isTouchInboxView, isCalendarAction, isTouchMlEventsPage } =
    locationService;
  expect(isTouchDayView('/day/2024/3/5')?.params).toEqual({
    view: 'day',
    year: '2024',
    month: '3',
    day: '5',
  });
  // Another view's path, an agenda without anything after it and an unknown page all give null.
  expect([
    isTouchDayView('/week/2024/3/5'),
    isTouchAgendaView('/agenda'),
    isTouchMlEventsPage('/mlevents'),
  ]).toEqual([null, null, null]);
  // Capitals and a closing slash make no difference.
  expect([isTouchInboxView('/Inbox/'), isTouchAgendaView('/agenda/5')]).toEqual([
    expect.anything(),
    expect.anything(),
  ]);
  // The parameter comes back decoded, so an escaped slash does not split the path.
  expect(isCalendarAction('/calendar/edit/a%2Fb%3Fc')?.params.calendarUid).toBe('a/b?c');
  expect(isCalendarAction('/calendar/create')?.params.calendarAction).toBe('create');
});

it('finds a create address also before it is converted', () => {
  expect([
    locationService.isCreateRoute('/create'),
    locationService.isCreateRoute('path=/create'),
  ]).not.toContain(null);
  expect(locationService.isCreateRoute('/edit')).toBeNull();
  // Here the argument is only the root; the match comes from the window's own address.
  window.history.replaceState(null, '', '/create?title=A');
  expect(locationService.isCreateRoute('/')).not.toBeNull();
});

// Both cases ask for one step more than the app has behind it: from page 1, two steps back would
// leave it.
it.each([
  [0, -1],
  [1, -2],
])('from page %i of the app %i steps lead to the root, not out of the app', (idx, steps) => {
  window.history.replaceState({ idx }, '', '#/day/2024/3/5');
  locationService.history.go(steps);
  expect(window.location.hash).toBe('#/');
});

it('navigation waits for the router and keeps its order', async () => {
  const { NavigationService } = await import('./navigation-service');
  const service = NavigationService.get();
  const seen: string[] = [];
  // Nothing is assigned yet, so both calls have to wait; awaiting them before `assign` would hang
  // the test.
  const pending = [service.navigate('/a'), service.navigate('/b', { replace: true })];
  service.assign((target) => void seen.push(target), vi.fn());
  await Promise.all(pending);
  expect(seen).toEqual(['/a', '/b']);
  // The query is read from the fragment and decoded, and a missing name gives undefined.
  window.history.replaceState(null, '', '#/settings?tab=x%20y');
  expect([service.getSearchParam('tab'), service.getSearchParam('none')]).toEqual(['x y', undefined]);
});
