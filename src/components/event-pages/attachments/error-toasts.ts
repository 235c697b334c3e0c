/*
 * Shows the toasts for failed attachment actions. Each action brings one text for being offline
 * and one for other failures, and PlainErrorMessages picks by the request error behind the result.
 */
import { PlainErrorMessages } from '@/client/models';
import type { Message } from '@/foundation/messages';
import { NOTIFY_COMMON_TEXTS, notifyStack } from '@/ui/toasts';
import { getFailedRequest } from './cloud/cloud-errors';
import { messages } from './messages';

function show(error: unknown, offline: Message, failed: Message): void {
  const texts = new PlainErrorMessages(offline, failed);
  // Only an error of the API kind has a request behind it; for others, such as an empty file, this
  // is undefined.
  const request = getFailedRequest(error);
  notifyStack.showError({
    error: texts.getErrorMessage(request),
    testId: texts.getErrorTestId(request),
    closable: true,
    withButton: false,
  });
}

export const showAttachError = (error: unknown) => show(error, messages.uploadOffline, messages.uploadFailed);
export const showDownloadError = (error: unknown) =>
  show(error, messages.downloadOffline, messages.downloadFailed);
export const showArchiveError = (error: unknown) =>
  show(error, messages.archiveOffline, messages.archiveFailed);

export function showOpenError(): void {
  notifyStack.showError({ error: NOTIFY_COMMON_TEXTS.Error, withButton: false });
}
