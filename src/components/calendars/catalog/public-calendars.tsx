/*
 * Shows the calendars of one catalogue node as a list of checkboxes. The ticks live in the store:
 * a row reports its click to `clickOnCalendar`, and the box changes only when the uid enters or
 * leaves `calendarsSelections`. Every list on the screen therefore agrees about the same calendar.
 */
import { memo } from 'react';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { Checkbox, classNames } from '@/kit';
import { getTestDataProps, getTestIdProps } from '@/ui/test-attributes';
import styles from './catalog.module.css';
import { clickOnCalendar } from './catalog-actions';
import type { CatalogNode } from './catalog-node';
import { selectCalendarsSelections } from './public-calendars-state';
import { PUBLIC_CALENDARS_TEST_IDS as TEST_IDS } from './test-ids';

interface PublicCalendarItemProps {
  calendarUid: string;
  calendarTitle: string;
  isSelected: boolean;
}

/**
 * `memo` pays off because the props are two strings and a boolean, so one tick re-renders one row.
 * A callback or object made afresh by the parent would defeat it.
 */
const PublicCalendarItem = memo(function PublicCalendarItem({
  calendarUid,
  calendarTitle,
  isSelected,
}: PublicCalendarItemProps) {
  // The `isSelected` sent with a click is the state before it: true means that the user is taking
  // the tick away.
  return (
    <div
      className={styles.calendar}
      {...getTestIdProps(TEST_IDS.CALENDAR_ITEM)}
      {...getTestDataProps({ 'data-checked-calendar': isSelected, 'data-pc-uid': calendarUid })}
    >
      <Checkbox checked={isSelected} onChange={() => void clickOnCalendar({ calendarUid, isSelected })}>
        <span className={styles.calendarTitle} {...getTestIdProps(TEST_IDS.CALENDAR_TITLE)}>
          {calendarTitle}
        </span>
      </Checkbox>
    </div>
  );
});

export function PublicCalendars({
  node,
  noBackground = false,
}: {
  node: CatalogNode;
  /**
   * A chapter sets this so that its calendars do not get a card of their own.
   */
  noBackground?: boolean;
}) {
  const { calendarsSelections } = useGlobalStateSelector(selectCalendarsSelections);
  // The server may name the same path twice for one calendar.
  const calendars = [...new Set(node.data?.calendars)];

  return (
    <div className={classNames(!noBackground && styles.card)} {...getTestIdProps(TEST_IDS.CALENDARS_WRAPPER)}>
      {calendars.map(({ uid, title }) => (
        <PublicCalendarItem
          key={uid}
          calendarUid={uid}
          calendarTitle={title}
          isSelected={calendarsSelections.includes(uid)}
        />
      ))}
    </div>
  );
}
