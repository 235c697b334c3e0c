import { isArray, isString } from '@/foundation/guards';
import type { Contact } from './contact';
import { normalizeName } from './search-text';

/** The user's own contacts come before those that all colleagues share. */
export type ContactType = 'personal' | 'common';

export interface StoredContact extends Contact {
  type: ContactType;
  /** The first address. */
  email: string;
  priority: number;
  normalized_display_name: string;
  normalized_first_name: string;
  normalized_middle_name: string;
  normalized_last_name: string;
  normalized_nick_name: string;
}

/** The contact with all that searches and orders go by. */
export function toStoredContact(contact: Contact): StoredContact {
  const { emails, flags, name, priority } = contact;
  const email = isArray(emails) && isString(emails[0]) ? emails[0] : '';
  return {
    ...contact,
    type: flags?.personal === true ? 'personal' : 'common',
    email,
    priority: priority ?? 0,
    normalized_display_name: normalizeName(contact.display_name),
    normalized_first_name: normalizeName(name?.first),
    normalized_middle_name: normalizeName(name?.middle),
    normalized_last_name: normalizeName(name?.last),
    normalized_nick_name: normalizeName(contact.nick),
    flags: { ...flags, has_mailbox: isArray(emails) && emails.length > 0 },
  };
}
