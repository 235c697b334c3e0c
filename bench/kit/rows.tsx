/*
 * Puts a function on the window that mounts a thousand rows of the named kind, times it and clears
 * the page again, so that calls can follow one another in the same page.
 */
import type { ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { Tappable } from '../../src/kit';

declare global {
  interface Window {
    /** Time until the browser has laid the list out, in milliseconds. */
    mountRows: (name: string) => number;
  }
}

const titles = Array.from({ length: 1000 }, (_, index) => `Событие ${index + 1}`);
const open = () => {};

const rows: Record<string, (title: string) => ReactNode> = {
  buttons: (title) => (
    <button type="button" onClick={open}>
      {title}
    </button>
  ),
  tappables: (title) => <Tappable onClick={open}>{title}</Tappable>,
};

window.mountRows = (name) => {
  const list = document.body.appendChild(document.createElement('ul'));
  const root = createRoot(list);
  const start = performance.now();
  // Without flushSync, render would only schedule the work and the clock would stop too early.
  flushSync(() => root.render(titles.map((title) => <li key={title}>{rows[name]?.(title)}</li>)));
  // Reading the box forces the layout into the measured time.
  list.getBoundingClientRect();
  const duration = performance.now() - start;
  root.unmount();
  list.remove();
  return duration;
};
