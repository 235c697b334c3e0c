import { NOTIFY_COMMON_TEXTS } from './messages';
import { notifyStack } from './notify-stack';
import { NOTIFY_ERROR_TEST_IDS } from './toast-test-ids';

/** For a failure that has no words of its own. Given a way to try again, it stays until the user has chosen. */
export function showSomethingWrong(onRetryClick?: () => void): void {
  notifyStack.showError({
    error: NOTIFY_COMMON_TEXTS.Error,
    testId: NOTIFY_ERROR_TEST_IDS.SomethingWrong,
    withButton: onRetryClick !== undefined,
    onRetryClick,
    autohide: !onRetryClick,
  });
}
