import type { GqlErrorMessages } from '@/client/models';
import { notifyStack } from '@/client/toasts';

export function showRequestError(texts: GqlErrorMessages, error: unknown): void {
  notifyStack.showError({
    error: texts.getErrorMessage(error),
    testId: texts.getErrorTestId(error),
    withButton: false,
  });
}
