/*
 * Combines a text box for a time with a list that opens on focus. The typed text belongs to the
 * caller; only the open state is kept here. Text is committed on Enter, Tab or blur, while a
 * pressed option sends its time directly. The caller is told of opening and closing, also when the
 * picker goes away while open.
 */
import { type KeyboardEvent, useEffect, useState } from 'react';
import { Input } from '@/components/controls';
import type { TimeOption } from '@/components/form-model';
import { useLatestCallback } from '@/foundation/state/react';
import { Popper } from '@/kit';
import { useOutsideClick } from '@/ui/screen';
import styles from './time-picker.module.css';
import { TimePickerOverlay } from './time-picker-overlay';

interface TimePickerProps {
  options: readonly TimeOption[];
  inputValue: string;
  label: string;
  readOnly?: boolean;
  /** The list ends at the box's right edge. */
  menuLeft?: boolean;
  testId: string;
  onInputChange: (text: string) => void;
  onInputBlur: (text: string) => void;
  onOptionChange: (time: Date) => void;
  onClick: () => void;
  onOpen: () => void;
  onClose: () => void;
}

export function TimePicker({
  options,
  inputValue,
  label,
  readOnly = false,
  menuLeft,
  testId,
  ...on
}: TimePickerProps) {
  const [isOpen, setIsOpen] = useState(false);
  // The box and the list each get a ref because a press in either one must not count as outside.
  const [boxRef, listRef] = useOutsideClick({ onOutsideClick: () => setIsOpen(false), isEnabled: isOpen });
  const onClose = useLatestCallback(on.onClose);
  // The stable callback makes this cleanup run on unmount only. Without it a form whose scrolling
  // was stopped on opening would stay stopped.
  useEffect(() => onClose, [onClose]);

  const open = () => {
    if (readOnly) return;
    setIsOpen(true);
    on.onOpen();
  };
  // May run twice for one edit, on the key and again on blur, so the handlers must bear repeated
  // calls.
  const commitText = () => {
    on.onInputBlur(inputValue);
    onClose();
  };
  const handleKeyDown = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' && event.key !== 'Tab') return;
    // Enter would otherwise submit a surrounding form; Tab keeps its default and moves the focus
    // on.
    if (event.key === 'Enter') event.preventDefault();
    setIsOpen(false);
    commitText();
  };
  // Pressing an option first blurs the box and commits its text, so the chosen time comes last and
  // wins.
  const choose = (time: Date) => {
    setIsOpen(false);
    on.onOptionChange(time);
    onClose();
  };

  return (
    <div ref={boxRef} className={styles.box}>
      <Input
        value={inputValue}
        maxLength={5}
        align="center"
        autoComplete="off"
        aria-label={label}
        readOnly={readOnly}
        tabIndex={readOnly ? -1 : 0}
        testId={testId}
        onChange={on.onInputChange}
        onClick={on.onClick}
        onFocus={open}
        // The list stays: the focus also leaves when one of its options is pressed.
        onBlur={commitText}
        onKeyDown={handleKeyDown}
      />
      {isOpen && (
        <Popper targetRef={boxRef} getRootRef={listRef} placement={menuLeft ? 'bottom-end' : 'bottom-start'}>
          <TimePickerOverlay options={options} onOptionClick={choose} testId={testId} />
        </Popper>
      )}
    </div>
  );
}
