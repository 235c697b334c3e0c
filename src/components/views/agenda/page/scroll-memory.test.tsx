/*
 * Checks that the scroll memory tells the list's own moves from the user's. A fake scroll element
 * reads its measures from plain objects, so the test can resize the list and move the day between
 * calls. The position placed last is kept in a module, so each step builds on the one before and
 * their order matters.
 */
import { expect, it } from 'vitest';
import { makeDay } from '@/foundation/dates';
import { SCROLL_ELEMENT_ID } from '@/ui/screen';
import { getAgendaScrollMemory } from './scroll-memory';
import { scrollToPosition } from './scroll-to-position';

it("takes the list's own way to the chosen day for nobody's choice, though more events come before it is told", () => {
  const viewDate = makeDay(2027, 3, 25);
  const day = { offsetTop: 400 };
  const list = { scrollTop: 0, scrollHeight: 700, clientHeight: 600 };
  // Stops at the end as a browser does: asked for 400, a list 700 high in a window of 600 gets to
  // 100.
  const scrollTo = ({ top }: { top: number }) => {
    list.scrollTop = Math.min(top, list.scrollHeight - list.clientHeight);
  };
  const element = Object.assign(document.createElement('div'), { id: SCROLL_ELEMENT_ID, scrollTo });
  for (const name of ['scrollTop', 'scrollHeight', 'clientHeight'] as const)
    Object.defineProperty(element, name, { get: () => list[name] });
  document.body.append(element);
  const block = Object.defineProperty(document.createElement('div'), 'offsetTop', {
    get: () => day.offsetTop,
  });
  const memory = getAgendaScrollMemory(viewDate, { current: new Map([[viewDate, block]]) });

  // The second call stops the retry in the next frame. The list stands at 100, and that is the
  // mark the coming scroll is compared with.
  scrollToPosition(memory.position)();
  list.scrollHeight = 2000;
  day.offsetTop = 800;
  memory.saveScrollPosition();
  expect(memory).toMatchObject({ isChosen: false, position: 800 });

  // Events go, and the browser takes the list back to its new end.
  scrollToPosition(memory.position)();
  // The list was put at 800, but its end is now 1300 - 600 = 700. The smaller of the two equals
  // scrollTop, so this is no choice of the user's.
  list.scrollHeight = 1300;
  list.scrollTop = 700;
  memory.saveScrollPosition();
  expect(memory.isChosen).toBe(false);

  // Far from the expected 700, so this one is taken for the user's and saved.
  list.scrollTop = 300;
  memory.saveScrollPosition();
  expect(memory).toMatchObject({ isChosen: true, position: 300 });
  element.remove();
});
