/*
 * Holds the texts for a failed save of the catalogue in one shared instance.
 */
import { GqlErrorMessages } from '@/client/models';
import { formatMessage } from '@/foundation/messages';
import { NOTIFY_COMMON_TEXTS, NOTIFY_ERROR_TEST_IDS } from '@/ui/toasts';
import { messages } from './messages';

class SaveErrors extends GqlErrorMessages {
  /**
   * Formatted when the instance is built, on import, so the text does not follow a later change of
   * language.
   */
  readonly netWorkMessage = formatMessage(messages.saveOffline);
  readonly defaultMessage = NOTIFY_COMMON_TEXTS.Error;
  override readonly defaultTestId = NOTIFY_ERROR_TEST_IDS.SomethingWrong;
}

export const saveErrors = /* @__PURE__ */ new SaveErrors();
