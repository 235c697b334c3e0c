/*
 * Wraps the mutation that proposes another time for an event and supplies the texts for its
 * failure. The hook does not handle errors itself: its promise rejects, and the caller passes the
 * error on together with the message class.
 */
import { useMutation } from '@apollo/client';
import {
  CreateSuggestEventTime,
  type EventURI,
  type SuggestEventTimeInput,
} from '@/client/graphql/documents';
import { GqlErrorMessages } from '@/client/models';
import { formatMessage } from '@/foundation/messages';
import { NOTIFY_ERROR_TEST_IDS } from '@/ui/toasts';
import { messages } from './messages';

export class AlternativeTimeSuggestErrorMessages extends GqlErrorMessages {
  readonly netWorkMessage = formatMessage(messages.offline);
  readonly defaultMessage = formatMessage(messages.failed);
  override readonly defaultTestId = NOTIFY_ERROR_TEST_IDS.CreateEventTimeSuggest;
}

export function useCreateAlternativeTimeSuggest() {
  // An answer that carries errors is a failure.
  const [mutate, { loading }] = useMutation(CreateSuggestEventTime, { errorPolicy: 'none' });
  // Resolves only for an answer without errors, so code after an await may count on success.
  const createAlternativeTimeSuggest = (variables: { uri: EventURI; input: SuggestEventTimeInput }) =>
    mutate({ variables });
  return { createAlternativeTimeSuggest, loading };
}
