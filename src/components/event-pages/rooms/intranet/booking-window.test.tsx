/*
 * Checks how booking results posted to the page reach the form that asked, and what the toasts
 * show when the refresh after them fails. Fake timers stand in for the delay before the refetch.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { refetchActiveQueries } from '@/client/models';
import { CORP_DOMAIN, POST_MESSAGE_FOR_CONF_ROOM_TIMEOUT } from '@/config/constants';
import { notifyState } from '@/ui/state';
import { logSharedError } from './booking-errors';
import { listenForBookingResults, openBookingWindow } from './booking-window';

vi.mock('@/client/graphql', () => ({ getApolloClient: vi.fn() }));
vi.mock('@/client/models', () => ({ refetchActiveQueries: vi.fn() }));
vi.mock('./booking-errors', () => ({ logSharedError: vi.fn() }));

beforeEach(() => void vi.useFakeTimers());
// Pending delays run out before real timers return, or a refresh begun in one test could end in
// the next.
afterEach(async () => {
  await vi.runAllTimersAsync();
  vi.useRealTimers();
});

/**
 * The event has no source, so the handler falls back to the window opened last, if there is one.
 */
function reportBooking(): void {
  const data = { type: 'confrooms-booking/create', data: { status: 200 } };
  window.dispatchEvent(new MessageEvent('message', { origin: CORP_DOMAIN, data }));
}

/**
 * Forms are matched by identity, so the other opener's empty object is a different form.
 */
const form = {};

test('a booking is noticed once while any opener of its form is left, and not after the last has gone', async () => {
  const closeWindow = vi.spyOn(window, 'close').mockReturnValue();
  // The test's own window plays the opened one, which lets the spy on close see it being closed.
  vi.spyOn(window, 'open').mockReturnValue(window);
  const [first, second, third, other] = [vi.fn(), vi.fn(), vi.fn(), vi.fn()];
  const stopFirst = listenForBookingResults(first, form);
  const stopOthers = [
    listenForBookingResults(other, {}),
    ...[second, third].map((close) => listenForBookingResults(close, form)),
  ];
  openBookingWindow(`${CORP_DOMAIN}/confroom/booking/`, form);

  stopFirst();
  reportBooking();
  expect(first).not.toHaveBeenCalled();
  // Second and third share the form, but only the first match is called.
  expect([...second.mock.calls, ...third.mock.calls]).toHaveLength(1);
  expect(other).not.toHaveBeenCalled();
  expect(closeWindow).toHaveBeenCalledOnce();

  // The last stop removes the listener, so the second report starts no refetch.
  for (const stop of stopOthers) stop();
  reportBooking();
  await vi.runAllTimersAsync();
  expect(refetchActiveQueries).toHaveBeenCalledOnce();
});

test('events that cannot be fetched after a booking are logged, and leave neither a spinner nor a success', async () => {
  const failure = new Error('Bad gateway');
  vi.mocked(refetchActiveQueries).mockRejectedValueOnce(failure);
  onTestFinished(listenForBookingResults(vi.fn(), form));

  reportBooking();
  // A millisecond before the delay ends, the refetch has not started and the spinner toast stands
  // alone.
  await vi.advanceTimersByTimeAsync(POST_MESSAGE_FOR_CONF_ROOM_TIMEOUT - 1);
  expect(notifyState.get().messages).toMatchObject([{ data: { text: 'Событие создаётся' } }]);
  // Long enough for a toast to leave, too short for one to hide by itself.
  await vi.advanceTimersByTimeAsync(1000);
  expect(notifyState.get().messages).toEqual([]);
  expect(logSharedError).toHaveBeenCalledExactlyOnceWith('intrnt_bkng_err', failure);
});
