/*
 * Draws the list of times under a time picker and reports the time of the pressed option. The
 * selected option carries a check mark and, when it appears, scrolls the list so that it sits at
 * the bottom edge. Opening, closing and storing the time are left to the caller.
 */
import { customScroll } from '@/components/controls';
import { MORE_THAN_24_HOURS_TEXT, type TimeOption } from '@/components/form-model';
import { classNames } from '@/kit';
import { Icon16Done } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './time-picker.module.css';

/**
 * The option for more than 24 hours is tested first, so it keeps its id even when selected.
 */
function getOptionTestId({ text, selected, shortLabel }: TimeOption): string {
  if (text === MORE_THAN_24_HOURS_TEXT) return '24-hours-time-option';
  return `${selected ? 'selected' : shortLabel}-time-option`;
}

/** Scrolls the list alone; `scrollIntoView` would move the page too, before the list has been placed. */
function alignWithBottom(option: HTMLElement | null): void {
  const list = option?.parentElement;
  // An option at 400 with a height of 32 in a list 200 high gives 232. `offsetTop` counts from the
  // nearest positioned ancestor, so this holds while the list is that ancestor.
  if (list) list.scrollTop = option.offsetTop + option.offsetHeight - list.clientHeight;
}

function TimePickerOption({ option, onClick }: { option: TimeOption; onClick: (time: Date) => void }) {
  return (
    <button
      ref={option.selected ? alignWithBottom : undefined}
      type="button"
      role="option"
      tabIndex={-1}
      aria-selected={option.selected}
      className={styles.option}
      onClick={() => onClick(option.value)}
      {...getTestIdProps(getOptionTestId(option))}
    >
      {option.text}
      {option.selected && <Icon16Done />}
    </button>
  );
}

interface TimePickerOverlayProps {
  options: readonly TimeOption[];
  onOptionClick: (time: Date) => void;
  testId: string;
}

/**
 * Options are keyed by their time in milliseconds, so no two may share one.
 */
export function TimePickerOverlay({ options, onOptionClick, testId }: TimePickerOverlayProps) {
  return (
    <div
      role="listbox"
      className={classNames(styles.list, customScroll)}
      {...getTestIdProps(`${testId}-overlay`)}
    >
      {options.map((option) => (
        <TimePickerOption key={option.value.getTime()} option={option} onClick={onOptionClick} />
      ))}
    </div>
  );
}
