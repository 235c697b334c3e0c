/*
 * Draws a whole day column with real cards and checks what a user meets: labels and texts, clicks,
 * dragging and the hint for a new event. Touch support and the number of hints already shown are
 * faked through one shared object that tests set before drawing. Tests that need positions give
 * every element the same rectangle after drawing and then send mouse events.
 */
import { act, fireEvent, screen } from '@testing-library/react';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { renderScreen } from '@/shell/testing/render-screen';
import type { GridEventProps } from '../cards/grid-event-props';
// Loaded on demand; compiling it must not count against a test's time.
import '../drag/editable-cells';
import type { GridEventData } from '../grid-event-data';
import { at, DAY, makeEvent } from '../testing/sample-day';
import type { GridDayColumnProps } from './grid-day-column-props';

/**
 * `vi.mock` factories are moved above the imports, so the state they read must be hoisted as well.
 */
const world = vi.hoisted(() => ({ hasTouch: false, hoverShows: 0 }));
vi.mock('@/config/app-environment/platform-checks', async (original) => ({
  ...(await original<object>()),
  // Read at each call, not once at import, so a test can switch it.
  hasTouchSupport: () => world.hasTouch,
}));
vi.mock('@/config/helper-flags', async (original) => ({
  ...(await original<object>()),
  getMailFlags: async () => ({ get: () => ({ getCount: () => world.hoverShows }) }),
}));

afterEach(() => {
  // Changes the object in place because the mocks hold on to it; a new object would never reach
  // them.
  Object.assign(world, { hasTouch: false, hoverShows: 0 });
  vi.useRealTimers();
});

interface Setup {
  column?: Partial<GridDayColumnProps>;
  card?: Partial<GridEventProps>;
  flags?: Record<string, unknown>;
}

/**
 * `column` and `card` are spread last and so override any default here, `isTouch` and the handlers
 * included.
 */
async function drawColumn(events: GridEventData[], { column, card, flags }: Setup = {}) {
  const onClick = vi.fn();
  const onFreeTimeClick = vi.fn();
  await renderScreen(
    async () => {
      const { GridDayColumn, GridEvent } = await import('..');
      return (
        <GridDayColumn
          day={DAY}
          dayNumber={3}
          intervals={events}
          currentTime={at('12:00')}
          cellMinHeightMinutes={15}
          freeClickIntervalLengthMinutes={30}
          cellView={(cell) => <GridEvent cell={cell} columnDay={DAY} isTouch onClick={onClick} {...card} />}
          onFreeTimeClick={onFreeTimeClick}
          {...column}
        />
      );
    },
    { flags },
  );
  // The cells for a mouse are a lazy component. Without this wait a test could still meet the
  // plain cells, which have no handles and do not drag.
  await act(() => vi.dynamicImportSettled());
  // Searches the document at every call, so a test can ask again after each step.
  const find = (role: string) => [...document.querySelectorAll<HTMLElement>(`[data-role="${role}"]`)];
  return { onClick, onFreeTimeClick, find };
}

/**
 * Column and card share this one rectangle, both starting at 0, 0, so positions in the tests are
 * plain distances from the corner.
 */
function placeEverything(width: number, height: number): void {
  const rect = { x: 0, y: 0, left: 0, top: 0, right: width, bottom: height, width, height, toJSON: () => '' };
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(rect);
  vi.spyOn(Element.prototype, 'clientWidth', 'get').mockReturnValue(width);
}

describe('a card', () => {
  it('reads as a sentence, and shows its times only where there can be room', async () => {
    // Only `Date` is faked; real timers are still needed for the asynchronous drawing.
    vi.useFakeTimers({ now: at('12:00'), toFake: ['Date'] });
    // The cards show 25, 30, 60 and 60 minutes in this day. D ends at 31:40, which is 07:40 on the
    // next day, so its label names both dates while its visible text has only the clock times.
    const events = [
      makeEvent('A 09:00 09:25', { title: ' ' }),
      makeEvent('B 10:00 10:30'),
      makeEvent('C 11:00 12:00', { status: 'NEEDS_ACTION' }),
      makeEvent('D 23:00 31:40'),
    ];
    const { find } = await drawColumn(events);
    expect(find('event').map((card) => [card.getAttribute('aria-label'), card.textContent])).toEqual([
      ['Без названия, 09:00 – 09:25', 'Без названия'],
      ['B, 10:00 – 10:30', 'B'],
      ['C, 11:00 – 12:00, без ответа', 'C11:00 – 12:00'],
      ['D, 17 марта 23:00 – 18 марта 07:40', 'D23:00 – 07:40'],
    ]);
  });

  // A card that is being saved ignores the click, but must still keep it from the column, or a new
  // event would be proposed beneath it.
  it.each([
    [false, 1],
    [true, 0],
  ])('keeps a tap from the column (being saved: %s)', async (isUpdating, opened) => {
    const { onClick, onFreeTimeClick } = await drawColumn([makeEvent('A 09:00 10:00')], {
      card: { isUpdating },
    });
    fireEvent.click(screen.getByRole('button'));
    expect(onClick).toHaveBeenCalledTimes(opened);
    expect(onFreeTimeClick).not.toHaveBeenCalled();
  });

  it('in another product leads with its calendar and adds title and times as it grows', async () => {
    const calendar = { uid: 'c', color: '', title: 'Уроки' };
    // Lengths of 45, 60 and 90 minutes, one for each step: calendar alone, then the title, then
    // the times.
    const events = ['A 09:00 09:45', 'B 10:00 11:00', 'C 12:00 13:30'].map((text) =>
      makeEvent(text, { calendar }),
    );
    const { find } = await drawColumn(events, {
      card: { isEmbeddedView: true },
      flags: { 'is-embedded': true },
    });
    expect(find('event').map((card) => card.textContent)).toEqual(['Уроки', 'УрокиB', 'УрокиC12:00 – 13:30']);
  });
});

