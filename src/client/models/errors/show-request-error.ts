import { notifyStack } from '@/client/toasts';
import type { GqlErrorMessages } from './gql-error-messages';

/** Tells of a failed request in the words of its table. The toast has a button only where there is a `retry`. */
export function showRequestError(texts: GqlErrorMessages, error: unknown, retry?: () => void): void {
  notifyStack.showError({
    error: texts.getErrorMessage(error),
    testId: texts.getErrorTestId(error),
    withButton: retry !== undefined,
    onRetryClick: retry,
  });
}
