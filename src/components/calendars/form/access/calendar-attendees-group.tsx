/*
 * Lets the owner pick people for one kind of access and shows them to the others. Typed text
 * drives a contact search, whose results are offered without those already chosen. Options, single
 * addresses and pasted batches all pass through add, which drops repeats before telling the
 * parent. The chosen people live in the parent; only the typed text and the reported open state
 * are kept here.
 */
import { type RefObject, useEffect, useRef, useState } from 'react';
import {
  AttendeesFormField,
  AttendeesSelectContainer,
  type AttendeesSelectProps,
  useContactsSearch,
} from '@/components/attendees';
import { type FormAttendee, makeVirtualAttendee, virtualAttendeeFromEmail } from '@/components/form-model';
import { LoadState } from '@/config';
import { BACKSPACE_DELETE_ATTENDEE } from '@/config/constants';
import { normalizeEmail, toEmailSet, uniqueByEmail } from '@/foundation/text';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from '../calendar-form.module.css';
import { type AccessEntry, accessEntriesToAttendees } from './access-entries';

type Person = AccessEntry['user'];

interface CalendarAttendeesGroupProps extends Pick<AttendeesSelectProps, 'setRefusedCount'> {
  attendees: readonly AccessEntry[];
  scrollableRef: RefObject<HTMLElement | null>;
  userEmail: string;
  ownerEmail: string;
  label: string;
  isEditable: boolean;
  testId: string;
  onAdd: (people: Person[]) => void;
  onDelete: (person: Person) => void;
  onOpenChange: (isOpen: boolean) => void;
}

/**
 * Drops what was made for display, leaving what an access entry stores.
 */
const toPerson = ({ email, name }: FormAttendee): Person => ({ email, name });

/** The picker of those who have one kind of access. */
export function CalendarAttendeesGroup({
  attendees,
  scrollableRef,
  userEmail,
  ownerEmail,
  label,
  isEditable,
  testId,
  onAdd,
  onDelete,
  onOpenChange,
  setRefusedCount,
}: CalendarAttendeesGroupProps) {
  const [typed, setTyped] = useState('');
  const { search, state: found } = useContactsSearch(userEmail);
  // A ref, because a change of it must not draw the picker again.
  const isReportedOpen = useRef(false);

  const selected = uniqueByEmail(accessEntriesToAttendees(attendees));
  // The owner is added by hand, since the read group does not contain them and would otherwise
  // offer them as a reader.
  const taken = toEmailSet([...selected, { email: ownerEmail }]);
  const isNew = ({ email }: { email: string }) => !taken.has(normalizeEmail(email));

  // Somebody who cannot edit has no use for suggestions, so no search is made. For an editor it
  // also runs on mount, with an empty text.
  useEffect(() => {
    if (isEditable) search(typed);
  }, [isEditable, search, typed]);

  function add(picked: FormAttendee[], unread: string): void {
    // The field keeps the text that was not taken, even if nobody new is found.
    setTyped(unread);
    // Repeats within the batch go first, then those already here: of a new address pasted twice
    // and one already chosen, a single person reaches onAdd.
    const newcomers = uniqueByEmail(picked).filter(isNew);
    if (newcomers.length > 0) onAdd(newcomers.map(toPerson));
  }

  // Pasted addresses have no contact behind them, so attendees are made from the normalized text.
  const addEmails = (emails: string[], unread: string) =>
    add(
      emails.map((email) => virtualAttendeeFromEmail({ email: normalizeEmail(email) })),
      unread,
    );

  function reportOpen(isOpen: boolean): void {
    // Passes on changes only: a second open in a row, or a close before any open, is not reported.
    if (isOpen !== isReportedOpen.current) onOpenChange(isOpen);
    isReportedOpen.current = isOpen;
  }

  // The owner goes in apart from the rest, yet counts in attendeesCount. In the read group there
  // is no such entry, so organizer is null.
  return (
    <AttendeesFormField className={styles.picker} {...getTestIdProps(testId)}>
      <AttendeesSelectContainer
        entityType="calendar"
        scrollableRef={scrollableRef}
        label={label}
        organizer={selected.find(({ isOrganizer }) => isOrganizer) ?? null}
        selected={selected.filter(({ isOrganizer }) => !isOrganizer)}
        options={found.contacts.filter(isNew).map((contact) => makeVirtualAttendee(contact))}
        hasSearchFailed={found.hasFailed}
        attendeesCount={selected.length}
        inputValue={typed}
        userEmail={userEmail}
        attendeesLoadingStatus={LoadState.LOADED}
        isEditable={isEditable}
        allowToAdd={isEditable}
        allowToDelete={isEditable}
        alwaysShowOrganizer={!isEditable}
        allowToDeleteLastSelectedOnBackspace={BACKSPACE_DELETE_ATTENDEE}
        setRefusedCount={setRefusedCount}
        onInputValueChange={setTyped}
        onAutocompleteOptionSelect={(option, unread) => add([option], unread)}
        onEmailSelect={(email, unread) => addEmails([email], unread)}
        onEmailsBatchSelect={addEmails}
        onDeleteAttendee={(attendee) => onDelete(toPerson(attendee))}
        onAttendeesOpen={() => reportOpen(true)}
        onAttendeesClose={() => reportOpen(false)}
      />
    </AttendeesFormField>
  );
}
