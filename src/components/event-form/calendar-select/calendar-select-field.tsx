import { memo } from 'react';
import {
  canWriteCalendar,
  type DetailedCalendar,
  isCalendarOwner,
  isHolidayCalendar,
  isLockedCalendar,
  isMlCalendar,
  useCalendarOptions,
} from '@/client/models';
import { setActiveCalendarUid } from '@/client/state';
import { getTestIdProps } from '@/client/test-attributes';
import { getCalendarTitle } from '@/client/text';
import { FixedSelect, FormField } from '@/components/controls';
import { CALENDARS_SELECT_TEST_IDS, type EventFormMode, type FormCalendar } from '@/components/form-model';
import { formatMessage } from '@/foundation/messages';
import { messages } from '../messages';
import styles from './calendar-select.module.css';

interface CalendarSelectFieldProps {
  /** As the event knows it. */
  calendar: FormCalendar;
  formType: EventFormMode;
  isEditable: boolean;
  onSelect: (calendar: DetailedCalendar) => void;
  onScrollChange: (isScrollEnabled: boolean) => void;
  clickCalendars: () => void;
}

function canLeaveCalendar(calendar: DetailedCalendar, user: { email: string }, mode: EventFormMode): boolean {
  if (mode === 'create') return canWriteCalendar(calendar);
  const isFixed = isLockedCalendar(calendar) || isHolidayCalendar(calendar) || isMlCalendar(calendar);
  return isCalendarOwner(user, calendar) && !isFixed;
}

function CalendarsSelectMark({ color }: { color: string }) {
  return <span className={styles.mark} style={{ backgroundColor: color }} />;
}

export const CalendarSelectField = memo(function CalendarSelectField({
  calendar,
  formType,
  isEditable,
  onSelect,
  onScrollChange,
  clickCalendars,
}: CalendarSelectFieldProps) {
  const { calendars, user, selectedCalendar, options } = useCalendarOptions(formType, calendar.uid);
  // An event names its own calendar, which therefore shows before the list has come, or if it never does.
  const shown = selectedCalendar ?? calendar;
  const mark = <CalendarsSelectMark color={shown.color} />;

  if (options.length < 2 || !selectedCalendar || !canLeaveCalendar(selectedCalendar, user, formType)) {
    return (
      <FormField icon={mark} isLoading={!shown.uid} className={styles.row}>
        <span className={styles.name} {...getTestIdProps(CALENDARS_SELECT_TEST_IDS.select)}>
          {getCalendarTitle(shown.title)}
        </span>
      </FormField>
    );
  }

  const choose = (uid: string) => {
    // The next new event starts in the same calendar.
    if (formType === 'create') void setActiveCalendarUid(uid);
    const chosen = calendars.find((candidate) => candidate.uid === uid);
    if (chosen) onSelect(chosen);
  };

  return (
    <FormField icon={mark} className={styles.row}>
      <FixedSelect
        isFlush
        aria-label={formatMessage(messages.calendar)}
        value={selectedCalendar.uid}
        options={options.map(({ value, label, color }) => ({ value, label, color }))}
        renderOptionMark={({ color }) => <CalendarsSelectMark color={color} />}
        optionWidth={184}
        disabled={!isEditable}
        containerTestId={CALENDARS_SELECT_TEST_IDS.base('select-container')}
        labelTextTestId="calendars-select-label"
        nativeSelectTestId="native-calendars-select"
        optionsTestIdPrefix="calendars"
        onClick={clickCalendars}
        onChange={(event) => choose(event.target.value)}
        handleScrollChange={onScrollChange}
        {...getTestIdProps(CALENDARS_SELECT_TEST_IDS.select)}
      />
    </FormField>
  );
});
