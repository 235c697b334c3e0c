/*
 * Checks how a day is picked, through the text field and through the calendar icon, and how a day
 * string is joined to a time. The components are imported inside the renderScreen callback, not at
 * the top, so that their modules load after the screen's flags are given.
 */
import { fireEvent, screen } from '@testing-library/react';
import { userEvent } from '@testing-library/user-event';
import { useState } from 'react';
import { expect, it, vi } from 'vitest';
import { renderScreen } from '@/shell/testing/render-screen';
import type { DatePickerProps } from './date-picker';
import { parseIsoDay } from './parse-iso-day';

/**
 * Months count from zero: this is 5 March 2024, 15:30.
 */
const date = new Date(2024, 2, 5, 15, 30);
/**
 * Turns the date strip off, so the icon picks a date by itself instead of toggling the strip.
 */
const withoutStrip = { flags: { 'hide-date-picker-in-touch-views': true } };

async function drawPicker(props: Partial<DatePickerProps>) {
  await renderScreen(async () => {
    const { DatePicker } = await import('./date-picker');
    return <DatePicker date={date} {...props} />;
  });
  return screen.getByRole<HTMLInputElement>('textbox', { name: 'Дата' });
}

// From 31 January to 29 February: a date whose month is changed while its day is still 31 would
// roll over into March.
it('moves a date to another day at the same time', () => {
  expect(parseIsoDay(new Date(2023, 0, 31, 15, 30), '2024-02-29')).toEqual(new Date(2024, 1, 29, 15, 30));
  expect(() => parseIsoDay(date, '')).toThrow('Incorrect string passed');
});

// The field shows the placeholder, Monday 4 March, and not date, which is the 5th. The picked day
// arrives at midnight with the full-day mark, and the calendar is gone.
it('shows the last day of a full-day event, and hands on the picked one', async () => {
  const onChange = vi.fn();
  const field = await drawPicker({ fullDay: true, datePlaceholder: new Date(2024, 2, 4), onChange });
  expect(field.value).toBe('пн, 4 мар.');
  await userEvent.click(field);
  await userEvent.click(screen.getByText('12'));
  expect(onChange).toHaveBeenCalledExactlyOnceWith(new Date(2024, 2, 12), true);
  expect(screen.queryByText('12')).toBeNull();
});

// autoFocus would open the calendar at once, so both ways of opening are covered.
it('opens nothing while it is read-only', async () => {
  await userEvent.click(await drawPicker({ readOnly: true, autoFocus: true }));
  expect(screen.queryByText('12')).toBeNull();
});

// Two changes are fired, but the empty one names no day and must not reach the handler.
it('ignores a cleared native input', async () => {
  const onChange = vi.fn();
  await renderScreen(async () => {
    const { DayInCalendarIcon } = await import('./day-in-calendar-icon');
    return <DayInCalendarIcon viewDate={date} isNativeInput handleDayChangeNative={onChange} />;
  }, withoutStrip);
  for (const value of ['', '2024-04-01'])
    fireEvent.change(screen.getByLabelText('Выбрать дату'), { target: { value } });
  expect(onChange).toHaveBeenCalledOnce();
});

it('opens the panel at the day that the view has moved to', async () => {
  await renderScreen(async () => {
    const { DayInCalendarIcon } = await import('./day-in-calendar-icon');
    function View() {
      const [viewDate, setViewDate] = useState(date);
      return (
        <>
          <DayInCalendarIcon viewDate={viewDate} handleDayChangeWeb={setViewDate} />
          <button type="button" onClick={() => setViewDate(new Date(2024, 2, 20))}>
            Дальше
          </button>
        </>
      );
    }
    return <View />;
  }, withoutStrip);
  // Opens the panel, moves the view to the 20th with a button outside it, opens the panel again
  // and confirms. A panel that still remembered the 5th would bring the view back to it.
  for (const name of ['Выбрать дату', 'Дальше', 'Выбрать дату', 'Готово'])
    await userEvent.click(screen.getByRole('button', { name }));
  expect(screen.getByRole('button', { name: 'Выбрать дату' }).textContent).toContain('20');
});
