/*
 * Asks the intranet about an event that came from there, and lays the answer over what the
 * calendar says of it. Submitting is blocked before the request goes out, and both outcomes are
 * read into a correction. Only a correction that is not null lifts the block and changes what the
 * hook returns; null leaves both as they were.
 */
import { useEffect, useState } from 'react';
import { fetchEventInfo } from '@/client/rest';
import type { EventFormStateValue } from '@/components/form-services';
import { EventSource } from '@/config';
import { IS_CONF_ROOM_BOOKING_ENABLED, IS_CORP_USER } from '@/config/constants';
import { hasKey, isNumber, isPlainObject, isString } from '@/foundation/guards';
import { formatMessage } from '@/foundation/messages';
import { getVexor } from '@/telemetry/radar';
import { notifyStack } from '@/ui/toasts';
import { logIntranetEventError, logIntranetEventNotFound } from '../rooms/intranet/booking-errors';
import { messages } from './messages';
import type { PageEvent } from './page-event';

export interface IntranetEventInfo {
  isConfroom: boolean;
  isEditable: boolean;
  intranetOpenMethod: 'tab' | 'modal';
  editIntranetButtonText: string;
  confroomBookingFormId?: string | number;
}

/** What the intranet says differently from the calendar; null when the user may not change the event. */
type Correction = Partial<IntranetEventInfo> | null;

/**
 * Permission turns `isEditable` off, because the change is then made in the intranet and not in
 * this form. A body of `{ can_edit: true, content_type: 'confroom', id: 7 }` gives the modal and
 * the form id 7; with another content type it is a tab. A body that is no plain object counts as
 * no permission.
 */
function readAnswer(body: unknown): Correction {
  getVexor().send('intrnt_ev_suc');
  const { can_edit: canEdit, content_type: contentType, id } = isPlainObject(body) ? body : {};
  if (!canEdit) return null;
  const isBooking = isString(contentType) && contentType.includes('confroom');
  return {
    isEditable: false,
    intranetOpenMethod: isBooking ? 'modal' : 'tab',
    editIntranetButtonText: formatMessage(isBooking ? messages.edit : messages.editInIntranet),
    confroomBookingFormId: isString(id) || isNumber(id) ? id : undefined,
  };
}

/** An event that the intranet no longer knows is an ordinary one. */
function readFailure(error: unknown): Correction {
  const isUnknown = hasKey(error, 'status') && error.status === 404;
  if (isUnknown) logIntranetEventNotFound(error);
  else logIntranetEventError(error);
  notifyStack.showError({
    error: formatMessage(isUnknown ? messages.notInIntranet : messages.intranetFailed),
    withButton: false,
  });
  // After a 404 the calendar's own form takes over. After any other failure the user's rights are
  // unknown, so null keeps submitting blocked.
  return isUnknown ? { isEditable: true, isConfroom: false } : null;
}

/** An event that came from the intranet is changed there: the form waits to hear whether the user may. */
export function useIntranetEventInfo(
  { source, isConfroom, isEditable, recurrenceID, uid }: PageEvent,
  setSubmitBlock: EventFormStateValue['setSubmitBlock'],
): IntranetEventInfo {
  const [correction, setCorrection] = useState<Correction>(null);

  useEffect(() => {
    if (!IS_CORP_USER || !IS_CONF_ROOM_BOOKING_ENABLED || source !== EventSource.INTRANET || !uid) return;
    let isCurrent = true;
    const settle = (read: () => Correction) => {
      // The reader is not even called for a request that has been left, so an outdated answer
      // causes no telemetry, log or toast either.
      const result = isCurrent ? read() : null;
      if (!result) return;
      setCorrection(result);
      setSubmitBlock('intranet', false);
    };
    setSubmitBlock('intranet', true);
    fetchEventInfo({ calendar_uid: uid, recurrence_id: recurrenceID }).then(
      ({ body }) => settle(() => readAnswer(body)),
      (error: unknown) => settle(() => readFailure(error)),
    );
    return () => {
      isCurrent = false;
    };
  }, [source, uid, recurrenceID, setSubmitBlock]);

  // The correction comes last so that it wins over the values above it. Spreading null adds
  // nothing, so these hold while the answer is awaited.
  return {
    isConfroom,
    isEditable,
    intranetOpenMethod: 'tab',
    editIntranetButtonText: formatMessage(messages.edit),
    ...correction,
  };
}
