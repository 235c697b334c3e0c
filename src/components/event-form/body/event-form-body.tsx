import { useRef, useState } from 'react';
import { useOpenCalendarEdit } from '@/client/modals';
import { type DetailedCalendar, useDetailedCalendars } from '@/client/models';
import { AttendeesField, FreeTimeRow } from '@/components/attendees';
import { REMINDER_TEST_IDS, useRecurrenceFollowsStart } from '@/components/form-model';
import { getCollapsedFieldGroups, useEventFormRadars, useEventFormState } from '@/components/services';
import { Access, EventFormFocusField } from '@/config';
import { FORMATTED_EVENT_DESCRIPTION_ENABLED } from '@/config/constants';
import { isPastDate } from '@/config/user-time';
import { useLatestCallback } from '@/foundation/state/react';
import { CalendarSelectField } from '../calendar-select/calendar-select-field';
import { EventColorSelect } from '../color-select/event-color-select';
import { DateTimeFormField, DateTimeRangeField } from '../date-time/date-time-range-field';
import {
  useDescriptionChangeHandlers,
  useDescriptionFocusRadar,
  useDescriptionValidity,
  useDescriptionVisibility,
} from '../description/description-hooks';
import { FormattedDescriptionField } from '../description/formatted-description-field';
import { PlainDescription } from '../description/plain-description';
import type { FormLayoutProps } from '../frame/form-layout-props';
import { useFieldSetter } from '../frame/use-field-setter';
import { FormBody, FormScroll, FormSection } from '../layout/containers';
import { RecurrenceSelect } from '../recurrence-select/recurrence-select';
import { Reminders } from '../reminders/reminders';
import styles from './body.module.css';
import { getCalendarReminders, isReminderListShown } from './calendar-reminders';
import { getShownRows } from './get-shown-rows';
import { PlaceSlot } from './place-slot';
import { useCalendarRemindersFill } from './use-calendar-reminders-fill';

