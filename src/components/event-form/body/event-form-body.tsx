/*
 * Lays out the event form's rows under the title and connects each to the form state. The rows
 * read the local state from the props and write through one shared setter, while the state the
 * form opened with, the errors and the submit block come from useEventFormState. On each render
 * getShownRows turns the state, the access and the chosen calendar into flags that decide which
 * rows are mounted. Choosing a calendar also moves the reminders, because both depend on the
 * calendar. Rows that open lists or overlays share a single scroll switch.
 */
import { memo, useMemo, useRef, useState } from 'react';
import { type DetailedCalendar, useDetailedCalendars } from '@/client/models';
import { AttendeesField, FreeTimeRow } from '@/components/attendees';
import { getStartInstant, REMINDER_TEST_IDS } from '@/components/form-model';
import { getCollapsedFieldGroups, useEventFormRadars, useEventFormState } from '@/components/form-services';
import { Access, EventFormError, EventFormFocusField } from '@/config';
import { ICS_MESSAGES_AND_ATTACHES, SPEC_PROJECT } from '@/config/constants';
import { isPastDate } from '@/config/user-time';
import { useGlobalStateSelector, useLatestCallback } from '@/foundation/state/react';
import { useOpenCalendarEdit } from '@/ui/modals';
import { selectUserTimezone } from '@/ui/state';
import { getEventTitle } from '@/ui/text';
import { CalendarSelectField } from '../calendar-select/calendar-select-field';
import { CallField } from '../call/call-field';
import { EventColorSelect } from '../color-select/lazy-event-color-select';
import { DateTimeFormField, DateTimeRangeField } from '../date-time/date-time-range-field';
import { Phone, RedirectToMLPageButton, SpecProjectLinkField } from '../extra-rows/lazy-rows';
import type { FormLayoutProps } from '../frame/form-layout-props';
import { useFieldSetter } from '../frame/use-field-setter';
import { FormBody, FormScroll, FormSection } from '../layout/containers';
import { RecurrenceSelect } from '../recurrence-select/recurrence-select';
import { Reminders } from '../reminders/reminders';
import { AttachesSlot } from './attaches-slot';
import styles from './body.module.css';
import { isReminderListShown, isSilent, moveReminders } from './calendar-reminders';
import { DescriptionRow } from './description-row';
import { getShownRows } from './get-shown-rows';
import { PlaceSlot } from './place-slot';
import { useCalendarRemindersFill } from './use-calendar-reminders-fill';

