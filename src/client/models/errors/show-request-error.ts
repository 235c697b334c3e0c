import { notifyStack } from '@/ui/toasts';
import type { GqlErrorMessages } from './gql-error-messages';

/**
 * Tells of a failed request in the words of its table. The toast has a button where a `retry` is given and makes sense,
 * and stays where that button is the only way back to what the person has written. Gives its id. A `hint` stands below.
 */
export function showRequestError(
  texts: GqlErrorMessages,
  error: unknown,
  retry?: () => void,
  { stays = false, hint }: { stays?: boolean; hint?: string | undefined } = {},
): number {
  const { errorText, allowRetry } = texts.getErrorData(error);
  const withButton = allowRetry && retry !== undefined;
  return notifyStack.showError({
    error: hint ? `${errorText}\n${hint}` : errorText,
    testId: texts.getErrorTestId(error),
    withButton,
    onRetryClick: retry,
    autohide: !stays,
    goesWhenRead: !withButton,
  });
}
