import { type ClipboardEvent, type KeyboardEvent, useEffect, useRef, useState } from 'react';
import type { FormAttendee } from '@/components/form-model';
import { flagError } from '@/components/form-services';
import { EventFormError } from '@/config';
import { MANUAL_SCROLL_TO_ATTENDEES, MANUAL_SCROLL_TO_ATTENDEES_TIMEOUT } from '@/config/constants';
import { useLatestCallback } from '@/foundation/state/react';
import { normalizeEmail } from '@/foundation/text';
import { queueScroll } from '@/ui/screen';
import { holdsAddress } from '../contacts/parse-address';
import { findUnreadAddresses, findUnreadNames, splitAddressList } from '../contacts/split-address-list';
import type { AttendeesSelectProps } from './attendees-select-props';
import { useDisplayState } from './use-display-state';
import { useOptionNavigation } from './use-option-navigation';

/** Of a pasted text without addresses. Nobody's name is longer, and laying out a book in one line holds the page. */
const MAX_SEARCH_LENGTH = 1000;

/** What taps, keys and pastes do to the picker. */
export function useAttendeesSelectState(props: AttendeesSelectProps, isShortList: boolean) {
  const { inputValue, selected, scrollableRef } = props;
  const display = useDisplayState(props, isShortList);
  const { state, moveTo, inputRef, overlayRef } = display;
  // A question over the form has the focus, and would have the suggestions over itself.
  const [hasFocus, setHasFocus] = useState(false);
  const [refusedText, setRefusedText] = useState('');
  // It keeps the form from being saved, and nothing else would say why. A name finds people while the input has the
  // focus; left behind, it stands for somebody whom nobody invites.
  const isRefused =
    inputValue.trim() !== '' && inputValue === refusedText && (!hasFocus || holdsAddress(inputValue));

  const isInviting = state === 'inviteFocused' && hasFocus && Boolean(props.allowToAdd);
  // Whoever is chosen takes the place of the text, and with it of the people whom it still names.
  const isOverlayOpen = isInviting && !isRefused && props.options.length > 0;
  // The address book may know somebody by a part of the text, and the rest names others.
  const choose = useLatestCallback((option: FormAttendee) => {
    const isOther = (email: string) =>
      !normalizeEmail(option.email).includes(normalizeEmail(email).split('@')[0] ?? '');
    const others = splitAddressList(inputValue).filter(isOther);
    const unread = findUnreadAddresses(inputValue).filter(isOther).join(', ');
    setRefusedText(unread);
    if (others.length > 0) props.onEmailsBatchSelect(others, unread);
    props.onAutocompleteOptionSelect(option, unread);
  });
  const navigation = useOptionNavigation({
    options: isOverlayOpen ? props.options : [],
    overlayRef,
    scrollableRef,
    onSelect: choose,
  });

  // The suggestions open downwards, and every chosen person pushes them further under the form's footer.
  const rowsAbove = isOverlayOpen ? selected.length + 1 : 0;
  useEffect(() => {
    const [element, scrollingParent] = [inputRef.current, scrollableRef?.current];
    if (!rowsAbove || !element || !scrollingParent) return;
    // Over a keyboard there may be less room than they take; "nearest" could then bring the end of it, without the input.
    const room = element.offsetHeight + Number.parseFloat(getComputedStyle(element).scrollMarginBottom);
    const block = room > scrollingParent.clientHeight ? 'start' : 'nearest';
    void queueScroll({ element, scrollingParent, method: 'scrollIntoView', options: { block } });
  }, [rowsAbove, inputRef, scrollableRef]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the best match for another text stands first, out of sight if the list was left scrolled.
  useEffect(() => {
    if (overlayRef.current) overlayRef.current.scrollTop = 0;
  }, [inputValue, overlayRef]);

  const scrollTimer = useRef<number>(undefined);
  const cancelFocusScroll = useLatestCallback(() => window.clearTimeout(scrollTimer.current));
  useEffect(() => cancelFocusScroll, [cancelFocusScroll]);

  /** True when addresses were taken. What is pasted may be any text, and not every word of it a guest. */
  function commit(text: string, isTyped = true): boolean {
    // The people are loading anew, or have not loaded: the text waits for them.
    if (!props.allowToAdd) return false;
    const emails = splitAddressList(text.trim());
    const [first] = emails;
    // Whoever has pasted a list must not believe that these are invited, too.
    const leftOver = [...findUnreadAddresses(text), ...(isTyped ? findUnreadNames(text) : [])];
    const unread = first ? leftOver.join(', ') : text;
    setRefusedText(unread);
    if (!first) return false;
    // The tap on "save" has taken the focus, and comes before the input is drawn without them.
    if (!unread) props.setErrors?.(flagError(EventFormError.VIRTUAL_EVENT_EXIST, false));
    if (emails.length === 1) props.onEmailSelect(first, unread);
    else props.onEmailsBatchSelect(emails, unread);
    return true;
  }

  const commitWaiting = useLatestCallback(() => {
    if (!hasFocus) commit(inputValue);
  });
  useEffect(() => {
    if (props.allowToAdd) commitWaiting();
  }, [props.allowToAdd, commitWaiting]);

  function deleteLast(): void {
    const last = selected[selected.length - 1];
    if (inputValue.trim() || !last?.isVirtual || !(props.allowToDelete || last.isEditable)) return;
    props.onDeleteAttendee(last);
    moveTo('inviteFocused');
  }

  const onKeyDown = useLatestCallback((event: KeyboardEvent) => {
    // Enter on a suggestion means that person, not also the half-typed address that found them.
    if (navigation.handleKey(event)) return;
    if (event.key === 'Enter') commit(inputValue);
    if (event.key === 'Backspace' && props.allowToDeleteLastSelectedOnBackspace) deleteLast();
  });

  const onChange = useLatestCallback((text: string) => {
    // From here on Enter means what is typed.
    navigation.turnOff();
    props.onInputValueChange(text);
  });

  const onPaste = useLatestCallback((event: ClipboardEvent) => {
    navigation.turnOff();
    // What has an address already is being corrected. A name that found nobody is only in front of the pasted one.
    if (inputValue.includes('@')) return;
    const text = event.clipboardData.getData('Text');
    if (commit(inputValue ? `${inputValue} ${text}` : text, false)) return event.preventDefault();
    if (inputValue || text.length <= MAX_SEARCH_LENGTH) return;
    event.preventDefault();
    props.onInputValueChange(text.slice(0, MAX_SEARCH_LENGTH));
  });

  const onFocus = useLatestCallback(() => {
    setHasFocus(true);
    moveTo('inviteFocused');
    cancelFocusScroll();
    const [element, scrollingParent] = [inputRef.current, scrollableRef?.current];
    if (!MANUAL_SCROLL_TO_ATTENDEES || !element || !scrollingParent) return;
    const options = { block: 'start', behavior: 'smooth' } as const;
    scrollTimer.current = window.setTimeout(
      () => void queueScroll({ element, scrollingParent, method: 'scrollIntoView', options }),
      MANUAL_SCROLL_TO_ATTENDEES_TIMEOUT,
    );
  });

  const onBlur = useLatestCallback(() => {
    setHasFocus(false);
    cancelFocusScroll();
    commit(inputValue);
    navigation.turnOff();
  });

  const onOptionClick = useLatestCallback((option: FormAttendee) => {
    moveTo('inviteFocused');
    choose(option);
  });

  const onDelete = useLatestCallback((attendee: FormAttendee) => {
    // The pressed button goes away with its chip, and the focus must not.
    display.containerRef.current?.focus({ preventScroll: true });
    moveTo(selected.length === 1 ? 'inviteFocused' : 'selected');
    props.onDeleteAttendee(attendee);
  });

  return {
    ...display,
    isOverlayOpen,
    isRefused,
    highlighted: navigation.highlighted,
    inputHandlers: { onChange, onKeyDown, onPaste, onFocus, onBlur },
    onOptionClick,
    onDelete,
  };
}
