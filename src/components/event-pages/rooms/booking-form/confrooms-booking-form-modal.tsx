/*
 * Shows the intranet's booking form in a modal and connects it to the calendar. The page
 * parameters are converted for the form, then the fixed configuration and, if sync is enabled, the
 * change callbacks are laid over them. When the form reports why it closes, the modal goes first;
 * a saved or cancelled booking then also resets the event form and starts a refresh. If the form
 * cannot be mounted, a stub with a close button takes its place.
 */
import { useEffect } from 'react';
import { getOAuthAccessToken } from '@/client/rest';
import { PlannerVersion, usePlannerSwitch } from '@/client/user';
import type { SetEventFormState } from '@/components/form-model';
import type { EventSource } from '@/config';
import {
  AVATAR_URL,
  BOOKING_FORM_CONFROOM_API_PREFIX,
  INTRANET_API_PATH,
  IS_TOUCH,
} from '@/config/constants';
import { isNumber, isString } from '@/foundation/guards';
import { formatMessage, type Message, NEWLINE } from '@/foundation/messages';
import { useLatestCallback, useLatestRef } from '@/foundation/state/react';
import { VisuallyHidden } from '@/kit';
import { EmptyStateStub, MascotVariant } from '@/ui/elements';
import { useModalManager } from '@/ui/modals';
import { useIsDarkTheme } from '@/ui/theme';
import { notifyStack } from '@/ui/toasts';
import { INTRANET_ERROR_CATEGORY } from '../intranet/booking-actions';
import { logBookingNotifyError, logSharedError } from '../intranet/booking-errors';
import { refreshAfterBooking } from '../intranet/refresh-after-booking';
import { messages } from '../messages';
import { useConfroomsErrorReporter } from '../store/error-reporters';
import { BookingForm, type BookingFormProps, type CloseReason } from './booking-form';
import styles from './booking-form.module.css';
import { useBookingFormSync } from './use-booking-form-sync';

interface BookingFormModalProps {
  /** The parameters of the intranet's page, in camel case. */
  booking: Readonly<Record<string, unknown>>;
  id?: string | number;
  eventSource: EventSource | null;
  isSyncEnabled: boolean;
  closeFormWithReset: () => void;
  /**
   * Without it the form's changes to title, time and other fields are dropped.
   */
  setCurrentFormState?: SetEventFormState;
  onModalShow?: () => void;
  onModalClose?: () => void;
}

declare module '@/ui/modals' {
  interface ModalPropsById {
    CONFROOM_BOOKING_FORM: BookingFormModalProps;
  }
}

/**
 * Spread after the booking, so a page parameter of the same name cannot override these settings.
 */
const CONFIGURATION = {
  canCreatePublicMeetings: false,
  confroomApiPrefix: BOOKING_FORM_CONFROOM_API_PREFIX,
  containerStyle: { maxHeight: '90vh' },
  enableExportByDefault: true,
  intranetApiPrefix: INTRANET_API_PATH,
  avatarUrl: AVATAR_URL,
  useNotificationSystem: false,
  waitForSyncWithCalendar: true,
  source: 0,
};

/**
 * Doubles as the list of reasons that changed something: `closed` and `mail_auth_cancelled` have
 * no text here, and `close` stops early for them.
 */
const RESULT_TEXTS: Partial<Record<CloseReason, Message>> = {
  saved: messages.created,
  meeting_cancelled: messages.cancelled,
  series_cancelled: messages.seriesCancelled,
};

type Booking = BookingFormModalProps['booking'];

/**
 * 'a,b' becomes ['a', 'b']. An empty string gives undefined, where `split` would give a list with
 * one empty guest.
 */
const listInvitedUsers = ({ invitedUsers }: Booking) =>
  isString(invitedUsers) && invitedUsers ? invitedUsers.split(',') : undefined;

function toFormData(booking: Booking) {
  const { start, recurrenceId } = booking;
  // A numeric `start` marks parameters that still need converting; otherwise the booking is passed
  // on as it came, with `invitedUsers` and `recurrenceId` untouched.
  if (!isNumber(start)) return booking;
  return {
    ...booking,
    start: new Date(start),
    invitedUsers: listInvitedUsers(booking),
    recurrenceId: recurrenceId || undefined,
  };
}

/**
 * Levels other than success and info count as errors, and only those are logged besides being
 * shown.
 */
const notify: BookingFormProps['onNotification'] = ({ message, level }) => {
  if (level === 'success' || level === 'info') {
    notifyStack.showSuccess({ comment: message, testId: 'confroom-booking-form-success' });
    return;
  }
  notifyStack.showError({ error: message, withButton: false, testId: 'confroom-booking-form-error' });
  logBookingNotifyError(message);
};

/** The intranet's booking form, shown inside the calendar. */
export function ConfroomsBookingFormModal(props: BookingFormModalProps) {
  const modals = useModalManager();
  const { isSwitchAvailable, switchPlanner } = usePlannerSwitch(props.eventSource);
  // Called even when sync is disabled, since hooks must run on every render; the callbacks are
  // then just not passed to the form.
  const changeCallbacks = useBookingFormSync(props.setCurrentFormState, listInvitedUsers(props.booking));

  const { isDarkTheme } = useIsDarkTheme();
  const latest = useLatestRef(props);
  // Runs once per mount. Reading through the ref makes the cleanup call the `onModalClose` of the
  // last render, not that of the first.
  useEffect(() => {
    latest.current.onModalShow?.();
    return () => latest.current.onModalClose?.();
  }, [latest]);

  const close = useLatestCallback((reason: CloseReason) => {
    modals?.closeActiveModal();
    const done = RESULT_TEXTS[reason];
    // Here a form that was merely dismissed leaves the event form open and unchanged by a reset.
    if (!done) return;
    try {
      props.closeFormWithReset();
      // Not awaited, so the `catch` below sees what is thrown synchronously, by the reset for
      // instance, but not a later rejection of the refresh.
      void refreshAfterBooking({ refreshing: messages.refreshing, done });
    } catch (error) {
      logSharedError(INTRANET_ERROR_CATEGORY, error);
    }
  });

  return (
    <>
      <VisuallyHidden Component="h2">{formatMessage(messages.plannerTitle)}</VisuallyHidden>
      <BookingForm
        {...toFormData(props.booking)}
        {...CONFIGURATION}
        {...(props.isSyncEnabled && changeCallbacks)}
        id={props.id}
        intranetApiAccessToken={getOAuthAccessToken() ?? undefined}
        theme={isDarkTheme ? 'mailDark' : 'mail'}
        onClose={close}
        onError={useConfroomsErrorReporter(INTRANET_ERROR_CATEGORY)}
        onNotification={notify}
        onOtherOfficesClick={isSwitchAvailable ? () => switchPlanner(PlannerVersion.NEW) : undefined}
        fallback={
          <EmptyStateStub
            flexGrow
            paddingX={IS_TOUCH}
            className={styles.failure}
            mascotVariant={MascotVariant.WITH_ROLLING_EYES}
            title={formatMessage(messages.formFailed)}
            text={formatMessage(messages.formFailedText, { lsep: NEWLINE })}
            buttonText={formatMessage(messages.closeForm)}
            onButtonClick={() => close('closed')}
          />
        }
      />
    </>
  );
}
