/*
 * Gathers what the attendees' header needs from the form, the radars and two hooks, and passes it
 * to the container as props. Which controls may appear is settled beforehand in `rights`, except
 * for the letter button, whose visibility comes from the letter hook. Copying and mailing leave
 * the form untouched here; only the invite switch writes to it.
 */
import { useMemo } from 'react';
import type { EventFormMode, EventFormState, SetEventFormState } from '@/components/form-model';
import { useEventFormRadars, useEventFormState } from '@/components/services';
import { useLatestCallback } from '@/foundation/state/react';
import { AttendeesHeaderContainer } from '../header/attendees-header-container';
import { useAttendeesExport } from '../header/use-attendees-export';
import { useSendToAllAttendees } from '../header/use-send-to-all-attendees';
import type { AttendeesEntityType } from '../picker/attendees-select-props';
import type { getFieldRights } from './get-field-rights';

interface FieldHeaderButtonsProps {
  form: EventFormState;
  setForm: SetEventFormState;
  mode: EventFormMode;
  entityType: AttendeesEntityType;
  organizer: { email: string } | null;
  rights: ReturnType<typeof getFieldRights>['header'];
}

/** Wires the buttons of the attendees' header to the form. */
export function FieldHeaderButtons({
  form,
  setForm,
  mode,
  entityType,
  organizer,
  rights,
}: FieldHeaderButtonsProps) {
  const { attendeesLoadingStatus, initialFormState } = useEventFormState();
  const { attendeesRadars } = useEventFormRadars(mode);
  const exports = useAttendeesExport({ currentFormState: form, mode, entityType });
  // The letter is built from the form on screen, unsaved edits included. `organizer` must stand
  // after the spread, as it replaces the form's own one and may be null.
  const letter = useSendToAllAttendees({
    ...form,
    organizer,
    subject: form.title,
    attendeesLoadingStatus,
    mode,
  });
  const handleSendMailToAll = useLatestCallback(() => {
    letter.onSendAll();
    attendeesRadars.clickSendToAll();
  });
  // The updater starts from the latest state, so an edit made to another field in the meantime is
  // not overwritten.
  const handleAttendeesCanInviteChange = useLatestCallback((attendeesCanInvite: boolean) =>
    setForm((state) => ({ ...state, attendeesCanInvite })),
  );
  // As the server knows the event: another calendar may have been chosen and not saved yet.
  const { uid, calendar } = initialFormState;
  // Built from the two ids alone, so a new `initialFormState` with the same ids keeps the same
  // object.
  const eventUriObject = useMemo(() => ({ uid, calendar: calendar.uid }), [uid, calendar.uid]);

  return (
    <AttendeesHeaderContainer
      {...rights}
      mode={mode}
      attendeesCanInvite={form.attendeesCanInvite}
      showSendMailToAll={letter.isSendAllButtonEnabled}
      eventUriObject={eventUriObject}
      onAttendeesCanInviteChange={handleAttendeesCanInviteChange}
      onCopyAttendeesToClipboard={exports.handleCopyAttendeesEmail}
      onCopyAttendeesToCSV={exports.handleCopyAttendeesCSV}
      onSendMailToAll={handleSendMailToAll}
    />
  );
}
