/*
 * Turns four kinds of server answers into one flat list of contacts. Each path builds its contacts
 * through `mapAddressBookContact`, which makes every field a string, and then drops those whose
 * email came out empty. An answer without its list gives an empty array.
 */
import { uniq } from 'es-toolkit';
import type {
  ContactsAnswer,
  OlmexContactsGetAnswer,
  OlmexContactsSeachMutationAnswer,
  SmartSuggestsMutationAnswer,
} from '@/client/graphql/documents';
import { isArray, isObject, isString } from '@/foundation/guards';
import type { Contact } from './contact';

type Answer<Data> = Data | null | undefined;

/**
 * Ids may come as numbers: 7 becomes "7". Null, objects and the like become an empty string.
 */
const toText = (value: unknown) => (isString(value) || typeof value === 'number' ? String(value) : '');
const hasEmail = ({ email }: Contact) => email !== '';

function readEntries(answer: Answer<ContactsAnswer>): Record<string, unknown>[] {
  const entries = answer?.contacts?.body?.contacts;
  return isArray(entries) ? entries.filter(isObject) : [];
}

function mapAddressBookContact(entry: Record<string, unknown>): Contact {
  const [id, email] = [toText(entry.id), toText(entry.email)];
  return {
    id,
    email,
    uniqueKey: `${id}-${email}`,
    name: toText(entry.display_name),
    nick: toText(entry.nick),
  };
}

/**
 * The `sn` serves as both id and email, so the key repeats it.
 */
function mapMessengerPerson(sn: Answer<string>, friendly: Answer<string>): Contact {
  return mapAddressBookContact({ id: sn, email: sn, display_name: friendly, nick: friendly });
}

/**
 * One entry becomes a contact for each distinct address, and none if it has no `emails` array.
 * Repeats go before mapping, since they would produce equal keys.
 */
export function mapSmartContacts(answer: Answer<ContactsAnswer>): Contact[] {
  return readEntries(answer)
    .flatMap((entry) =>
      uniq(isArray(entry.emails) ? entry.emails : []).map((email) =>
        mapAddressBookContact({ ...entry, email }),
      ),
    )
    .filter(hasEmail);
}

export function mapSuggestContacts(answer: Answer<SmartSuggestsMutationAnswer>): Contact[] {
  return readEntries(answer).map(mapAddressBookContact).filter(hasEmail);
}

export function mapMessengerContacts(answer: Answer<OlmexContactsGetAnswer>): Contact[] {
  const persons = answer?.contacts?.results?.persons ?? [];
  return persons.map((person) => mapMessengerPerson(person?.sn, person?.friendly)).filter(hasEmail);
}

export function mapMessengerSearchResults(answer: Answer<OlmexContactsSeachMutationAnswer>): Contact[] {
  const found = answer?.contacts?.results?.data ?? [];
  return found.map((entry) => mapMessengerPerson(entry?.sn, entry?.anketa?.friendly)).filter(hasEmail);
}
