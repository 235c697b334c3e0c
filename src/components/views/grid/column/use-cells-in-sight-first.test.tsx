/*
 * Renders the hook through one turn of the day and records how many cells each render returns,
 * over a column of 48 half-hour cards and a mocked container box.
 */
import { renderHook } from '@testing-library/react';
import { range } from 'es-toolkit';
import { expect, it, vi } from 'vitest';
import { type CalendarDate, makeDay, toClockDate } from '@/foundation/dates';
import { placeEventsInColumns } from '../packing/pack-events-into-columns';
import { useCellsInSightFirst } from './use-cells-in-sight-first';

function fillWithHalfHours(day: CalendarDate) {
  const at = (step: number) => toClockDate(day, step * 30);
  const events = range(48).map((step) => ({ from: at(step), to: at(step + 1) }));
  return placeEventsInColumns(events, day, 15).flat();
}

it('draws the cards on the screen first only when the day turns, and the rest right after', () => {
  const container = document.createElement('div');
  // The screen shows 06:15 to 12:15.
  const height = window.innerHeight * 4;
  // The screen is a quarter of the column, six hours, and starts at 6.25 / 24 of it. Cards
  // starting from 06:00 to 12:00 overlap it, which makes 13.
  vi.spyOn(container, 'getBoundingClientRect').mockReturnValue(
    new DOMRect(0, (-height * 6.25) / 24, 300, height),
  );
  const drawn: number[] = [];
  const { rerender } = renderHook(
    (day) => drawn.push(useCellsInSightFirst(fillWithHalfHours(day), day, { current: container }).length),
    { initialProps: makeDay(2027, 3, 3) },
  );

  rerender(makeDay(2027, 3, 4));
  // The server's answer for the same day must not take cards away for a frame.
  rerender(makeDay(2027, 3, 4));
  // In order: first render, turn of the day, deferred render that catches up, same day again.
  expect(drawn).toEqual([48, 13, 48, 48]);
});
