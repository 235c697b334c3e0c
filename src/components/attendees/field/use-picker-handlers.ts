import { uniq } from 'es-toolkit';
import { useCallback, useEffect } from 'react';
import type { FormAttendee } from '@/components/form-model';
import { markFieldGroupUsed, useEventFormRadars, useFreeBusyContext } from '@/components/form-services';
import { AttendeeRole } from '@/config';
import { useGlobalStateSelector, useLatestCallback } from '@/foundation/state/react';
import { normalizeEmail } from '@/foundation/text';
import { useDebouncedCallback } from '@/ui/screen';
import { useAskAgain } from '../loading/use-ask-again';
import { useLoadAttendees } from '../loading/use-load-attendees';
import {
  createAttendee,
  createAttendees,
  deleteAttendee,
  searchAttendees,
  selectAttendee,
  setAttendeeRole,
  setInputValue,
  toggleFreeBusyVisible,
} from '../store/attendees-actions';
import { selectAttendeesInputValue, selectHasSearchFailed } from '../store/attendees-state';
import type { AttendeesFieldProps } from './attendees-field-props';
import type { FieldFreeBusy } from './use-field-free-busy';

const SEARCH_PAUSE_MS = 500;
const STATISTICS_PER_TASK = 25;
/** The pasted people are drawn first. */
const STATISTICS_DELAY_MS = 200;

/** Each pasted person is a statistic of its own, and a thousand of them at once would hold the page. */
function countInSlices(count: number, send: (count: number) => void, delayMs = STATISTICS_DELAY_MS): void {
  window.setTimeout(() => {
    send(Math.min(count, STATISTICS_PER_TASK));
    if (count > STATISTICS_PER_TASK) countInSlices(count - STATISTICS_PER_TASK, send, 0);
  }, delayMs);
}

/** What the picker's events do to the store. The handlers stay the same between renders. */
export function usePickerHandlers(props: AttendeesFieldProps, freeBusy: FieldFreeBusy, userEmail: string) {
  const { attendeesRadars: radars } = useEventFormRadars(props.mode);
  const view = useFreeBusyContext();
  const { finallyLoadAttendees } = useLoadAttendees();

  /** For those whom the input names; when it is empty, for the user's usual contacts. */
  const search = useCallback(() => {
    const text = selectAttendeesInputValue() || undefined;
    if (userEmail) void searchAttendees({ email: userEmail, text });
  }, [userEmail]);
  // On a slow network somebody types before the phone knows whose address book to ask.
  useEffect(search, [search]);
  useAskAgain(useGlobalStateSelector(selectHasSearchFailed), search);
  const searchAfterPause = useDebouncedCallback(search, SEARCH_PAUSE_MS);

  /**
   * The usual contacts are offered again: what the text found, or was about to find, is not for the next person. Only
   * those who could not be invited stay in the input, and are looked for.
   */
  async function endSearch(unread: string): Promise<void> {
    if (selectAttendeesInputValue() === unread) return;
    searchAfterPause.cancel();
    await setInputValue(unread);
    search();
  }

  return {
    onAutocompleteOpen: props.enableScrollOverflowAuto,
    onAutocompleteClose: props.disableScrollOverflowAuto,
    onAttendeesOpen: useLatestCallback(() => {
      radars.openAttendees();
      if (!view.isVisible) markFieldGroupUsed('attendees');
    }),
    onAttendeesClose: useLatestCallback(() => {
      props.enableScroll?.();
      radars.closeAttendees();
    }),
    onInputValueChange: useLatestCallback((text: string) => {
      void setInputValue(text);
      searchAfterPause();
    }),
    onDeleteAttendee: useLatestCallback(async (attendee: FormAttendee) => {
      await deleteAttendee(attendee);
      freeBusy.dropPerson(attendee.email);
      radars.deleteAttendee();
    }),
    onAutocompleteOptionSelect: useLatestCallback(async (option: FormAttendee, unread: string) => {
      await selectAttendee(option);
      await endSearch(unread);
      if (!freeBusy.isOverLimit) freeBusy.loadPerson(option.email);
      radars.selectAttendee();
    }),
    onEmailSelect: useLatestCallback(async (typed: string, unread: string) => {
      const email = normalizeEmail(typed);
      await createAttendee({ email });
      await endSearch(unread);
      freeBusy.loadPerson(email);
      radars.selectAttendee();
    }),
    onEmailsBatchSelect: useLatestCallback(async (pasted: string[], unread: string) => {
      const emails = uniq(pasted.map(normalizeEmail));
      await createAttendees(emails);
      await endSearch(unread);
      freeBusy.loadEverybody('soon');
      countInSlices(emails.length, radars.pasteAttendees);
    }),
    onFreeBusyVisibleClick: useLatestCallback((email: string) => void toggleFreeBusyVisible({ email })),
    onToggleAttendeeRequired: useLatestCallback((attendee: FormAttendee) => {
      const becomesRequired = attendee.role !== AttendeeRole.REQUIRED;
      const newRole = becomesRequired ? AttendeeRole.REQUIRED : AttendeeRole.OPTIONAL;
      void setAttendeeRole({ attendee, newRole });
      void toggleFreeBusyVisible({ email: attendee.email, forceVisible: becomesRequired });
      return newRole;
    }),
    onLoadLastAttendees: useLatestCallback(() => {
      if (props.mode === 'edit') finallyLoadAttendees();
    }),
  };
}