/** The rows under the title. Each gets its own values alone, so that typing in one leaves the others at rest. */
export function EventFormBody(props: FormLayoutProps) {
  const { mode, access, status, isEditable, slots } = props;
  const { localCurrentFormState: state, setLocalCurrentFormStateWithDebounce: setState } = props;
  const { initialFormState, hiddenFields, autoFocusField, isFullFormEnabled } = useEventFormState();
  const { radars } = useEventFormRadars(mode);
  const [isScrollEnabled, setIsScrollEnabled] = useState(true);
  const scrollableRef = useRef<HTMLElement>(null);
  const [collapsedGroups = []] = useState(getCollapsedFieldGroups);
  const calendarDetails = useDetailedCalendars().data?.find(({ uid }) => uid === state.calendar.uid);

  useCalendarRemindersFill({ mode, status, state });
  useRecurrenceFollowsStart(state, setState);

  const { isDescriptionVisible } = useDescriptionVisibility(isEditable);
  const { handleDescriptionChange } = useDescriptionChangeHandlers(setState);
  const { handleDescriptionFocus } = useDescriptionFocusRadar(mode);
  const { handleDescriptionValidStateChange } = useDescriptionValidity(mode);
  const setRecurrence = useFieldSetter(setState, 'recurrence');
  const setColor = useFieldSetter(setState, 'color');
  const setReminders = useFieldSetter(setState, 'reminders');
  const setCalendar = useLatestCallback((calendar: DetailedCalendar) =>
    setState((current) => ({ ...current, calendar, reminders: getCalendarReminders(calendar) })),
  );
  const openCalendarEdit = useOpenCalendarEdit();
  const openCalendar = useLatestCallback(() => openCalendarEdit(state.calendar.uid, state.calendar.type));

  const shown = getShownRows({
    state,
    initial: initialFormState,
    access,
    isEditable,
    isConfroom: props.isConfroom,
    calendarDetails,
    hiddenFields: props.hiddenFields ?? hiddenFields,
    collapsedGroups: props.isCanShowShortForm && !isFullFormEnabled ? collapsedGroups : [],
  });

  return (
    <FormScroll isEnabled={isScrollEnabled} scrollableRef={scrollableRef}>
      <FormBody>
        <FormSection>
          <DateTimeFormField readOnly={!isEditable}>
            <DateTimeRangeField
              currentFormState={state}
              setCurrentFormState={setState}
              readOnly={!isEditable}
              handleScrollChange={setIsScrollEnabled}
            />
          </DateTimeFormField>
          {shown.recurrence && (
            <RecurrenceSelect
              mode={mode}
              from={state.from}
              fullDay={state.fullDay}
              recurrence={state.recurrence}
              isEditable={isEditable}
              autoFocus={autoFocusField === EventFormFocusField.recurrence}
              onChange={setRecurrence}
              onOptionClick={radars.clickRecurrence}
              onScrollChange={setIsScrollEnabled}
            />
          )}
        </FormSection>
        <FormSection>
          {shown.attendees && (
            <AttendeesField
              currentFormState={state}
              setCurrentFormState={setState}
              mode={mode}
              access={access}
              isConfroom={props.isConfroom}
              scrollableRef={scrollableRef}
              overlayContainerRef={props.formRef}
              enableScroll={() => setIsScrollEnabled(true)}
            />
          )}
          {shown.freeTime && (
            <FreeTimeRow
              mode={mode}
              isExistFreeBusyButton={props.isExistFreeBusyButton}
              setCurrentFormState={setState}
            />
          )}
        </FormSection>
        <FormSection>
          {slots?.PlaceRow && (shown.location || shown.confrooms) && (
            <PlaceSlot
              Row={slots.PlaceRow}
              formMode={mode}
              location={state.location}
              isEditable={isEditable}
              isPastEvent={isPastDate(state.from)}
              isLocationVisible={shown.location}
              isConfroomsVisible={shown.confrooms}
              setCurrentFormState={setState}
              reportValidity={props.onSymbolCounterValidStateChange}
            />
          )}
          {isDescriptionVisible && FORMATTED_EVENT_DESCRIPTION_ENABLED && (
            <FormattedDescriptionField
              mode={mode}
              description={state.description}
              setCurrentFormState={setState}
              isEditable={isEditable}
            />
          )}
          {isDescriptionVisible && !FORMATTED_EVENT_DESCRIPTION_ENABLED && (
            <PlainDescription
              value={state.description}
              isEditable={isEditable}
              onChange={handleDescriptionChange}
              onInputClick={handleDescriptionFocus}
              onValidStateChange={handleDescriptionValidStateChange}
            />
          )}
        </FormSection>
        <FormSection>
          {shown.calendar && (
            <div className={styles.calendarRow}>
              <CalendarSelectField
                formType={mode}
                calendar={state.calendar}
                isEditable={!props.isConfroom}
                onSelect={setCalendar}
                onScrollChange={setIsScrollEnabled}
                clickCalendars={radars.clickCalendars}
              />
              {shown.color && (
                <EventColorSelect
                  formMode={mode}
                  selectedColor={state.color}
                  calendar={state.calendar}
                  onChange={setColor}
                />
              )}
            </div>
          )}
        </FormSection>
        <FormSection>
          {shown.reminders && calendarDetails && (
            <Reminders
              reminders={state.reminders}
              calendarReminders={calendarDetails.reminders}
              eventTime={state.from}
              isEditable={access !== Access.READ}
              isTitleShown={isFullFormEnabled || !collapsedGroups.includes('reminders')}
              showReminderList={isReminderListShown(calendarDetails)}
              reminderTestId="reminder"
              addButtonTestId={REMINDER_TEST_IDS.button}
              radars={radars}
              onChange={setReminders}
              onOpenCalendar={openCalendar}
              handleScrollChange={setIsScrollEnabled}
            />
          )}
        </FormSection>
      </FormBody>
    </FormScroll>
  );
}
