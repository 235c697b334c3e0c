/** A contact as the address-book API gives it. Beside the members named here it may hold any other. */
export interface Contact {
  id: string;
  emails?: string[];
  display_name?: string;
  name?: { first?: string; middle?: string; last?: string };
  nick?: string;
  /** Higher first. */
  priority?: number;
  flags?: Record<string, unknown>;
  labels?: string[];
  [member: string]: unknown;
}

/** What a whole download of the address book asks for. */
export const AB_CONTACT_FIELDS = [
  'id',
  'emails',
  'flags',
  'priority',
  'name',
  'display_name',
  'nick',
  'sex',
  'company',
  'job_title',
  'boss',
  'address',
  'phones',
  'social',
  'avatars',
  'labels',
  'comment',
  'birthday',
  'department',
  'mailer',
  'last_seen',
  'common_id',
] as const;

/** What every answer shows of a contact. */
const AB_CONTACT_BASE_FIELDS = ['id', 'emails', 'display_name', 'priority'] as const;

export const AB_SUGGEST_FIELDS = [
  'id',
  'email',
  'display_name',
  'name',
  'nick',
  'job_title',
  'department',
] as const;

/** Without a wish, the members that every answer shows. */
export function getProjectionKeysForAbContact(fields: readonly string[] = []): string[] {
  return [...new Set([...fields, ...AB_CONTACT_BASE_FIELDS])];
}

/** Takes over those of the members that a contact has. */
export function buildProjection(keys: readonly string[]): (contact: Contact) => Contact {
  return (contact) => ({
    ...Object.fromEntries(keys.map((key) => [key, contact[key]]).filter(([, value]) => value !== undefined)),
    id: contact.id,
  });
}
