/*
 * Keeps how far the picker is open and the refs of its parts. Clicks, Enter, Tab and the autofocus
 * all end in moveTo, which tells the caller, sets the state and places the focus. Two listeners on
 * the document close the picker when a click or the focus lands outside both the root and the
 * suggestions.
 */
import { type KeyboardEvent, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { listen } from '@/foundation/functions';
import { useLatestCallback } from '@/foundation/state/react';
import type { AttendeesSelectProps, AttendeesSelectState } from './attendees-select-props';

/** How far the picker is open, and what opens and closes it. */
export function useDisplayState(props: AttendeesSelectProps, isShortList: boolean) {
  const [state, setState] = useState<AttendeesSelectState>('initial');
  const rootRef = useRef<HTMLDivElement>(null);
  const containerRef = useRef<HTMLDivElement>(null);
  const overlayRef = useRef<HTMLDivElement>(null);
  const inputRef = useRef<HTMLInputElement>(null);

  // The caller is told on every call, even if the state stays the same. An input that is not drawn
  // yet cannot take the focus here; the layout effect below gives it once it is.
  const moveTo = useLatestCallback((next: AttendeesSelectState) => {
    if (next === 'selected') props.onAttendeesOpen?.();
    if (next === 'initial') props.onAttendeesClose?.();
    setState(next);
    if (next === 'inviteFocused') inputRef.current?.focus();
  });

  const isInviting = state === 'inviteFocused' && props.allowToAdd;
  useLayoutEffect(() => {
    if (isInviting) inputRef.current?.focus();
  }, [isInviting]);

  const { needToAutofocus } = props;
  useEffect(() => {
    if (!needToAutofocus) return undefined;
    moveTo('selected');
    return () => moveTo('initial');
  }, [needToAutofocus, moveTo]);

  // The suggestions have a ref of their own, as in a portal they are not inside the root's
  // element.
  const closeIfOutside = useLatestCallback((target: EventTarget | null) => {
    const isInside =
      target instanceof Node && [rootRef, overlayRef].some((ref) => ref.current?.contains(target));
    if (!isInside && state !== 'initial') moveTo('initial');
  });
  // Runs on keyup, when Tab has already moved the focus. Landing on the collapsed container opens
  // it; landing anywhere else may close it.
  const followTab = useLatestCallback(() => {
    const isOpening = state === 'initial' && document.activeElement === containerRef.current;
    if (isOpening) moveTo(isShortList ? 'inviteFocused' : 'selected');
    else closeIfOutside(document.activeElement);
  });
  useEffect(() => {
    const onClick = ({ target }: MouseEvent) => {
      // The focus may scroll the form under the finger: the tap that opens the picker then ends beside it.
      if (!rootRef.current?.contains(document.activeElement)) closeIfOutside(target);
    };
    // While capturing: many controls keep their clicks to themselves.
    return listen(document, 'click', onClick, { capture: true });
  }, [closeIfOutside]);
  useEffect(() => listen(document, 'keyup', ({ key }) => key === 'Tab' && followTab()), [followTab]);

  // An input with text stays drawn in the collapsed picker, so it must be blurred explicitly. Its
  // blur handler also takes the typed addresses.
  function leave(): void {
    inputRef.current?.blur();
    moveTo('initial');
  }

  // In an expanded long list a click on the container changes nothing, so that chips can be
  // pressed without the input opening.
  function onContainerClick(): void {
    if (isShortList || state === 'inviteFocused') moveTo('inviteFocused');
    else if (state === 'initial') moveTo('selected');
  }

  // Enter pressed on a button or in the input inside bubbles up to here and is left alone. On the
  // container itself it goes one step further each time: collapsed, whole list, input.
  function onContainerKeyDown(event: KeyboardEvent): void {
    if (event.key !== 'Enter' || event.target !== event.currentTarget || state === 'inviteFocused') return;
    event.preventDefault();
    moveTo(state === 'initial' ? 'selected' : 'inviteFocused');
  }

  return {
    state,
    moveTo,
    leave,
    rootRef,
    containerRef,
    overlayRef,
    inputRef,
    onContainerClick,
    onContainerKeyDown,
  };
}
