import { isAuthError, isGraphqlClientError, isNetworkError } from '@/foundation/errors';
import { getMemberText, hasKey, isArray } from '@/foundation/guards';
import { formatMessage } from '@/foundation/messages';
import { NOTIFY_ERROR_TEST_IDS } from '@/ui/toasts';
import { messages } from '../messages';

export interface KnownServerError {
  text: string;
  testId: string;
}

export interface ErrorData {
  errorText: string;
  /** False where another try would fail alike, or do harm. */
  allowRetry: boolean;
}

/** Chooses the text and the test id of an error toast. Each feature has a table of its own on this base. */
export abstract class GqlErrorMessages {
  /** By the server's message. */
  readonly gqlMessages: Readonly<Record<string, KnownServerError>> = {};
  abstract readonly netWorkMessage: string;
  abstract readonly defaultMessage: string;
  readonly defaultTestId: string | undefined = undefined;

  getGQLError(error: unknown): KnownServerError | null {
    return (
      getServerMessages(error)
        .map((message) => this.matchServerMessage(message))
        .find(Boolean) ?? null
    );
  }

  getGQLErrorMessage(error: unknown): string | null {
    return this.getGQLError(error)?.text || null;
  }

  getGQLErrorTestId(error: unknown): string | null {
    return this.getGQLError(error)?.testId || null;
  }

  getErrorMessage(error?: unknown): string {
    if (!isGraphqlClientError(error)) return this.defaultMessage;
    if (isNetworkError(error)) return this.netWorkMessage;
    // Where the page does not leave for the sign-in by itself, nothing else tells why no attempt succeeds.
    const otherMessage = isAuthError(error) ? formatMessage(messages.signedOut) : this.defaultMessage;
    return this.getGQLErrorMessage(error) ?? otherMessage;
  }

  getErrorData(error?: unknown): ErrorData {
    return { errorText: this.getErrorMessage(error), allowRetry: true };
  }

  getErrorTestId(error?: unknown): string | undefined {
    if (!isGraphqlClientError(error)) return this.defaultTestId;
    if (isNetworkError(error)) return NOTIFY_ERROR_TEST_IDS.NetworkError;
    return this.getGQLErrorTestId(error) ?? this.defaultTestId;
  }

  /** A table whose messages end in a value overrides this. */
  protected matchServerMessage(message: string): KnownServerError | undefined {
    return Object.entries(this.gqlMessages).find(([known]) => known === message)?.[1];
  }
}

export function getServerMessages(error: unknown): string[] {
  const errors = hasKey(error, 'graphQLErrors') && isArray(error.graphQLErrors) ? error.graphQLErrors : [];
  return errors.map(getMessage);
}

/** Empty for whatever has none. */
export function getMessage(error: unknown): string {
  return getMemberText(error, 'message');
}