describe('with a mouse', () => {
  // Only A and B are editable, hence the two resize handles expected below; C is there to show
  // that a card without the right does not drag.
  const events = [
    makeEvent('A 09:00 09:30', { isEditable: true }),
    makeEvent('B 10:00 10:25', { isEditable: true }),
    makeEvent('C 11:00 12:00'),
  ];
  const column = { isDndEnabled: true };

  // The press carries no coordinates and so counts as 0, 0, which makes `clientX` and `clientY`
  // the distance dragged. The move goes to the window, as a pointer may leave the card.
  function dragBy(card: HTMLElement | undefined, clientX: number, clientY: number): void {
    if (card) fireEvent.mouseDown(card);
    fireEvent.mouseMove(window, { clientX, clientY });
  }

  it('a card is followed by its preview, and the release does not open it', async () => {
    const { find, onClick } = await drawColumn(events, { column });
    expect(find('resize-handle')).toHaveLength(2);
    placeEverything(80, 30);
    const [card = document.body, , foreignCard] = find('event');

    dragBy(card, 30, 20);
    // The card is 80 by 30 and was moved by 30 and 20. The preview starts 4 px further left and 2
    // px higher than that, and is 8 px wider and 3 px taller than the card.
    expect(find('drag-preview')[0]?.style).toMatchObject({
      left: '26px',
      top: '18px',
      width: '88px',
      height: '33px',
    });
    // A browser sends a click after the release, and this one must not open the event.
    fireEvent.mouseUp(window);
    fireEvent.click(card);
    expect(onClick).not.toHaveBeenCalled();
    expect(find('drag-preview')).toEqual([]);

    // The click is swallowed only right after a drag. After a short real wait the next one opens
    // the event again.
    await new Promise((resolve) => setTimeout(resolve, 5));
    fireEvent.click(card);
    expect(onClick).toHaveBeenCalledOnce();

    dragBy(foreignCard, 30, 20);
    expect(find('drag-preview')).toEqual([]);
    // Ends the press so that no drag is left pending when the test is over.
    fireEvent.mouseUp(window);
  });

  it('nothing drags on a touch screen', async () => {
    // Must be set before drawing, because the column asks for touch support while it renders.
    world.hasTouch = true;
    const { find } = await drawColumn(events, { column });
    dragBy(find('event')[0], 30, 20);
    expect([...find('drag-preview'), ...find('resize-handle')]).toEqual([]);
  });

  // Each row gives a name, how often the hint was shown before, the width in pixels, the pointer's
  // time and the expected text. In the third row the pointer is at 10:20, and the event from 10:25
  // to 10:35 already reaches into the half hour from 10:00.
  it.each([
    ['free time', 0, 300, '08:10', 'Создать событие'],
    ['a narrow column', 0, 120, '08:10', 'Создать'],
    ['the half hour of a short event', 0, 300, '10:20', undefined],
    ['free time once the hint is used up', 3, 300, '08:10', undefined],
  ])('the hint over %s', async (_name, shows, width, clock, expected) => {
    world.hoverShows = shows;
    const { find } = await drawColumn([makeEvent('A 10:25 10:35')], {
      flags: { 'onboarding-hover-week-enabled': true },
    });
    // With a height of 1440 one pixel is one minute, so 08:10 lies at 490.
    placeEverything(width, 1440);
    // Faked only now, since `drawColumn` waits for real asynchronous work. The hint comes after a
    // delay, which the step of 100 ms below passes.
    vi.useFakeTimers();
    const cells = find('column')[0]?.firstElementChild ?? document.body;
    fireEvent.mouseMove(cells, { clientY: at(clock).getHours() * 60 + at(clock).getMinutes() });
    act(() => void vi.advanceTimersByTime(100));
    // Counts a hint only while its class does not say hidden, because the element may stay in the
    // document.
    const readHint = () => cells.querySelector('div[aria-hidden]:not([class*="hidden"])')?.textContent;
    expect(readHint()).toBe(expected);
    fireEvent.mouseLeave(cells);
    expect(readHint()).toBeUndefined();
  });
});
