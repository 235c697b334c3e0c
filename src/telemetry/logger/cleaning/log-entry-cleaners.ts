/*
 * Recognises the kinds of objects that are logged by the members they have and swaps each for a
 * short record; a value that does not match is handed on unchanged. The cleaners run in the order
 * of the list at the end, each on the result of the one before. The walk then goes on into the
 * members of the short record, so what one cleaner keeps whole can be shortened one level deeper.
 * Secrets are not cut here but in a later step.
 */
import { getMember, hasKey, hasKeys, isString } from '@/foundation/guards';
import type { ValueCleaner } from '@/foundation/log-cleaners';
import { createTopLevelArgCleaner } from './entry-cleaner';

/** The text that a GraphQL document was parsed from. */
function getSourceText(document: unknown): string | undefined {
  // Only a string is accepted, so the parsed tree cannot slip into the line in place of its text.
  const text = getMember(getMember(getMember(document, 'loc'), 'source'), 'body');
  return isString(text) ? text : undefined;
}

/**
 * Gives each asked key a place in the result: a calendar without `access` comes out with `access:
 * undefined`.
 */
function pick(value: unknown, keys: readonly string[]): Record<string, unknown> {
  return Object.fromEntries(keys.map((key) => [key, getMember(value, key)]));
}

/** A GraphQL request carries its parsed document, which is many times as long as its text. */
export const operationCleaner = createTopLevelArgCleaner((value) => {
  // All three keys are needed. A record with a `query` alone passes, and its document is caught
  // one level deeper by the next cleaner.
  if (!hasKeys(value, 'query', 'operationName', 'variables')) return value;
  const { operationName, variables, query } = value;
  return { operationName, variables, query: getSourceText(query) };
});

const documentCleaner = createTopLevelArgCleaner((value) =>
  hasKeys(value, 'kind', 'definitions') && value.kind === 'Document'
    ? { query: getSourceText(value) }
    : value,
);

const watchedQueryCleaner = createTopLevelArgCleaner((value) => {
  // The variables sit in `options` here, not beside the query. `queryName` is not required for a
  // match.
  if (!hasKeys(value, 'queryId', 'query', 'options')) return value;
  return {
    queryName: getMember(value, 'queryName'),
    query: getSourceText(value.query),
    variables: getMember(value.options, 'variables'),
  };
});

const requestCleaner = createTopLevelArgCleaner((value) => {
  // One of the three keys is enough. A plain record with just `url` and `method` stays whole.
  const isRequest =
    hasKey(value, 'transformRequest') || hasKey(value, 'transformResponse') || hasKey(value, 'adapter');
  if (!isRequest) return value;
  return {
    ...pick(value, ['url', 'method', 'params', 'headers', 'data']),
    __typename: 'HttpRequestConfig',
  };
});

const responseCleaner = createTopLevelArgCleaner((value) => {
  if (!hasKeys(value, 'config', 'headers', 'status', 'data')) return value;
  // `config` is kept as it is and becomes a short request when the walk reaches it; the `request`
  // member is dropped.
  return { ...pick(value, ['config', 'status', 'headers', 'data']), __typename: 'HttpResponse' };
});

const eventCleaner = createTopLevelArgCleaner((value) => {
  // Presence counts, not the value: a `recurrenceID` of null still makes an event, with or without
  // its type name.
  const isEvent = getMember(value, '__typename') === 'Event' || hasKeys(value, 'uid', 'recurrenceID');
  if (!isEvent) return value;
  return {
    uid: getMember(value, 'uid'),
    calendarID: getMember(getMember(value, 'calendar'), 'uid'),
    recurrenceID: getMember(value, 'recurrenceID'),
    title: getMember(value, 'title'),
    __typename: 'Event',
  };
});

const calendarCleaner = createTopLevelArgCleaner((value) => {
  const isCalendar =
    hasKeys(value, 'uid', 'type', 'isDefault') || getMember(value, '__typename') === 'Calendar';
  if (!isCalendar) return value;
  // A shortened event comes through here untouched, as it has neither `type` nor `isDefault` and
  // another type name.
  return { ...pick(value, ['uid', 'title', 'type', 'access']), __typename: 'Calendar' };
});

const contactCleaner = createTopLevelArgCleaner((value) => {
  if (!hasKeys(value, 'id', 'display_name', 'priority')) return value;
  // The address is still in the clear at this point; the step that cuts secrets replaces it
  // afterwards.
  return { ...pick(value, ['id', 'display_name', 'name', 'email']), __type: 'AddressbookContact' };
});

/** What the calendar logs most, cut down to what tells one from another. */
export const logEntryCleaners: readonly ValueCleaner[] = [
  operationCleaner,
  documentCleaner,
  watchedQueryCleaner,
  requestCleaner,
  responseCleaner,
  eventCleaner,
  calendarCleaner,
  contactCleaner,
];
