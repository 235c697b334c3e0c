import { type KeyboardEvent, useRef, useState } from 'react';
import { normalizedKeyOf } from '../tappable/normalized-key';
import { useLatestCallback } from '../tappable/use-latest-callback';
import { findNextEnabledIndex, findPreviousEnabledIndex, type SelectOption } from './select-options';

export interface SelectListOptions {
  options: SelectOption[];
  selectedIndex: number;
  /** The field takes in text, spaces included. */
  isEditable: boolean;
  /** The id of an option's element. */
  getOptionId: (option: SelectOption) => string;
  onChoose: (option: SelectOption) => void;
  onOpen?: () => void;
  onClose?: () => void;
}

/** Whether the list is open, and which of its options the keyboard or the pointer stands on. */
export function useSelectList({
  options,
  selectedIndex,
  isEditable,
  getOptionId,
  onChoose,
  onOpen,
  onClose,
}: SelectListOptions) {
  const [isOpened, setIsOpened] = useState(false);
  // By value: a late answer of a search must not put another option under the highlight.
  const [focusedValue, setFocusedValue] = useState<SelectOption['value']>();
  const focusedIndex = options.findIndex(({ value }) => value === focusedValue);
  const setFocusedIndex = (index: number) => setFocusedValue(options[index]?.value);
  const scrollBox = useRef<HTMLElement>(null);
  const cutObserver = useRef<ResizeObserver>(undefined);
  const centreSelected = useLatestCallback(() => {
    const box = scrollBox.current;
    const selected = options[selectedIndex];
    const option = selected && findOption(box, getOptionId(selected));
    if (box && option) box.scrollTop = option.offsetTop - box.clientHeight / 2 + option.offsetHeight / 2;
  });
  // The list appears a moment after it was opened, with the chosen option in its middle.
  const setScrollBox = useLatestCallback((box: HTMLElement | null) => {
    scrollBox.current = box;
    centreSelected();
    cutObserver.current?.disconnect();
    cutObserver.current = box ? observeCuts(box, centreSelected) : undefined;
  });

  const open = () => {
    setIsOpened(true);
    setFocusedIndex(selectedIndex);
    onOpen?.();
  };
  const close = () => {
    if (!isOpened) return;
    setIsOpened(false);
    setFocusedIndex(-1);
    onClose?.();
  };
  const choose = (index: number) => {
    const option = options[index];
    if (!option || option.disabled) return;
    onChoose(option);
    close();
  };
  const moveTo = (index: number) => {
    const option = options[index];
    if (!option) return;
    setFocusedIndex(index);
    bringIntoView(scrollBox.current, getOptionId(option));
  };

  const onKeyDown = (event: KeyboardEvent) => {
    const key = normalizedKeyOf(event);
    const isListKey = key === 'ArrowDown' || key === 'ArrowUp' || key === 'Enter';
    // A key that works the list must not scroll the page or send the form as well.
    if (isListKey || (key === 'Escape' && isOpened) || (key === 'Space' && !isEditable))
      event.preventDefault();

    if (key === 'Escape') close();
    else if (key === 'ArrowDown' || key === 'ArrowUp') {
      if (!isOpened) open();
      else if (key === 'ArrowDown') moveTo(next(findNextEnabledIndex, options, focusedIndex));
      else moveTo(next(findPreviousEnabledIndex, options, focusedIndex));
    } else if (key === 'Enter' || (key === 'Space' && !isEditable)) {
      if (isOpened) choose(focusedIndex);
      else open();
    } else if (event.key === 'Backspace' || event.key === 'Delete' || isTyping(event)) {
      if (!isOpened) open();
      setFocusedIndex(-1);
    }
  };

  return { isOpened, focusedIndex, setFocusedIndex, setScrollBox, open, close, choose, onKeyDown };
}

/** A list is cut to the room there is once it has been placed, and again when a keyboard comes up. */
function observeCuts(box: HTMLElement, onCut: () => void): ResizeObserver | undefined {
  if (typeof ResizeObserver !== 'function') return undefined;
  let height = box.clientHeight;
  const observer = new ResizeObserver(() => {
    if (box.clientHeight < height) onCut();
    height = box.clientHeight;
  });
  observer.observe(box);
  return observer;
}

/** Round the end of the list. */
function next(find: typeof findNextEnabledIndex, options: SelectOption[], from: number): number {
  const index = find(options, from);
  return index === -1 ? find(options) : index;
}

const isTyping = ({ key, ctrlKey, metaKey, altKey }: KeyboardEvent) =>
  key.length === 1 && !ctrlKey && !metaKey && !altKey;

function bringIntoView(box: HTMLElement | null, optionId: string): void {
  const option = findOption(box, optionId);
  if (!box || !option) return;
  const { offsetTop: top, offsetHeight: height } = option;
  if (top + height > box.scrollTop + box.clientHeight) box.scrollTop = top - box.clientHeight + height;
  else if (top < box.scrollTop) box.scrollTop = top;
}

function findOption(box: HTMLElement | null, optionId: string): HTMLElement | null {
  const option = box?.ownerDocument.getElementById(optionId);
  return option && box?.contains(option) ? option : null;
}
