/*
 * Draws a group header that folds the rows beneath it, with an optional add button beside the
 * toggle. The open state lives in this component, so groups fold independently and start open
 * again after a remount.
 */
import { type ReactNode, useId } from 'react';
import type { CalendarType } from '@/config';
import { formatMessage } from '@/foundation/messages';
import { classNames, IconButton, Subhead } from '@/kit';
import { Icon20Dropdown, Icon24Add } from '@/kit/icons';
import { useToggle } from '@/ui/screen';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import styles from './collapsing-list.module.css';

interface CollapsingListProps {
  type: CalendarType;
  /**
   * Also fills the label of the add button, so a group with onAdd should have one.
   */
  title?: string;
  /** Without it there is no add button. */
  onAdd?: (type: CalendarType) => void;
  /**
   * Folding hides these with the hidden attribute and does not unmount them, so the rows keep
   * their state.
   */
  children: ReactNode;
}

export function CollapsingList({ type, title, onAdd, children }: CollapsingListProps) {
  // Drives the chevron, aria-expanded and the hidden attribute together.
  const { isOn: isOpened, toggle } = useToggle(true);
  // Links the toggle to its rows through aria-controls; a fixed id would clash, as several groups
  // stand on one page.
  const rowsId = useId();

  return (
    <>
      <div className={styles.header}>
        <button
          type="button"
          className={styles.toggle}
          aria-expanded={isOpened}
          aria-controls={rowsId}
          data-opened={Number(isOpened)}
          onClick={toggle}
          {...getTestIdProps('collapsing-calendars-header')}
        >
          <Icon20Dropdown className={classNames(styles.chevron, !isOpened && styles.closed)} />
          <Subhead weight="2" Component="span">
            {title}
          </Subhead>
        </button>
        {onAdd && (
          <IconButton
            label={formatMessage(messages.addCalendar, { group: title })}
            onClick={() => onAdd(type)}
            {...getTestIdProps(`add-calendar-button:${type}`)}
          >
            <Icon24Add className={styles.add} width={22} height={22} />
          </IconButton>
        )}
      </div>
      <div id={rowsId} hidden={!isOpened}>
        {children}
      </div>
    </>
  );
}
