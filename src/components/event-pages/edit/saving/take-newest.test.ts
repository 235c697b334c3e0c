/*
 * Checks that takeNewest stops waiting for an import that never settles, and leaves the rooms
 * chosen in the form as they are.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { getDefaultEventFormState, OpenEvent } from '@/components/form-model';
import { takeNewest } from './take-newest';

vi.mock('../../rooms/planner/confrooms-booking-planner', () => new Promise(() => undefined));

afterEach(() => vi.useRealTimers());

it('lets a save with other rooms go out when the code that asks for them never comes', async () => {
  vi.useFakeTimers();
  const form = new OpenEvent(getDefaultEventFormState());
  form.change((state) => ({ ...state, confrooms: ['1'] }));
  const taken = takeNewest({ query: vi.fn() }, form);
  // Longer than the 30 seconds that takeNewest waits for the import, so its timeout has fired.
  await vi.advanceTimersByTimeAsync(60_000);
  await taken;
  expect(form.getShown().confrooms).toEqual(['1']);
});
