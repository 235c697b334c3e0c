import type { ApiConfig, Confroom, PlannerProps } from '@/booking';
import { BOOKING_DICTIONARY } from '@/booking/dictionary';
import { getOAuthApiService } from '@/client/auth';
import { CONFROOMS_SERVICE_API_AUTH_TYPE, CONFROOMS_SERVICE_API_BASE_URL } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { copyToClipboard } from '@/ui/clipboard';
import { buildComposeMailLink, openLink } from '@/ui/links';
import { NOTIFY_ERROR_TEST_IDS, NOTIFY_SUCCESS_TEST_IDS } from '@/ui/toasts';
import { isCheckRefused } from '../can-save-unchecked';
import { messages } from '../messages';
import {
  setConfrooms,
  setConfroomsWithInitial,
  setIsConfroomOverlapsLoading,
  setIsConfroomOverlapsLoadingError,
  setIsConfroomsEnabled,
  setIsConfroomsEnabledError,
  setIsConfroomsEnabledLoading,
  setIsConfroomsLoading,
  setIsConfroomsLoadingError,
} from '../store/confrooms-actions';
import { createFetchErrorReporter } from '../store/error-reporters';

export const PLANNER_ERROR_CATEGORY = 'bkng_err';

/**
 * Fetched if need be: without a token the service would say that there are no rooms. Renewed too: while a form is open,
 * maybe nobody else asks for anything, and it cannot be saved before its rooms are checked.
 */
async function getRoomsOAuthToken(refused?: string): Promise<string | null> {
  if (CONFROOMS_SERVICE_API_AUTH_TYPE !== 'oauth') return null;
  return refused ? getOAuthApiService().replaceToken(refused) : getOAuthApiService().fetchToken();
}

const apiConfig: ApiConfig = {
  apiPrefix: CONFROOMS_SERVICE_API_BASE_URL,
  freeBusyRefetchInterval: 10_000,
  findOverlapsRefetchInterval: 10_000,
  overlapsStaleTime: 0,
  getAccessToken: getRoomsOAuthToken,
};

const unlessEmpty = (confrooms: Confroom[]) => (confrooms.length > 0 ? confrooms : undefined);

/** What the planner is given whatever the form holds. */
export const plannerSettings = {
  apiConfig,
  isBookingInProgress: false,
  i18n: (key, values) =>
    formatMessage({ id: `planner.${key}`, defaultMessage: BOOKING_DICTIONARY[key] }, values),
  onConfroomsChange: (confrooms) => void setConfrooms(unlessEmpty(confrooms)),
  onBookingsLoadingChange: (isLoading) => void setIsConfroomsLoading(isLoading),
  onBookingsFetchSuccess: (confrooms) => void setConfroomsWithInitial(unlessEmpty(confrooms)),
  onBookingsFetchError: createFetchErrorReporter(PLANNER_ERROR_CATEGORY, setIsConfroomsLoadingError),
  onOverlapsLoadingChange: (isLoading) => void setIsConfroomOverlapsLoading(isLoading),
  onOverlapsFetchError: createFetchErrorReporter(
    PLANNER_ERROR_CATEGORY,
    setIsConfroomOverlapsLoadingError,
    isCheckRefused,
  ),
  onConfroomsEnabledChange: (isEnabled) => void setIsConfroomsEnabled(isEnabled),
  onConfroomsEnabledLoadingChange: (isLoading) => void setIsConfroomsEnabledLoading(isLoading),
  onConfroomsEnabledFetchError: createFetchErrorReporter(PLANNER_ERROR_CATEGORY, setIsConfroomsEnabledError),
  onSendLetter: (email) => void openLink(buildComposeMailLink([email])),
  onCopyEmail: (email) =>
    void copyToClipboard(email, {
      text: formatMessage(messages.emailCopied),
      errorText: formatMessage(messages.emailNotCopied),
      successMessageTestId: NOTIFY_SUCCESS_TEST_IDS.PlannerCopyEmail,
      errorMessageTestId: NOTIFY_ERROR_TEST_IDS.PlannerCopyEmail,
    }),
} satisfies Partial<PlannerProps>;
