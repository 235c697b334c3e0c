import { GqlErrorMessages } from '@/client/models';
import { formatMessage } from '@/foundation/messages';
import { NOTIFY_COMMON_TEXTS, NOTIFY_ERROR_TEST_IDS, notifyStack } from '@/ui/toasts';
import { getFailedRequest } from './cloud/cloud-errors';
import { messages } from './messages';

abstract class CloudErrorMessages extends GqlErrorMessages {
  override readonly defaultTestId = NOTIFY_ERROR_TEST_IDS.SomethingWrong;
}

class AttachUploadErrorMessages extends CloudErrorMessages {
  readonly netWorkMessage = formatMessage(messages.uploadOffline);
  readonly defaultMessage = formatMessage(messages.uploadFailed);
}

class AttachDownloadErrorMessages extends CloudErrorMessages {
  readonly netWorkMessage = formatMessage(messages.downloadOffline);
  readonly defaultMessage = formatMessage(messages.downloadFailed);
}

class ArchiveErrorMessages extends CloudErrorMessages {
  readonly netWorkMessage = formatMessage(messages.archiveOffline);
  readonly defaultMessage = formatMessage(messages.archiveFailed);
}

function show(texts: CloudErrorMessages, error: unknown): void {
  const request = getFailedRequest(error);
  notifyStack.showError({
    error: texts.getErrorMessage(request),
    testId: texts.getErrorTestId(request),
    closable: true,
    withButton: false,
  });
}

export const showAttachError = (error: unknown) => show(new AttachUploadErrorMessages(), error);
export const showDownloadError = (error: unknown) => show(new AttachDownloadErrorMessages(), error);
export const showArchiveError = (error: unknown) => show(new ArchiveErrorMessages(), error);

export function showOpenError(): void {
  notifyStack.showError({ error: NOTIFY_COMMON_TEXTS.Error, withButton: false });
}
