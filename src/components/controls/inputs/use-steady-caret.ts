import { type RefObject, useLayoutEffect, useRef } from 'react';

/** Where the caret belongs after a text has changed somewhere before, behind or around it. */
function moveCaret(before: string, after: string, caret: number): number {
  let same = 0;
  while (same < caret && before[same] === after[same]) same++;
  if (same === caret) return caret;
  const isTailKept = after.endsWith(before.slice(caret));
  return isTailKept ? after.length - (before.length - caret) : Math.min(caret, after.length);
}

/** A text that changes under somebody's hands, as when a call's link comes, would send the caret to its end. */
export function useSteadyCaret(field: RefObject<HTMLTextAreaElement | null>, value: string) {
  const last = useRef({ value, caret: 0 });

  // After every drawing: when the owner takes nothing of what was typed, the value is the same as before.
  useLayoutEffect(() => {
    const { value: before, caret } = last.current;
    if (before === value) return;
    const moved = moveCaret(before, value, caret);
    last.current = { value, caret: moved };
    if (field.current === document.activeElement) field.current?.setSelectionRange(moved, moved);
  });

  /** For each event after which the caret may stand elsewhere. */
  return (element: HTMLTextAreaElement) => {
    last.current = { value: element.value, caret: element.selectionEnd };
  };
}
