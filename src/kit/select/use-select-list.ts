import { type KeyboardEvent, type RefObject, useEffect, useRef, useState } from 'react';
import { normalizedKeyOf } from '../tappable/normalized-key';
import { findNextEnabledIndex, findPreviousEnabledIndex, type SelectOption } from './select-options';

export interface SelectListOptions {
  options: SelectOption[];
  selectedIndex: number;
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
  getOptionId,
  onChoose,
  onOpen,
  onClose,
}: SelectListOptions) {
  const [isOpened, setIsOpened] = useState(false);
  const [focusedIndex, setFocusedIndex] = useState(-1);
  const scrollBox = useRef<HTMLElement>(null);
  const selected = options[selectedIndex];
  useScrollToSelected(scrollBox, isOpened, selected && getOptionId(selected));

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
    const isListKey = key === 'ArrowDown' || key === 'ArrowUp' || key === 'Enter' || key === 'Escape';
    if (isOpened && isListKey) event.preventDefault();

    if (key === 'Escape') close();
    else if (key === 'ArrowDown' || key === 'ArrowUp') {
      if (!isOpened) open();
      else if (key === 'ArrowDown') moveTo(next(findNextEnabledIndex, options, focusedIndex));
      else moveTo(next(findPreviousEnabledIndex, options, focusedIndex));
    } else if (key === 'Enter' || key === 'Space') {
      if (isOpened) choose(focusedIndex);
      else open();
    } else if (event.key === 'Backspace' || event.key === 'Delete' || isTyping(event)) {
      if (!isOpened) open();
      setFocusedIndex(-1);
    }
  };

  return { isOpened, focusedIndex, setFocusedIndex, scrollBox, open, close, choose, onKeyDown };
}

/** Round the end of the list. */
function next(find: typeof findNextEnabledIndex, options: SelectOption[], from: number): number {
  const index = find(options, from);
  return index === -1 ? find(options) : index;
}

const isTyping = ({ key, ctrlKey, metaKey, altKey }: KeyboardEvent) =>
  key.length === 1 && !ctrlKey && !metaKey && !altKey;

function useScrollToSelected(
  scrollBox: RefObject<HTMLElement | null>,
  isOpened: boolean,
  optionId: string | undefined,
): void {
  const chosenId = useRef(optionId);
  chosenId.current = optionId;
  useEffect(() => {
    const box = scrollBox.current;
    const option = isOpened && findOption(box, chosenId.current);
    if (box && option) box.scrollTop = option.offsetTop - box.clientHeight / 2 + option.offsetHeight / 2;
  }, [scrollBox, isOpened]);
}

function bringIntoView(box: HTMLElement | null, optionId: string): void {
  const option = findOption(box, optionId);
  if (!box || !option) return;
  const { offsetTop: top, offsetHeight: height } = option;
  if (top + height > box.scrollTop + box.clientHeight) box.scrollTop = top - box.clientHeight + height;
  else if (top < box.scrollTop) box.scrollTop = top;
}

function findOption(box: HTMLElement | null, optionId: string | undefined): HTMLElement | null {
  const option = optionId ? box?.ownerDocument.getElementById(optionId) : null;
  return option && box?.contains(option) ? option : null;
}
