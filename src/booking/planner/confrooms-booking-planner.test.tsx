/*
 * Runs the planner and its request layer against a fake axios adapter, to see how they batch, fail
 * and recover. serve sets the adapter, renderPlanner mounts the planner with stub listeners, and
 * the failure tests push a fake clock forward so that repeated requests take no real minutes. They
 * also share one query client, which is emptied before each of them.
 */
import { focusManager } from '@tanstack/react-query';
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import axios from 'axios';
import { afterEach, beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { bookingQueryClient } from '../api/booking-query-client';
import { createBookingRequests } from '../api/create-booking-requests';
import { createHttpClient } from '../api/create-http-client';
import { ConfroomsBookingPlanner } from './confrooms-booking-planner';

/**
 * The answer is worked out anew for each request, so a test can change its variable and the next
 * request sees it. An answer that throws rejects the request.
 */
function serve(answer: (path: string, body: string) => unknown): void {
  axios.defaults.adapter = async (config) => {
    const data = JSON.stringify(answer(config.url ?? '', config.data));
    return { data, status: 200, statusText: '', headers: {}, config };
  };
}

it('asks for overlaps ten rooms at a time', async () => {
  const sizes: number[] = [];
  serve((_path, body) => {
    const ids: number[] = JSON.parse(body).confroom_ids;
    sizes.push(ids.length);
    return { overlaps: Object.fromEntries(ids.map((id) => [id, { confroom_id: id, status: 'free' }])) };
  });
  const ids = Array.from({ length: 21 }, (_each, index) => index + 1);
  const overlaps = await createBookingRequests(createHttpClient({})).fetchOverlapsInBatches(ids, {
    repeats: [],
  });
  expect(sizes).toEqual([10, 10, 1]);
  // Integer keys are listed in ascending order, so this proves that no room was lost, not that the
  // batches came back in turn.
  expect(Object.values(overlaps).map(({ confroomId }) => confroomId)).toEqual(ids);
});

/**
 * The fallback shows resetError as a button: finding it proves that the boundary caught an error,
 * and clicking it resets the boundary.
 */
function renderPlanner(onConfroomsEnabledFetchError = vi.fn()): void {
  const ignore = vi.fn();
  render(
    <ConfroomsBookingPlanner
      isOpen
      isPlannerOpen
      from={new Date()}
      to={new Date()}
      confrooms={[]}
      attendees={[]}
      fallback={({ resetError }) => (
        <button type="button" onClick={resetError}>
          Ещё раз
        </button>
      )}
      onFromChange={ignore}
      onToChange={ignore}
      onConfroomsChange={ignore}
      onConfroomsEnabledChange={ignore}
      onConfroomsEnabledFetchError={onConfroomsEnabledFetchError}
      onConfroomsEnabledLoadingChange={ignore}
      onBookingsFetchSuccess={ignore}
      onBookingsFetchError={ignore}
      onBookingsLoadingChange={ignore}
      onOverlapsChange={ignore}
      onOverlapsFetchError={ignore}
      onOverlapsLoadingChange={ignore}
    />,
  );
}

describe('after a failure', () => {
  const offices = [{ id: 1, name: 'Башня' }];

  beforeEach(() => {
    bookingQueryClient.clear();
    // The fake clock also runs along with the real one, or the polling inside findByText would
    // stall.
    vi.useFakeTimers({ shouldAdvanceTime: true });
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    // The browser says it is offline while the adapter answers: requests are expected to go out
    // regardless.
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  });
  afterEach(() => void vi.useRealTimers());

  it('asks for the offices again when that is reset', async () => {
    // This lets the gate open but holds no offices, and that brings up the fallback.
    let answer: object = { confrooms_enabled: true };
    serve(() => answer);
    renderPlanner();
    const retry = await screen.findByText('Ещё раз');
    answer = { offices, locations: [] };
    fireEvent.click(retry);
    expect(await screen.findAllByText('Башня')).not.toHaveLength(0);
  });

  it('comes back by itself, step by step', async () => {
    const answer: Record<string, unknown> = {};
    serve(() => answer);
    renderPlanner();
    await vi.advanceTimersByTimeAsync(15_000);
    answer.confrooms_enabled = true;
    await vi.advanceTimersByTimeAsync(10_000);
    expect(await screen.findByText('Ещё раз')).toBeDefined();
    await vi.advanceTimersByTimeAsync(600_000);
    // The object that serve returns is filled in place, so the next repeated request gets the
    // offices without any click.
    Object.assign(answer, { offices, locations: [] });
    await vi.advanceTimersByTimeAsync(10_000);
    expect(await screen.findAllByText('Башня')).not.toHaveLength(0);
  });

  it('soon says that nobody can tell whether there are rooms, though it goes on asking', async () => {
    const lost = new axios.AxiosError('Network Error');
    let isLost = true;
    serve(() => {
      if (isLost) throw lost;
      return { confrooms_enabled: true, offices, locations: [] };
    });
    const onFailure = vi.fn();
    renderPlanner(onFailure);
    await vi.advanceTimersByTimeAsync(2000);
    // Exactly one report is expected in these two seconds, however many requests have failed.
    expect(onFailure.mock.calls).toEqual([[lost]]);
    isLost = false;
    await vi.advanceTimersByTimeAsync(10_000);
    expect(onFailure).toHaveBeenLastCalledWith(null);
  });

  it('asks anew when it was left in a tunnel, and its page was covered by another', async () => {
    onTestFinished(() => focusManager.setFocused(undefined));
    axios.defaults.adapter = async () => Promise.reject(new axios.AxiosError('Network Error'));
    renderPlanner();
    await vi.advanceTimersByTimeAsync(100);
    cleanup();
    // TanStack Query pauses retries while the page has no focus, so the failed query may still be
    // waiting in the shared client when the second planner mounts.
    focusManager.setFocused(false);
    await vi.advanceTimersByTimeAsync(3000);
    serve(() => ({ confrooms_enabled: true, offices, locations: [] }));
    focusManager.setFocused(true);
    renderPlanner();
    await vi.advanceTimersByTimeAsync(10_000);
    expect(await screen.findAllByText('Башня')).not.toHaveLength(0);
  });
});
