/*
 * Builds the part of the planner's props that does not depend on the form: its access to the room
 * service, its texts and the receivers of its reports. What the planner learns about rooms,
 * loading and failures goes to actions of the confrooms store, where the form reads it.
 * `tellLostRooms` uses the same `apiConfig` to ask the room service without a planner.
 */
import type { ApiConfig, Confroom, PlannerProps } from '@/booking';
import { BOOKING_DICTIONARY } from '@/booking/dictionary';
import { roomsApi } from '@/client/rooms';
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
 * The spread comes first, so the values below win over fields of the same name in `roomsApi`.
 */
const apiConfig: ApiConfig = {
  ...roomsApi,
  freeBusyRefetchInterval: 10_000,
  findOverlapsRefetchInterval: 10_000,
  overlapsStaleTime: 0,
};

/**
 * Undefined stands for "no rooms" in the store: `handleSave` starts another check whenever
 * `confrooms` is not undefined, so an empty map would cause one for nothing.
 */
const unlessEmpty = (confrooms: Confroom[]) => (confrooms.length > 0 ? confrooms : undefined);

/** What the planner is given whatever the form holds. */
export const plannerSettings = {
  apiConfig,
  isBookingInProgress: false,
  i18n: (key, values) =>
    formatMessage({ id: `planner.${key}`, defaultMessage: BOOKING_DICTIONARY[key] }, values),
  onConfroomsChange: (confrooms) => void setConfrooms(unlessEmpty(confrooms)),
  onBookingsLoadingChange: (isLoading) => void setIsConfroomsLoading(isLoading),
  // Booked rooms are merged, not simply set as in `onConfroomsChange`: a repeated answer must not
  // undo a choice made since the last one.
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
