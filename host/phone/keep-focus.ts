import type { MouseEvent } from 'react';

/** A phone's own buttons leave the focus in the web view, where an open list would close without it. */
export function keepFocus(event: MouseEvent): void {
  event.preventDefault();
}
