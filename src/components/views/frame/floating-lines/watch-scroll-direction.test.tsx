/*
 * Plays scrolls by the user and by the page on a container that appears after the watching began,
 * and checks which direction is reported, if any.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { SCROLL_ELEMENT_ID, setProgrammaticScroll } from '@/ui/screen';
import { SCROLLER_RENDERED_EVENT, watchScrollDirection } from './watch-scroll-direction';

it('hears only what the user has scrolled, in a container that comes later', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const onScrolled = vi.fn();
  // Bound first, it hears each scroll first and clears the page's mark; the second watcher must
  // still know that scroll as the page's own.
  const stopOther = watchScrollDirection(undefined, vi.fn());
  const stop = watchScrollDirection(undefined, onScrolled);

  const scroller = document.body.appendChild(
    Object.assign(document.createElement('div'), { id: SCROLL_ELEMENT_ID }),
  );
  const contentHeight = vi.spyOn(scroller, 'scrollHeight', 'get').mockReturnValue(2000);
  window.dispatchEvent(new Event(SCROLLER_RENDERED_EVENT));

  function scrollBy(pixels: number): boolean | undefined {
    onScrolled.mockClear();
    scroller.scrollTop += pixels;
    scroller.dispatchEvent(new Event('scroll'));
    // Lets the debounce run out.
    vi.advanceTimersByTime(100);
    return onScrolled.mock.lastCall?.[0];
  }

  // Two pixels are below the threshold of three.
  expect([2, 3, -3].map(scrollBy)).toEqual([undefined, true, false]);

  contentHeight.mockReturnValue(2500);
  // 500 moved minus 500 grown leaves 0.
  expect(scrollBy(500)).toBeUndefined();

  setProgrammaticScroll(true);
  expect([200, 10].map(scrollBy)).toEqual([undefined, true]);

  // To a place in a longer list, which has just come.
  contentHeight.mockReturnValue(9000);
  setProgrammaticScroll(true);
  // Taken for the user's, this would be 5000 - 6500 = -1500, a scroll up.
  expect(scrollBy(5000)).toBeUndefined();

  // A finger right behind the page's own scroll.
  setProgrammaticScroll(true);
  scroller.scrollTop += 200;
  scroller.dispatchEvent(new Event('scroll'));
  // Judged together, both moves would give +190, down.
  expect(scrollBy(-10)).toBe(false);

  stop();
  stopOther();
  expect(scrollBy(10)).toBeUndefined();
});
