import { notifyStack } from '@/ui/toasts';
import type { GqlErrorMessages } from './gql-error-messages';

/**
 * Tells of a failed request in the words of its table. The toast has a button where a `retry` is given and makes sense,
 * and stays where that button is the only way back to what the person has written. Gives its id.
 */
export function showRequestError(
  texts: GqlErrorMessages,
  error: unknown,
  retry?: () => void,
  { stays = false } = {},
): number {
  const { errorText, allowRetry } = texts.getErrorData(error);
  const withButton = allowRetry && retry !== undefined;
  return notifyStack.showError({
    error: errorText,
    testId: texts.getErrorTestId(error),
    withButton,
    onRetryClick: retry,
    autohide: !stays,
    goesWhenRead: !withButton,
  });
}
