import { act, type ReactNode } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import { afterEach, vi } from 'vitest';

const roots = new Set<{ root: Root; host: HTMLElement }>();

afterEach(() => {
  for (const { root, host } of roots) {
    act(() => root.unmount());
    host.remove();
  }
  roots.clear();
});

/** Draws into the page until the test is over; the answer draws anew in the same place. */
export function draw(node: ReactNode): (next: ReactNode) => void {
  const host = document.body.appendChild(document.createElement('div'));
  const root = createRoot(host);
  roots.add({ root, host });
  const drawAgain = (next: ReactNode) => act(() => root.render(next));
  drawAgain(node);
  return drawAgain;
}

export function find(selector: string): HTMLElement {
  const element = document.querySelector<HTMLElement>(selector);
  if (!element) throw new Error(`Nothing matches ${selector}`);
  return element;
}

type Init = Partial<PointerEventInit & KeyboardEventInit>;

/** Events whose React names differ from those of the page: "pointerover" is heard as an entering, too. */
export function fire(target: string | Element, type: string, init: Init = {}): Event {
  const element = typeof target === 'string' ? find(target) : target;
  const EventClass = type.startsWith('key')
    ? KeyboardEvent
    : type.startsWith('pointer')
      ? PointerEvent
      : MouseEvent;
  const event = type.startsWith('animation')
    ? new Event(type, { bubbles: true })
    : new EventClass(type, { bubbles: true, cancelable: true, ...init });
  act(() => {
    element.dispatchEvent(event);
  });
  return event;
}

/** Lets the pretended clock run. */
export function wait(ms: number): void {
  act(() => {
    vi.advanceTimersByTime(ms);
  });
}
