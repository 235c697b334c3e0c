/*
 * Asks a server for a new call link and brings the answers to one shape. One provider is reached
 * by a REST request and the others by a GraphQL mutation; for two of them, configuration decides
 * whether the call's id and password are passed on as well. An answer without a link becomes an
 * error, except where the user must authorise first: then a page is opened and the result is
 * empty. Network errors also raise a toast before they reach the caller.
 */
import { getApolloClient } from '@/client/graphql';
import { fetchTesmarCallLink, isForbiddenResponse } from '@/client/rest';
import type { CallInfo } from '@/components/form-model';
import { CallProvider } from '@/config';
import {
  TESMAR_CALLS_AUTO_UPDATE_DESCRIPTION_ENABLED,
  ZUNTAL_CALLS_AUTO_UPDATE_DESCRIPTION_ENABLED,
} from '@/config/constants';
import { CoreError, isNetworkError } from '@/foundation/errors';
import { getMember, isNumber, isString } from '@/foundation/guards';
import { defineMessages, formatMessage } from '@/foundation/messages';
import { openLink } from '@/ui/links';
import { NOTIFY_ERROR_TEST_IDS, notifyStack } from '@/ui/toasts';
import { CreateCallLink } from './create-call-link.generated';

const messages = defineMessages('call', {
  offline: 'Подключитесь к интернету, чтобы создать ссылку на звонок',
});

export interface CreatedCall {
  link?: string;
  info?: CallInfo;
}

/** Without a link when the user was sent to authorise first. */
export async function requestCallLink(provider: CallProvider, eventTitle: string): Promise<CreatedCall> {
  try {
    // The await is needed: a promise returned without it would reject after this try block had
    // been left, and the toast would not be shown.
    return await requestFrom(provider, eventTitle);
  } catch (error) {
    // The form's row says only that something has gone wrong.
    if (isNetworkError(error))
      notifyStack.showError({
        error: formatMessage(messages.offline),
        testId: NOTIFY_ERROR_TEST_IDS.NetworkError,
        withButton: false,
        goesWhenRead: true,
      });
    // Thrown on even after the toast, because the form's row learns of the failure from it.
    throw error;
  }
}

async function requestFrom(provider: CallProvider, eventTitle: string): Promise<CreatedCall> {
  if (provider === CallProvider.TESMAR) return requestFromIntranet();
  if (provider === CallProvider.TRUECONF) {
    // Only this provider is sent the event's title, and the id and password in its answer are left
    // out.
    return { link: (await requestFromCalendarApi({ eventTitle, type: provider })).link };
  }
  const { link, info } = await requestFromCalendarApi({ type: provider });
  return ZUNTAL_CALLS_AUTO_UPDATE_DESCRIPTION_ENABLED ? { link, info } : { link };
}

async function requestFromCalendarApi(input: {
  type: CallProvider;
  eventTitle?: string;
}): Promise<CreatedCall> {
  const client = await getApolloClient();
  // With this error policy Apollo rejects the mutation on GraphQL errors instead of returning them
  // beside partial data, so they end up in the same catch as network errors.
  const { data } = await client.mutate({
    mutation: CreateCallLink,
    variables: { input },
    errorPolicy: 'none',
  });
  const call = data?.createCallLink;
  // Covers a missing answer, a null call and an empty link alike.
  if (!call?.link) throw createNoLinkError();
  return { link: call.link, info: { id: call.numericID ?? undefined, password: call.pin ?? undefined } };
}

async function requestFromIntranet(): Promise<CreatedCall> {
  const { body } = await fetchTesmarCallLink();
  const authorizationUrl = readText(body, 'oauth_url');
  // Both conditions are needed. A forbidden answer without an address to open goes on to the link
  // check, and fails there if it holds no link either.
  if (isForbiddenResponse(body) && authorizationUrl) {
    openLink(authorizationUrl);
    return {};
  }
  const link = readText(body, 'join_link');
  if (!link) throw createNoLinkError();
  if (!TESMAR_CALLS_AUTO_UPDATE_DESCRIPTION_ENABLED) return { link };
  const credentials = getMember(body, 'short_credentials');
  return { link, info: { id: readText(credentials, 'id'), password: readText(credentials, 'password') } };
}

/**
 * Accepts numbers as well as strings, so an id of 123 becomes '123'. Other values, null among
 * them, give undefined rather than a text such as 'null'.
 */
function readText(record: unknown, key: string): string | undefined {
  const value = getMember(record, key);
  return isString(value) || isNumber(value) ? String(value) : undefined;
}

function createNoLinkError(): CoreError {
  return new CoreError('The answer holds no call link', { kind: 'CALL/NO_LINK' });
}
