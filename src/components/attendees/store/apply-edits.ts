import type { EventFormState, FormAttendee } from '@/components/form-model';
import { normalizeEmail, toEmailSet } from '@/foundation/text';

/** The server's list as it will be once the form is saved. */
export function applyEdits(
  saved: readonly FormAttendee[],
  form: Pick<EventFormState, 'attendees' | 'deletedAttendees'>,
): FormAttendee[] {
  const known = toEmailSet(saved);
  const deleted = new Set(form.deletedAttendees.map(normalizeEmail));
  return [
    ...saved.filter(({ email }) => !deleted.has(normalizeEmail(email))),
    ...form.attendees.filter(({ email, isEditable }) => isEditable && !known.has(normalizeEmail(email))),
  ];
}
