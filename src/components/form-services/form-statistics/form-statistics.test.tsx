/*
 * Checks the labels and params that the two statistics hooks report, with a spy in place of the
 * sender, so nothing goes out.
 */
import { renderHook } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { toAmountAndUnit } from '@/components/form-model';
import { useDateTimeRadars } from './use-date-time-radars';
import { useFormRadarCallbacks } from './use-form-radar-callbacks';

function renderCallbacks(mode: string | null) {
  const send = vi.fn();
  const { result } = renderHook(() => ({
    ...useFormRadarCallbacks(mode, send),
    ...useDateTimeRadars(mode, send),
  }));
  // Takes the first argument of each call, the report itself, in the order of sending.
  return { radars: result.current, getSent: () => send.mock.calls.map(([radar]) => radar) };
}

// These cases want the largest unit that divides the time evenly: 5400 seconds are one and a half
// hours and stay 90 minutes, while 1,209,600 are 14 days and become 2 weeks.
it.each([
  [0, { mins: 0 }],
  [5400, { mins: 90 }],
  [3600, { hours: 1 }],
  [172_800, { days: 2 }],
  [1_209_600, { weeks: 2 }],
])('a reminder %i seconds ahead is reported as %o', (seconds, i) => {
  const { radars, getSent } = renderCallbacks('create');
  const { amount, unit } = toAmountAndUnit(seconds);
  radars.changeReminderInterval(amount, unit);
  expect(getSent()).toEqual([{ label: 'create_reminder-time', params: { i } }]);
});

it('names every form but a new event\'s "edit", and a call link after neither', () => {
  const { radars, getSent } = renderCallbacks(null);
  radars.clickLocationCommon();
  radars.openAttach('PDF');
  radars.callCreateClick('zuntal');
  expect(getSent()).toEqual([
    { label: 'edit_click_meeting_place' },
    { label: 'edit_click_attach_pdf' },
    { label: 'create_call_click', params: { i: 'zuntal' } },
    { label: 'new_form_create_call_click' },
  ]);
});

it('reports an end only when it lies a day after the start', () => {
  const { radars, getSent } = renderCallbacks('create');
  radars.clickNext24Hours(new Date(2027, 0, 5, 10), new Date(2027, 0, 6, 11));
  // Exactly 24 hours on; the pair before is 25 hours apart and must add no report.
  radars.clickNext24Hours(new Date(2027, 0, 5, 10), new Date(2027, 0, 6, 10));
  expect(getSent()).toEqual([{ label: 'create_click_next-24-hours' }]);
});