/** The rows under the title. Each gets its own values alone, so that typing in one leaves the others at rest. */
export const EventFormBody = memo(function EventFormBody(props: FormLayoutProps) {
  const { mode, access, status, isEditable, slots } = props;
  // Edits go to this local state, whereas initialFormState keeps what the form opened with. The
  // phone row and several visibility rules use the initial values, so compare the two with care
  // before swapping one for the other.
  const { localCurrentFormState: state, setLocalCurrentFormStateWithDebounce: setState } = props;
  const {
    initialFormState,
    hiddenFields,
    autoFocusField,
    isFullFormEnabled,
    errors,
    setErrors,
    setSubmitBlock,
  } = useEventFormState();
  const { radars } = useEventFormRadars(mode);
  const { from, fullDay } = state;
  const timezone = useGlobalStateSelector(selectUserTimezone);
  // Depends only on the date, the whole-day flag and the timezone, so typing a title or a
  // description keeps the same start value. The place row uses it to tell a past event, and the
  // reminders use it as the event time.
  const start = useMemo(() => getStartInstant({ from, fullDay }, timezone), [from, fullDay, timezone]);
  // A single boolean shared by the date, recurrence, calendar, reminders and attendees rows. There
  // is no count of open overlays: the last call wins, so a row that switches scrolling off must
  // also switch it on again.
  const [isScrollEnabled, setIsScrollEnabled] = useState(true);
  const enableScroll = useLatestCallback(() => setIsScrollEnabled(true));
  const scrollableRef = useRef<HTMLElement>(null);
  // Starts from the attachments the form has at mount and is afterwards changed only by the
  // attachments row through its callback. The warning below reads this flag or the presence of a
  // note with a uid, so a note alone is enough to show it.
  const [hasAttaches, setHasAttaches] = useState(state.attaches.length > 0);
  // The function is passed, not called, so React runs it once at mount and the set of collapsed
  // groups stays the same while the form is open. The default covers a result of undefined.
  const [collapsedGroups = []] = useState(getCollapsedFieldGroups);
  // Undefined while the list has no data, and also when the list lacks the event's calendar. The
  // reminders block then stays out, because it reads the calendar's own reminders from this
  // record.
  const calendarDetails = useDetailedCalendars().data?.find(({ uid }) => uid === state.calendar.uid);

  // Works in a layout effect, before the browser paints, and can put the calendar's reminders into
  // the event. It also marks the reminders as loaded, even where there was nothing to fill.
  useCalendarRemindersFill({ mode, status, state });

  // The call row gets a function instead of the title text, so the title is read when it is needed
  // and is not among that row's props.
  const getTitle = useLatestCallback(() => getEventTitle(state.title));
  const setRecurrence = useFieldSetter(setState, 'recurrence');
  const setColor = useFieldSetter(setState, 'color');
  const setReminders = useFieldSetter(setState, 'reminders');
  // A calendar that takes no reminders only hides them until another one is chosen.
  const reminded = useRef({ calendar: calendarDetails, reminders: state.reminders });
  // Takes the whole calendar record, since the reminders are worked out from it. Example: calendar
  // A has two reminders and the user picks B, which is silent, then C. Leaving A stores A with its
  // two reminders. Leaving B stores nothing, so the move to C still starts from A's two.
  const setCalendar = useLatestCallback((calendar: DetailedCalendar) => {
    // While the current calendar's record is unknown or silent, the remembered pair must stay as
    // it is. Storing the list of a silent calendar here would lose the reminders that the next
    // calendar should start from.
    if (calendarDetails && !isSilent(calendarDetails))
      reminded.current = { calendar: calendarDetails, reminders: state.reminders };
    const reminders = moveReminders(mode, reminded.current, calendar);
    // Calendar and reminders change in one update, so no render sees the new calendar with the old
    // list. Spreading the current state keeps edits made to other fields in the meantime.
    setState((current) => ({ ...current, calendar, reminders }));
  });
  const openCalendarEdit = useOpenCalendarEdit();
  const openCalendar = useLatestCallback(() => openCalendarEdit(state.calendar.uid, state.calendar.type));

  // Hidden fields given in the props win over those of the form state. Groups count as collapsed
  // only when the short form is allowed and the full form is not switched on; otherwise the empty
  // list makes every group expanded.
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

  // Editability differs by row. Most follow isEditable, but the calendar row is closed only for a
  // conference room form, and the reminders can be changed with any access other than READ. A form
  // whose other fields are fixed may therefore still offer these two.
  return (
    <FormScroll isEnabled={isScrollEnabled} scrollableRef={scrollableRef}>
      <FormBody>
        {shown.mailEventsLink && <RedirectToMLPageButton />}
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
              isLoading={props.isRuleLoading}
              mode={mode}
              from={from}
              fullDay={fullDay}
              recurrence={state.recurrence}
              opened={initialFormState}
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
              enableScroll={enableScroll}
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
          {(shown.location || shown.confrooms) && (
            <PlaceSlot
              Row={slots.PlaceRow}
              formMode={mode}
              location={state.location}
              isEditable={isEditable}
              isPastEvent={isPastDate(start)}
              isLocationVisible={shown.location}
              isConfroomsVisible={shown.confrooms}
              setCurrentFormState={setState}
              reportValidity={props.onSymbolCounterValidStateChange}
            />
          )}
          {initialFormState.phone && (
            <Phone
              phone={initialFormState.phone}
              onLinkClick={radars.clickPhone}
              onRender={radars.renderPhone}
            />
          )}
          {shown.call && (
            <CallField
              mode={mode}
              call={state.call}
              callStage={state.callStage}
              isEditable={isEditable}
              validationError={Boolean(errors[EventFormError.CALL_URL])}
              submitOnEnter={props.submitOnEnter}
              getEventTitle={getTitle}
              setState={setState}
              setErrors={setErrors}
              setSubmitBlock={setSubmitBlock}
            />
          )}
          <DescriptionRow mode={mode} access={access} isEditable={isEditable} setState={setState} />
        </FormSection>
        <FormSection>
          {ICS_MESSAGES_AND_ATTACHES && state.message && (
            <slots.InviteMessage message={state.message} onClick={radars.openMessage} />
          )}
          {SPEC_PROJECT && state.specProject && (
            <SpecProjectLinkField specProject={state.specProject} eventTitle={state.title} formType={mode} />
          )}
          {ICS_MESSAGES_AND_ATTACHES && state.inviteAttaches?.[0] && (
            <slots.InviteAttachesList
              inviteAttaches={state.inviteAttaches}
              onAttachClick={radars.openAttach}
            />
          )}
          {shown.attaches && (
            <AttachesSlot
              Row={slots.Attaches}
              attaches={state.attaches}
              eventUri={props.eventUri}
              isEditable={isEditable}
              setCurrentFormState={setState}
              setAttachesWarningShow={setHasAttaches}
            />
          )}
          {isEditable && (hasAttaches || Boolean(state.note?.uid)) && (
            <slots.AttachWarning hasAttaches={hasAttaches} />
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
              eventTime={start}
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
});
