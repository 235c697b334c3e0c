/*
 * Offers one interface over two places to find contacts, the address book and the messenger, and
 * `getContactSource` picks between them by the running app. Both work alike: an empty text asks
 * for a plain list, any other text for a search. The request goes out through `post`, and the
 * mapper for that answer turns it into contacts.
 */
import type { TypedDocumentNode } from '@apollo/client/core';
import { getOAuthApiService } from '@/client/auth';
import { getApolloClient } from '@/client/graphql';
import {
  Contacts,
  OlmexContactsGet,
  OlmexContactsSeachMutation,
  SmartSuggestsMutation,
} from '@/client/graphql/documents';
import { RestMutationClient } from '@/client/rest';
import { getAppSource, isZuntalTouch } from '@/config';
import { createUuid } from '@/foundation/ids';
import { buildUrl } from '@/foundation/links';
import type { Contact } from './contact';
import {
  mapMessengerContacts,
  mapMessengerSearchResults,
  mapSmartContacts,
  mapSuggestContacts,
} from './contact-mappers';

const CONTACTS_LIMIT = 20;

export interface ContactQuery {
  /** The user's. */
  email: string;
  /** Without one, those to whom the user usually writes. */
  text?: string;
}

interface ContactSource {
  /** How long typing must pause before a live search asks. */
  typingPauseMs: number;
  /** Null when the source cannot be asked now. */
  fetch: (query: ContactQuery) => Promise<Contact[] | null>;
}

interface RestVariables {
  queryParams?: unknown;
  body?: unknown;
}

/**
 * With "no-cache" Apollo neither reads the answer from its cache nor stores it there, so each call
 * reaches the network. Failures are not caught here: the promise rejects and the caller decides.
 */
async function post<Answer>(mutation: TypedDocumentNode<Answer, RestVariables>, variables: RestVariables) {
  const client = await getApolloClient();
  const context = RestMutationClient.get().markContext();
  return (await client.mutate({ mutation, variables, context, fetchPolicy: 'no-cache' })).data;
}

const addressBook: ContactSource = {
  typingPauseMs: 100,
  async fetch({ email, text }) {
    if (!text) {
      const queryParams = buildUrl('', { limit: CONTACTS_LIMIT, simple: true, email });
      return mapSmartContacts(await post(Contacts, { queryParams, body: {} }));
    }
    const queryParams = buildUrl('', { limit: CONTACTS_LIMIT, email, search: text.trim() });
    return mapSuggestContacts(await post(SmartSuggestsMutation, { queryParams, body: {} }));
  },
};

function makeMessengerRequestId(): string {
  return `calendar_${createUuid()}-${Date.now()}`;
}

const messenger: ContactSource = {
  typingPauseMs: 500,
  async fetch({ text }) {
    // Read anew for each request, so a token that arrives later is used by the next one. Until
    // then the result is null, which differs from an empty list: nobody was asked.
    const msgsid = getOAuthApiService().accessToken;
    if (!msgsid) return null;
    if (!text) {
      const body = { msgsid, reqId: makeMessengerRequestId(), params: { nodeleted: true, nobot: true } };
      return mapMessengerContacts(await post(OlmexContactsGet, { body }));
    }
    const params = { keyword: text, withoutBlocked: true, withoutBots: true };
    const body = { msgsid, reqId: createUuid(), params };
    return mapMessengerSearchResults(await post(OlmexContactsSeachMutation, { body }));
  },
};

/**
 * Chosen on each call, not once at load.
 */
export function getContactSource(): ContactSource {
  return isZuntalTouch(getAppSource()) ? messenger : addressBook;
}
