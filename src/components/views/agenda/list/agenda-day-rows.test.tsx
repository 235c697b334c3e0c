/*
 * Checks that a row which throws while drawing is replaced by an error note, that its neighbours
 * stay, and that it recovers once its data changes. The day goes through the real entry builder
 * and the real rows; the failure comes from a test id callback that throws for one title.
 */
import { fireEvent } from '@testing-library/react';
import { useState } from 'react';
import { expect, it, vi } from 'vitest';
import type { RowEvent } from '@/client/agenda-rows';
import { makeDay } from '@/foundation/dates';
import { renderScreen } from '@/shell/testing/render-screen';

it('an event that cannot be drawn hides no other, and shows as soon as it can be', async () => {
  // React logs errors caught by a boundary, and here one is expected.
  vi.spyOn(console, 'error').mockReturnValue();
  const { container } = await renderScreen(async () => {
    const [{ AgendaDayRows }, { buildDayEntries }, { NEW_EVENT_TEMPLATE }] = await Promise.all([
      import('./agenda-day-rows'),
      import('../data/build-day-entries'),
      import('@/components/event-services'),
    ]);
    const build = (title: string) => {
      // The index serves as uid, so "Odd" and "Lunch" share a row key. The boundary therefore
      // stays mounted, and recovery has to come from its changed subject.
      const events = ['Tea', title, 'Supper'].map(
        (name, index): RowEvent => ({
          ...NEW_EVENT_TEMPLATE,
          uid: String(index),
          title: name,
          from: new Date(2100, 2, 17, 13 + index),
          to: new Date(2100, 2, 17, 14 + index),
        }),
      );
      // `Date` counts months from zero, so its 2 is the same March as the 3 here.
      const day = makeDay(2100, 3, 17);
      return buildDayEntries(events, { from: day, to: day }, 'me@korvalo.example');
    };
    const options = {
      eventTestId({ title }: { title: string }) {
        if (title === 'Odd') throw new Error('This one cannot be drawn');
        return title;
      },
      fullDayEventTestId: () => '',
      onEventClick: () => undefined,
      onFullDayEventClick: () => undefined,
      reactButtons: () => null,
      onCallClick: () => () => undefined,
    };
    function Day() {
      const [[day], setDays] = useState(() => build('Odd'));
      return (
        <>
          <button type="button" onClick={() => setDays(build('Lunch'))} />
          {day && <AgendaDayRows day={day} options={options} />}
        </>
      );
    }
    return <Day />;
  });
  const readRows = () => [...container.querySelectorAll('li')].map((row) => row.textContent);

  expect(readRows()).toEqual([
    expect.stringContaining('Tea'),
    'Что-то пошло не так!',
    expect.stringContaining('Supper'),
  ]);
  // The test's own button stands before the rows, so it is the first match.
  const button = container.querySelector('button');
  if (button) fireEvent.click(button);
  expect(readRows()[1]).toContain('Lunch');
});
