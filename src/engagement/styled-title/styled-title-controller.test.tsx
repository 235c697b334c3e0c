/*
 * Drives a real controller and renderer through DOM events under fake timers, and reads the
 * outcome from the tooltip's text and the page's attributes. Each test starts with fresh markup
 * and a new controller, which is killed afterwards so that its document listeners don't reach into
 * the next test.
 */
import { fireEvent, screen } from '@testing-library/dom';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { StyledTitleController } from './styled-title-controller';
import { StyledTitleRenderer } from './styled-title-renderer';

let controller: StyledTitleController;
const getTooltip = () => screen.getByTestId('styled-title');

async function hover(text: string, forMs: number): Promise<string | null> {
  fireEvent.mouseOver(screen.getByText(text));
  await vi.advanceTimersByTimeAsync(forMs);
  return getTooltip().textContent;
}

beforeEach(() => {
  vi.useFakeTimers();
  document.body.innerHTML = `<p title="Week"><a title="Monday">first</a></p><a title="Tuesday">second</a>
    <a type="file" title="Choose">file</a>`;
  controller = new StyledTitleController({
    renderer: new StyledTitleRenderer({ rootElement: document.body }),
  });
  controller.setup();
});
afterEach(() => {
  controller.kill();
  vi.useRealTimers();
});

// The second hover of the same element doesn't restart the wait, so 399 + 1 reaches the default
// delay of 400.
it('waits for the first tooltip, and not for its neighbour', async () => {
  expect(await hover('first', 399)).toBe('');
  expect(await hover('first', 1)).toBe('Monday');
  expect(getTooltip().style.animation).toContain('styled-title-scaling');
  expect(await hover('second', 0)).toBe('Tuesday');
  expect(getTooltip().style.animation).toBe('');

  // Leaving opens the quick-switch span of 20 ms; once that is over, the full delay applies again.
  fireEvent.mouseLeave(screen.getByText('second'));
  await vi.advanceTimersByTimeAsync(20);
  expect(await hover('first', 399)).toBe('');
});

it('borrows the titles of the ancestors too, and gives them back when it ends', async () => {
  await hover('first', 400);
  expect(document.querySelector('p[title]')).toBeNull();
  controller.kill();
  expect(document.querySelector('p[title="Week"] > [title="Monday"]')).not.toBeNull();
});

// The controller returns before it moves the title or observes the attributes.
it('leaves a file input its own title, also one that changes', async () => {
  await hover('file', 400);
  screen.getByText('file').title = 'plan.pdf';
  expect(await hover('file', 400)).toBe('');
  expect(screen.getByText('file').title).toBe('plan.pdf');
});

it('hides on a scroll, and passes to an element drawn anew under the mouse', async () => {
  await hover('second', 400);
  fireEvent.scroll(document);
  expect(getTooltip().textContent).toBe('');

  fireEvent.mouseMove(document, { clientX: 10, clientY: 10 });
  const redrawn = Object.assign(document.createElement('a'), { title: 'Wednesday' });
  // The mouse at 10, 10 must lie strictly inside this box for the new element to count as hovered.
  redrawn.getBoundingClientRect = () => new DOMRect(0, 0, 40, 20);
  screen.getByText('second').replaceWith(redrawn);
  await vi.advanceTimersByTimeAsync(1);
  expect(getTooltip().textContent).toBe('Wednesday');
});

// The observer watches the children of `p`, not `p` itself, so only the next "mouseover" finds the
// target disconnected.
it('goes with the page that its element was on', async () => {
  expect(await hover('first', 400)).toBe('Monday');
  document.querySelector('p')?.remove();
  fireEvent.mouseOver(document.body);
  expect(getTooltip().textContent).toBe('');
});
