/*
 * Shows the people of a calendar in two pickers, one for write and one for read access. The flat
 * list from the form is split for drawing, and each change is sent back as a function that splits,
 * reduces and joins the list it is given. Both pickers get their handlers from getGroupProps, so
 * they differ only in access, people, texts and test ids.
 */
import type { RefObject } from 'react';
import { useCurrentUser } from '@/client/models';
import type { AttendeesSelectProps } from '@/components/attendees';
import { AccessInput } from '@/config';
import { formatMessage } from '@/foundation/messages';
import { isSameEmail } from '@/foundation/text';
import { FormBlock } from '../form-block';
import { CALENDAR_FORM_MESSAGES as messages } from '../messages';
import { CALENDAR_FORM_TEST_IDS } from '../test-ids';
import type { CalendarFormRadars } from '../use-calendar-form-radars';
import { type AccessEntry, getCalendarOwnerEmail } from './access-entries';
import {
  type AttendeesAccessAction,
  attendeesAccessReducer,
  splitAttendeesByAccess,
} from './attendees-access-reducer';
import { CalendarAttendeesGroup } from './calendar-attendees-group';

interface CalendarAttendeesAccessProps extends Pick<AttendeesSelectProps, 'setRefusedCount'> {
  attendees: readonly AccessEntry[];
  /** In it the suggestions are brought out from under the form's footer. */
  scrollableRef: RefObject<HTMLElement | null>;
  radars?: CalendarFormRadars['attendees'];
  /**
   * Takes a function, not a list, so that two changes made before the next render build on each
   * other.
   */
  onChange: (change: (attendees: readonly AccessEntry[]) => readonly AccessEntry[]) => void;
}

const TEST_IDS = CALENDAR_FORM_TEST_IDS.ATTENDEES;

/** Who may change the calendar's events and who may only see them. Only its owner decides. */
export function CalendarAttendeesAccess({
  attendees,
  scrollableRef,
  radars,
  setRefusedCount,
  onChange,
}: CalendarAttendeesAccessProps) {
  const { user } = useCurrentUser();
  const groups = splitAttendeesByAccess(attendees);
  // With no FULL entry the current user is taken for the owner, and so may edit.
  const ownerEmail = getCalendarOwnerEmail(attendees) || user.email;
  const isOwner = isSameEmail(ownerEmail, user.email);

  function change(type: AttendeesAccessAction['type'], people: AccessEntry['user'][]): void {
    // Starts from current, not from the groups drawn above, which may already be out of date.
    onChange((current) => {
      // People are applied one by one: adding two runs the reducer twice, the second time on the
      // result of the first.
      const changed = people.reduce(
        (state, person) => attendeesAccessReducer(state, { type, user: person }),
        splitAttendeesByAccess(current),
      );
      // Readers come first, then writers, whatever the order was before.
      return [...changed.attendeesRead, ...changed.attendeesWrite];
    });
  }

  const getGroupProps = (access: AccessInput) => ({
    scrollableRef,
    userEmail: user.email,
    ownerEmail,
    isEditable: isOwner,
    setRefusedCount,
    onOpenChange: (isOpen: boolean) =>
      isOpen ? radars?.openAttendees(access) : radars?.closeAttendees(access),
    onAdd(people: AccessEntry['user'][]) {
      change(`@attendeesAccess/ADD_${access}`, people);
      // Counts one selection per person, so a pasted batch of three is reported three times.
      for (const _person of people) radars?.selectAttendee(access);
    },
    onDelete(person: AccessEntry['user']) {
      change(`@attendeesAccess/DELETE_${access}`, [person]);
      radars?.deleteAttendee(access);
    },
  });

  const writeTitle = formatMessage(messages.attendeesWrite);
  const readTitle = formatMessage(messages.attendeesRead);
  // An empty read group is hidden from those who cannot fill it; the owner still needs it to add
  // the first reader.
  return (
    <>
      <FormBlock
        title={writeTitle}
        description={formatMessage(messages.accessWriteDescription)}
        titleTestId={TEST_IDS.WRITE_TITLE}
      >
        <CalendarAttendeesGroup
          {...getGroupProps(AccessInput.WRITE)}
          attendees={groups.attendeesWrite}
          label={writeTitle}
          testId={TEST_IDS.WRITE}
        />
      </FormBlock>
      {(isOwner || groups.attendeesRead.length > 0) && (
        <FormBlock
          title={readTitle}
          description={formatMessage(messages.accessReadDescription)}
          titleTestId={TEST_IDS.READ_TITLE}
        >
          <CalendarAttendeesGroup
            {...getGroupProps(AccessInput.READ)}
            attendees={groups.attendeesRead}
            label={readTitle}
            testId={TEST_IDS.READ}
          />
        </FormBlock>
      )}
    </>
  );
}
