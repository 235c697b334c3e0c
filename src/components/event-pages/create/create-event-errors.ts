import { GqlErrorMessages } from '@/client/models';
import { getRuleErrorData } from '@/components/recurrence';
import { formatMessage } from '@/foundation/messages';
import { NOTIFY_ERROR_TEST_IDS } from '@/ui/toasts';
import { messages } from './messages';

class CreateEventErrorMessages extends GqlErrorMessages {
  override readonly netWorkMessage = formatMessage(messages.noNetwork);
  override readonly defaultMessage = formatMessage(messages.failed);
  override readonly defaultTestId = NOTIFY_ERROR_TEST_IDS.CreateEventError;

  override getErrorData(error?: unknown) {
    return getRuleErrorData(error) ?? super.getErrorData(error);
  }
}

export const createEventErrors = new CreateEventErrorMessages();
