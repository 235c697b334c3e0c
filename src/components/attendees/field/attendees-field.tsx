/*
 * Joins the attendees store to the event form and draws the header, the picker and the slot
 * finder. `AttendeesField` first links form and store and draws nothing until that link reports
 * true. `AttendeesRows` then reads the store, works out the rights, the free/busy data and the
 * handlers in that order, and passes the results down as props.
 */
import { memo, useDeferredValue } from 'react';
import { useCurrentUser } from '@/client/models';
import { useConfroomsPlanner, useEventFormState, useFreeBusyContext } from '@/components/form-services';
import { Access, LoadState } from '@/config';
import { BACKSPACE_DELETE_ATTENDEE, SHOW_TIME_SELECT } from '@/config/constants';
import { useGlobalState } from '@/foundation/state/react';
import { isSameEmail } from '@/foundation/text';
import { lazyComponent } from '@/shell/lazy';
import { keepFitting } from '../contacts/keep-fitting';
import { AttendeesHeader } from '../header/attendees-header';
import { AttendeesFormField } from '../picker/attendees-form-field';
import { AttendeesSelectContainer } from '../picker/attendees-select-container';
import { attendeesState } from '../store/attendees-state';
import type { AttendeesFieldProps } from './attendees-field-props';
import { getFieldRights } from './get-field-rights';
import { useFieldFreeBusy } from './use-field-free-busy';
import { useFormStoreLink } from './use-form-store-link';
import { usePickerHandlers } from './use-picker-handlers';

/**
 * Imported dynamically, so the header's contents and the slot finder are fetched apart from the
 * field itself.
 */
const AttendeesHeaderContainer = lazyComponent(
  async () => (await import('../header/attendees-header-container')).AttendeesHeaderContainer,
);
const SlotFinder = lazyComponent(async () => (await import('../suggestions/slot-finder')).SlotFinder);

/** The people of the event form: its header and its picker, over the attendees store. */
export const AttendeesField = memo(function AttendeesField(props: AttendeesFieldProps) {
  // The rows are a component of their own because hooks cannot be called conditionally: theirs run
  // only once the link is ready.
  return useFormStoreLink(props) ? <AttendeesRows {...props} /> : null;
});

function AttendeesRows(props: AttendeesFieldProps) {
  const { currentFormState: form, mode, access, isConfroom = false, entityType = 'event' } = props;
  const [people] = useGlobalState(attendeesState);
  // These two are not deferred, so a typed letter shows at once even while the list of people lags
  // behind.
  const { organizer, inputValue } = people;
  // A tap elsewhere invites the typed address. Drawn at once, its row would take the control from under the finger.
  const selected = useDeferredValue(people.selected);
  // Deferred like the list, so that the rights and the picker get a count that keeps step with the
  // people drawn.
  const attendeesCount = useDeferredValue(people.attendeesCount);
  const { attendeesLoadingStatus, setErrors } = useEventFormState();
  const userEmail = useCurrentUser().user.email;
  // In "create" mode the field does not wait for the loading status.
  const isLoaded = mode === 'create' || attendeesLoadingStatus === LoadState.LOADED;

  // The rights come in groups: `header` and `picker` go to those parts, and `showHeaderComponent`
  // decides whether there is a header at all. Two of the arguments call hooks in place, so this
  // call must stay unconditional.
  const rights = getFieldRights({
    access,
    isConfroom,
    isLoaded,
    attendeesCount,
    isOwner: isSameEmail(organizer?.email, userEmail),
    isTask: entityType === 'task',
    attendeesCanInvite: form.attendeesCanInvite,
    isFreeBusyViewVisible: useFreeBusyContext().isVisible,
    isPlannerOpen: useConfroomsPlanner().isConfroomsPlannerOpened,
  });
  // Must precede the handlers, which take its result. The slot finder below reads the same object.
  const freeBusy = useFieldFreeBusy(props, { userEmail, isLoaded });
  const handlers = usePickerHandlers(props, freeBusy, userEmail);

  // In the picker later props win: the handlers over the rights, and the named props over both.
  // The options are narrowed while the input is ahead of the last answer: with an answer for "ол"
  // and "оле" typed, only people whose name or email contains "оле" remain. The slot finder needs
  // full access, at least one person selected and a free/busy request within its limit, besides
  // its config switch.
  return (
    <>
      {rights.showHeaderComponent && (
        <AttendeesHeader entityType={entityType}>
          <AttendeesHeaderContainer
            form={form}
            setForm={props.setCurrentFormState}
            mode={mode}
            entityType={entityType}
            organizer={organizer}
            rights={rights.header}
          />
        </AttendeesHeader>
      )}
      <AttendeesFormField>
        <AttendeesSelectContainer
          {...rights.picker}
          {...handlers}
          mode={mode}
          entityType={entityType}
          organizer={organizer}
          selected={selected}
          options={keepFitting(people.searchedFiltered, people.searchedText, inputValue)}
          hasSearchFailed={people.hasSearchFailed}
          attendeesCount={attendeesCount}
          inputValue={inputValue}
          userEmail={userEmail}
          attendeesLoadingStatus={attendeesLoadingStatus}
          overlayContainerRef={props.overlayContainerRef}
          scrollableRef={props.scrollableRef}
          allowToDeleteLastSelectedOnBackspace={BACKSPACE_DELETE_ATTENDEE}
          customScroll={navigator.platform.includes('Win')}
          setErrors={setErrors}
        />
      </AttendeesFormField>
      {SHOW_TIME_SELECT && access === Access.FULL && selected.length > 0 && !freeBusy.isOverLimit && (
        <SlotFinder
          eventInterval={freeBusy.eventInterval}
          freeBusy={freeBusy.visibleFreeBusy}
          isLoading={freeBusy.loading}
        />
      )}
    </>
  );
}
