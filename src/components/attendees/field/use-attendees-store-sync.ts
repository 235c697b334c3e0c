/*
 * Listens to the attendees store and writes two things back to the form: the organizer's role, and
 * a title when a new event has exactly one guest. The generated title is remembered between calls,
 * so that it can be withdrawn later without touching one typed by the user.
 */
import { useRef } from 'react';
import { useCurrentUser } from '@/client/models';
import { AttendeeRole } from '@/config';
import { AUTO_GENERATE_ONE_ON_ONE_NAME } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { useChangeGlobalStateSelector } from '@/foundation/state/react';
import { isSameEmail } from '@/foundation/text';
import { messages } from '../messages';
import { selectOrganizer, selectSearchedOriginal, selectSelectedAttendees } from '../store/attendees-state';
import type { AttendeesFieldProps } from './attendees-field-props';

/** What the rest of the form takes from its attendees: the organizer's role, and the title of a meeting of two. */
export function useAttendeesStoreSync({
  currentFormState: form,
  setCurrentFormState,
  mode,
}: Pick<AttendeesFieldProps, 'currentFormState' | 'setCurrentFormState' | 'mode'>): void {
  const { user } = useCurrentUser();
  const generatedTitle = useRef<string>(undefined);

  useChangeGlobalStateSelector(selectOrganizer, ({ value: organizer }) => {
    // A form without a role counts as required. Stopping on equal roles spares the form a write
    // that changes nothing.
    if (!organizer || organizer.role === (form.organizer.role ?? AttendeeRole.REQUIRED)) return;
    setCurrentFormState((state) => ({ ...state, organizer: { ...state.organizer, role: organizer.role } }));
  });

  useChangeGlobalStateSelector(selectSelectedAttendees, ({ value: selected }) => {
    if (!AUTO_GENERATE_ONE_ON_ONE_NAME || mode !== 'create') return;
    const guest = selected.length === 1 ? selected[0] : undefined;
    if (!guest) {
      // With no guest or with several, the title goes only if it is still the generated one; an
      // edited title stays.
      if (form.title !== generatedTitle.current) return;
      generatedTitle.current = undefined;
      setCurrentFormState((state) => ({ ...state, title: '' }));
      return;
    }
    // Somebody added by address alone has no name, so it is looked for among the search results.
    // If it is not there either, no title is made.
    const name =
      guest.name || selectSearchedOriginal().find(({ email }) => isSameEmail(email, guest.email))?.name;
    if (!name || form.title !== '') return;
    const title = formatMessage(messages.oneOnOneTitle, { guest: name, user: user.name });
    generatedTitle.current = title;
    setCurrentFormState((state) => ({ ...state, title }));
  });
}
