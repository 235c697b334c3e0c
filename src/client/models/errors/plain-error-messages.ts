/*
 * Makes an error table from two messages, formatted once on construction. With gqlMessages left
 * empty, a server's refusal gets the failed text, or the signed-out one for an auth error.
 */
import { formatMessage, type Message } from '@/foundation/messages';
import { NOTIFY_ERROR_TEST_IDS } from '@/ui/toasts';
import { GqlErrorMessages } from './gql-error-messages';

/** For a request that fails in no way of its own. */
export class PlainErrorMessages extends GqlErrorMessages {
  readonly netWorkMessage: string;
  readonly defaultMessage: string;

  constructor(
    offline: Message,
    failed: Message,
    override readonly defaultTestId: string = NOTIFY_ERROR_TEST_IDS.SomethingWrong,
  ) {
    super();
    this.netWorkMessage = formatMessage(offline);
    this.defaultMessage = formatMessage(failed);
  }
}
