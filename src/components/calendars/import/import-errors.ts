/*
 * Turns the failures of a calendar import into a text and a test id for display. Both exported
 * instances share one table of known server errors and differ in what they say about a failure
 * that the table lacks.
 */
import { createCalendarErrors, GqlErrorMessages, type KnownServerError } from '@/client/models';
import { IMPORT_CLND_EVENTS, IMPORT_CLND_WEIGHT } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { messages } from './messages';

export const BROKEN_LINK_ERROR: KnownServerError = {
  text: formatMessage(messages.brokenLink),
  testId: 'import-calendar-url-error',
};

class ImportCalendarUrlErrors extends GqlErrorMessages {
  readonly netWorkMessage = formatMessage(messages.offline);
  /**
   * While the link itself is being checked, an unlisted failure is shown as a broken link.
   */
  readonly defaultMessage: string = BROKEN_LINK_ERROR.text;
  override readonly defaultTestId: string | undefined = BROKEN_LINK_ERROR.testId;
  /**
   * The keys are the server's wording: a key reworded here no longer matches, and its failure gets
   * the default text.
   */
  override readonly gqlMessages = {
    'cannot get remote file': {
      text: formatMessage(messages.notFound),
      testId: 'import-calendar-url-error-not-found',
    },
    'the file is not a valid ics': BROKEN_LINK_ERROR,
    'remote file is too big': {
      text: formatMessage(messages.tooBig, { weight: IMPORT_CLND_WEIGHT }),
      testId: 'import-calendar-url-error-too-big',
    },
    'external_calendar already exists': {
      text: formatMessage(messages.alreadyExists),
      testId: 'import-calendar-url-error-already-exist',
    },
    'too many events in remote file': {
      text: formatMessage(messages.tooManyEvents, { count: IMPORT_CLND_EVENTS }),
      testId: 'import-calendar-url-error-too-many-events',
    },
  };
}

/** The link has passed its check by then: an unknown failure is not its fault. */
class ImportCalendarErrors extends ImportCalendarUrlErrors {
  /**
   * Subclass fields are initialised after the inherited ones, so these two win while the table
   * stays.
   */
  override readonly defaultMessage = createCalendarErrors.defaultMessage;
  override readonly defaultTestId = createCalendarErrors.defaultTestId;
}

export const importCalendarUrlErrors = /* @__PURE__ */ new ImportCalendarUrlErrors();
export const importCalendarErrors = /* @__PURE__ */ new ImportCalendarErrors();
