/*
 * Gives the form three hooks that create, edit or cancel a room booking outside the calendar's own
 * form, each returning a tap handler. They share one opener and differ in the action, the deadline
 * and the parameters. On a tap the request is worked out afresh, a past deadline ends in an error
 * toast, and otherwise either a booking window or the intranet modal opens. A result comes back
 * through a message listener or the modal's callbacks, and may close and reset the form.
 */
import { camelCase, mapKeys } from 'es-toolkit';
import { type SyntheticEvent, useEffect } from 'react';
import { HAS_INTRANET_FORM } from '@/client/user';
import type { EventFormState } from '@/components/form-model';
import { useEventFormState, useResetAfterGridClick } from '@/components/form-services';
import { EventSource } from '@/config';
import {
  CORP_CONF_ROOM_CREATE_URL,
  CORP_CONF_ROOM_EDIT_URL,
  IS_CONF_ROOM_BOOKING_FORM_ENABLED,
  IS_POST_MESSAGE_FOR_CONF_ROOM_BOOKING_ENABLED,
} from '@/config/constants';
import { isPastDate } from '@/config/user-time';
import { buildUrl } from '@/foundation/links';
import { formatMessage, NBSP } from '@/foundation/messages';
import { useLatestCallback } from '@/foundation/state/react';
import { useVisit } from '@/navigation';
import { ModalId, useModalManager } from '@/ui/modals';
import { useCloseEventForm } from '@/ui/screen';
import { NOTIFY_ERROR_TEST_IDS, notifyStack } from '@/ui/toasts';
import { closeOwnPopup } from '../../close-own-popup';
import { useDraftHelpers } from '../../drafts/use-draft-helpers';
import { getFormInstants } from '../form-instants';
import { ACTION_TEXTS, type BookingAction, ConfroomsBookingMessage } from './booking-actions';
import { type ConfroomLinkProps, getChangeParameters, getCreateParameters } from './booking-parameters';
import { listenForBookingResults, openBookingWindow } from './booking-window';

type OpenMethod = 'tab' | 'modal';
type BookingId = string | number;

interface BookingRequest {
  /** Once this has passed, the booking page is no longer opened. */
  deadline: Date;
  parameters: Record<string, unknown>;
}

function getAddress(action: BookingAction, parameters: BookingRequest['parameters']): string {
  // Edit and cancel share one address and differ in their parameters alone. The fragment is added
  // after `buildUrl`, because it has to follow the query.
  if (action !== ConfroomsBookingMessage.CREATE) return buildUrl(CORP_CONF_ROOM_EDIT_URL, parameters);
  return `${buildUrl(CORP_CONF_ROOM_CREATE_URL, parameters)}#add`;
}

function useBookingOpener(
  action: BookingAction,
  getRequest: () => BookingRequest,
  method: OpenMethod,
  id?: BookingId,
) {
  const { openEvent, currentFormState, setCurrentFormState } = useEventFormState();
  const modals = useModalManager();
  const resetForm = useResetAfterGridClick();
  const closePage = useCloseEventForm();
  const visit = useVisit();
  const { deleteDraft } = useDraftHelpers();
  // Shared by the message listener and the modal. Deleting the draft may take a while, so
  // `isShown` is asked afterwards: if the form is no longer shown by then, nothing is reset or
  // closed.
  const closeFormWithReset = useLatestCallback(() => {
    const close = () => {
      if (!visit.isShown()) return;
      resetForm();
      closeOwnPopup();
      // The form is a page here: reset alone, it would stay on the screen, blank.
      closePage();
    };
    // First, since a web view that is closed writes nothing more.
    void Promise.resolve(deleteDraft?.()).then(close);
  });

  // Listens only with messages switched on and the calendar's own booking form switched off. What
  // `listenForBookingResults` returns becomes the effect's cleanup.
  useEffect(() => {
    const isExpected = IS_POST_MESSAGE_FOR_CONF_ROOM_BOOKING_ENABLED && !IS_CONF_ROOM_BOOKING_FORM_ENABLED;
    return isExpected ? listenForBookingResults(closeFormWithReset, openEvent) : undefined;
  }, [closeFormWithReset, openEvent]);

  return useLatestCallback((tap?: SyntheticEvent) => {
    // Done before the deadline check, so a refused tap does not reach the parent handlers or
    // follow a link either.
    tap?.stopPropagation();
    tap?.preventDefault();
    const { deadline, parameters } = getRequest();
    if (isPastDate(deadline)) {
      const error = formatMessage(ACTION_TEXTS[action].past, { nbsp: NBSP });
      notifyStack.showError({
        error,
        testId: NOTIFY_ERROR_TEST_IDS.AddConfroomForEventInPast,
        withButton: false,
      });
    } else if (method !== 'modal' || !HAS_INTRANET_FORM) {
      // Also the way out when a modal was asked for but the person has no intranet form.
      openBookingWindow(getAddress(action, parameters), openEvent);
    } else {
      const { eventSource } = currentFormState;
      modals?.showModal(ModalId.CONFROOM_BOOKING_FORM, {
        booking: mapKeys(parameters, (_value, key) => camelCase(key)),
        id,
        eventSource,
        isSyncEnabled: eventSource !== EventSource.INTRANET,
        closeFormWithReset,
        setCurrentFormState,
      });
    }
  });
}

export function useCreateConfroomBooking(
  state: EventFormState,
  method: OpenMethod = 'modal',
  id?: BookingId,
) {
  // A new booking is measured by the start, a change or cancellation by the end. For a meeting at
  // 10:00–11:00, at 10:30 creating is refused while editing still opens.
  const getRequest = () => ({
    deadline: getFormInstants(state).from,
    parameters: getCreateParameters(state),
  });
  return useBookingOpener(ConfroomsBookingMessage.CREATE, getRequest, method, id);
}

export function useEditConfroomBooking(link: ConfroomLinkProps, method: OpenMethod, id?: BookingId) {
  const getRequest = () => ({
    deadline: getFormInstants(link).to,
    parameters: getChangeParameters(link, false),
  });
  return useBookingOpener(ConfroomsBookingMessage.EDIT, getRequest, method, id);
}

export function useCancelConfroomBooking(link: ConfroomLinkProps, method: OpenMethod, id?: BookingId) {
  // The `true` is what sets these parameters apart from those of an edit.
  const getRequest = () => ({
    deadline: getFormInstants(link).to,
    parameters: getChangeParameters(link, true),
  });
  return useBookingOpener(ConfroomsBookingMessage.CANCEL, getRequest, method, id);
}
