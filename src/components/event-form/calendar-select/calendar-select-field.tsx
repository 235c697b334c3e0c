/*
 * Shows the event's calendar, either as a select or as a plain name with a colour mark. The
 * exported field gets the calendars and options from useCalendarOptions, decides whether the event
 * may leave its calendar, and hands the result to the inner components. A choice travels back as a
 * uid, is looked up in the list and reaches the form as a full calendar record. In create mode the
 * choice also becomes the active calendar.
 */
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
import { FixedSelect, FormField } from '@/components/controls';
import { CALENDARS_SELECT_TEST_IDS, type EventFormMode, type FormCalendar } from '@/components/form-model';
import { formatMessage } from '@/foundation/messages';
import { setActiveCalendarUid } from '@/ui/state';
import { getTestIdProps } from '@/ui/test-attributes';
import { getCalendarTitle } from '@/ui/text';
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

/**
 * A new event needs only the right to write. An existing one would be taken out of its calendar,
 * so the user must own that calendar, and it must not be locked, a holiday calendar or an ML one.
 * A calendar the user can write to but does not own thus gives a select in create mode and only a
 * name in edit mode.
 */
function canLeaveCalendar(calendar: DetailedCalendar, user: { email: string }, mode: EventFormMode): boolean {
  if (mode === 'create') return canWriteCalendar(calendar);
  const isFixed = isLockedCalendar(calendar) || isHolidayCalendar(calendar) || isMlCalendar(calendar);
  return isCalendarOwner(user, calendar) && !isFixed;
}

function CalendarsSelectMark({ color }: { color: string }) {
  return <span className={styles.mark} style={{ backgroundColor: color }} />;
}

interface CalendarsSelectProps extends Pick<CalendarSelectFieldProps, 'isEditable'> {
  /**
   * Just the three fields that are drawn, so both a full calendar record and the event's own short
   * form of it fit here.
   */
  selectedCalendarOption: Pick<FormCalendar, 'uid' | 'title' | 'color'>;
  calendarsOptions: readonly { value: string; label: string; color: string }[];
  onChange: (uid: string) => void;
  onSelectClick: () => void;
  handleScrollChange: (isScrollEnabled: boolean) => void;
}

function CalendarsSelect({
  selectedCalendarOption,
  calendarsOptions,
  isEditable,
  onChange,
  onSelectClick,
  handleScrollChange,
}: CalendarsSelectProps) {
  return (
    <FormField icon={<CalendarsSelectMark color={selectedCalendarOption.color} />} className={styles.row}>
      <FixedSelect
        isFlush
        aria-label={formatMessage(messages.calendar)}
        value={selectedCalendarOption.uid}
        options={calendarsOptions.map(({ value, label, color }) => ({ value, label, color }))}
        renderOptionMark={({ color }) => <CalendarsSelectMark color={color} />}
        optionWidth={184}
        disabled={!isEditable}
        containerTestId={CALENDARS_SELECT_TEST_IDS.base('select-container')}
        optionsTestIdPrefix="calendars"
        onClick={onSelectClick}
        onChange={(event) => onChange(event.target.value)}
        handleScrollChange={handleScrollChange}
        {...getTestIdProps(CALENDARS_SELECT_TEST_IDS.select)}
      />
    </FormField>
  );
}

/** Only the calendar's name where there is nothing to choose. */
function FormCalendarsSelect({
  isSelectShown,
  ...select
}: CalendarsSelectProps & { isSelectShown: boolean }) {
  // Two separate conditions are at work: without isSelectShown there is no select at all, while
  // isEditable set to false keeps the select but disables it. The plain name is marked as loading
  // as long as the calendar has no uid.
  if (isSelectShown) return <CalendarsSelect {...select} />;
  const { uid, title, color } = select.selectedCalendarOption;
  return (
    <FormField icon={<CalendarsSelectMark color={color} />} isLoading={!uid} className={styles.row}>
      <span className={styles.name} {...getTestIdProps(CALENDARS_SELECT_TEST_IDS.select)}>
        {getCalendarTitle(title)}
      </span>
    </FormField>
  );
}

export const CalendarSelectField = memo(function CalendarSelectField({
  calendar,
  formType,
  isEditable,
  onSelect,
  onScrollChange,
  clickCalendars,
}: CalendarSelectFieldProps) {
  const { calendars, user, selectedCalendar, options, selectedOption } = useCalendarOptions(
    formType,
    calendar.uid,
  );

  // The select reports only a uid, but the form needs the record for its reminders and type. A uid
  // that is not in the list leaves the form unchanged. The active calendar is set without waiting
  // for the result, so the form does not depend on it.
  const choose = (uid: string) => {
    // The next new event starts in the same calendar.
    if (formType === 'create') void setActiveCalendarUid(uid);
    const chosen = calendars.find((candidate) => candidate.uid === uid);
    if (chosen) onSelect(chosen);
  };

  // With one option, or before the selected calendar is found, only the name is shown. The
  // permission test comes last because it needs the found calendar.
  return (
    <FormCalendarsSelect
      isSelectShown={
        options.length > 1 && !!selectedCalendar && canLeaveCalendar(selectedCalendar, user, formType)
      }
      // An event names its own calendar, which therefore shows before the list has come, or if it never does.
      selectedCalendarOption={
        selectedCalendar && selectedOption ? { ...selectedCalendar, title: selectedOption.label } : calendar
      }
      calendarsOptions={options}
      isEditable={isEditable}
      onChange={choose}
      onSelectClick={clickCalendars}
      handleScrollChange={onScrollChange}
    />
  );
});
