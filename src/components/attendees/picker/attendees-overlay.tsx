/*
 * Draws the suggested people in a popper under its anchor, one row for each, and hands the clicked
 * one back through onSelect. Nothing is kept here: the caller says which row is highlighted, and
 * the focus stays in the caller's input. The rows therefore carry ids made of the list's id and
 * their index, by which the input can point screen readers to the highlighted one.
 */
import { memo, type RefObject } from 'react';
import { Avatar } from '@/components/controls';
import type { FormAttendee } from '@/components/form-model';
import { formatMessage } from '@/foundation/messages';
import { toShownLine } from '@/foundation/text';
import { classNames, Popper } from '@/kit';
import { AppFootnote, AppText } from '@/ui/elements';
import { preventDefaultHandler } from '@/ui/screen';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import styles from './picker.module.css';

/**
 * The rows and the input's aria-activedescendant must both take the id from here, with the same
 * list id, or the input would name a row that does not exist. List "people" and index 2 give
 * "people-2".
 */
export const getOptionId = (listId: string, index: number) => `${listId}-${index}`;

interface AttendeeOptionProps {
  id: string;
  option: FormAttendee;
  isHighlighted: boolean;
  onSelect: (option: FormAttendee) => void;
}

const AttendeeOption = memo(function AttendeeOption({
  id,
  option,
  isHighlighted,
  onSelect,
}: AttendeeOptionProps) {
  return (
    // biome-ignore lint/a11y: the keyboard chooses from the input, which keeps the focus.
    <div
      id={id}
      role="option"
      aria-selected={isHighlighted}
      className={classNames(styles.option, isHighlighted && styles.highlighted)}
      onClick={() => onSelect(option)}
      {...getTestIdProps(`attendees-option-${option.uniqueKey}`)}
    >
      <Avatar size={32} src={option.avatar} className={styles.optionAvatar} aria-hidden />
      <div className={styles.optionTexts}>
        <AppText Component="div">{toShownLine(option.name)}</AppText>
        <AppFootnote Component="div" secondary>
          {option.email}
        </AppFootnote>
      </div>
    </div>
  );
});

interface AttendeesOverlayProps {
  id: string;
  options: readonly FormAttendee[];
  /**
   * An index into options, not a key. Null highlights no row.
   */
  highlighted: number | null;
  anchorRef: RefObject<HTMLElement | null>;
  /**
   * Goes on the listbox itself, whose direct children are the rows in the order of options. The
   * key navigation finds a row to scroll to by its place among these children, so a wrapper or a
   * heading between them would shift it.
   */
  overlayRef: RefObject<HTMLDivElement | null>;
  usePortal: boolean;
  onSelect: (option: FormAttendee) => void;
  onShownChange: (isShown: boolean) => void;
}

export const AttendeesOverlay = memo(function AttendeesOverlay(props: AttendeesOverlayProps) {
  return (
    <Popper
      targetRef={props.anchorRef}
      placement="bottom-start"
      offsetByMainAxis={4}
      sameWidth
      disableFlipMiddleware
      autoUpdateOnTargetResize
      movesWithTarget={!props.usePortal}
      usePortal={props.usePortal}
      onShownChange={props.onShownChange}
    >
      <div
        ref={props.overlayRef}
        id={props.id}
        role="listbox"
        tabIndex={-1}
        aria-label={formatMessage(messages.contacts)}
        className={styles.overlay}
        // Were the input to lose the focus, it would invite the half-typed address as well.
        onMouseDown={preventDefaultHandler}
        {...getTestIdProps('attendees-overlay')}
      >
        {props.options.map((option, index) => (
          <AttendeeOption
            key={option.uniqueKey}
            id={getOptionId(props.id, index)}
            option={option}
            isHighlighted={index === props.highlighted}
            onSelect={props.onSelect}
          />
        ))}
      </div>
    </Popper>
  );
});
