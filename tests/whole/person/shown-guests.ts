import { contacts } from '../../../host/mail-api/contacts';
import type { AttendeesRow } from '../../screens/attendees-row';
import type { Look } from './server-sights';

const names = new Map(
  contacts.flatMap((contact) => contact.emails.map((email) => [email, contact.display_name])),
);

/** An address that was typed faster than the contacts came stands there as it was typed. */
export const toShownName = (email: string) => new RegExp(`${names.get(email) ?? email}|${email}`);

/** The list may be folded. */
export async function unfold(people: AttendeesRow): Promise<void> {
  if (await people.more.isVisible()) await people.more.click();
}

/** Which of the guests that an event should have stand in its form. */
export async function readGuests(people: AttendeesRow, look: Look): Promise<Look> {
  await unfold(people);
  const shown = await people.chips.allInnerTexts();
  const guests = Object.keys(look).filter((field) => field.startsWith('guest '));
  const isShown = (field: string) => {
    const name = toShownName(field.slice('guest '.length));
    return shown.some((text) => name.test(text));
  };
  return Object.fromEntries(guests.map((field) => [field, isShown(field) ? '1' : '']));
}
