/*
 * Sends the request that makes somebody else the organizer and deals with its outcome.
 * changeOrganizer does the work, and openPopup puts a confirmation in front of it. On success the
 * events are refetched, a toast appears, the result is reported and the form is reset; on failure
 * tellRefusal reports it and passes it to a handler or a toast. A request id kept between calls
 * lets a repeated attempt be recognised as the same one.
 */
import { useApolloClient } from '@apollo/client';
import { useRef } from 'react';
import { withRequestId } from '@/client/graphql';
import { ChangeOrganizer, type EventURI } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { refetchActiveEvents, refetchActiveQueries, showRequestError } from '@/client/models';
import { useResetAfterGridClick } from '@/components/form-services';
import { noop } from '@/foundation/functions';
import { createUuid } from '@/foundation/ids';
import { EM_DASH, formatMessage, NBSP } from '@/foundation/messages';
import { coreLoggerDispatchError } from '@/foundation/page';
import { useVisit } from '@/navigation';
import { Tag } from '@/telemetry/errors';
import { getVexor } from '@/telemetry/radar';
import { useConfirmationPopup } from '@/ui/modals';
import { showNativeToast, ToolbarLevel } from '@/ui/native';
import { selectOrganizerEmail } from '../store/attendees-state';
import { messages } from './messages';
import { ChangeOrganizerErrors } from './organizer-errors';

/** A refusal without its handler becomes a toast. */
interface ChangeRequest {
  email: string;
  onAttendeeNotFoundError?: () => void;
  onAttendeeDidNotAcceptEventError?: () => void;
  onExternalCalendarAttendeeError?: () => void;
  onSuccess?: () => void;
}

/**
 * The source is told by the callbacks: the modal passes onAttendeeNotFoundError and counts as
 * settings, while openPopup passes only an email and counts as users.
 */
function reportChange(request: ChangeRequest, status: 'success' | 'error', message: string | null): void {
  getVexor().send('change_organizer', {
    dwh: {
      source: request.onAttendeeNotFoundError ? 'settings' : 'users',
      status,
      message,
      email_from: selectOrganizerEmail(),
      email_to: request.email,
      registered: new Date().toISOString(),
    },
  });
}

function tellRefusal(request: ChangeRequest, error: unknown): void {
  coreLoggerDispatchError(error, undefined, { tag: Tag.Self, category: 'chng_evnt_org_err' });
  const texts = new ChangeOrganizerErrors();
  const text = texts.getErrorMessage(error);
  reportChange(request, 'error', text);
  // The keys are the formatted texts, so the match relies on ChangeOrganizerErrors formatting the
  // same messages. A refusal for lack of rights has no entry and goes to showRequestError.
  const handler = {
    [formatMessage(messages.refusedAbsent)]: request.onAttendeeNotFoundError,
    [formatMessage(messages.refusedUndecided)]: request.onAttendeeDidNotAcceptEventError,
    [formatMessage(messages.refusedExternal)]: request.onExternalCalendarAttendeeError,
  }[text];
  if (handler) handler();
  else showRequestError(texts, error);
}

export function useChangeOrganizer(uri: EventURI | undefined) {
  const client = useApolloClient();
  const resetForm = useResetAfterGridClick();
  const visit = useVisit();
  // The attempt whose outcome is still unknown. A second try for the same email reuses its id,
  // while another email gets a new one.
  const unanswered = useRef<{ email: string; id: string }>(null);
  const confirmation = useConfirmationPopup({
    popupName: 'ev_org_chng_popup',
    title: formatMessage(messages.confirmTitle),
    saveText: formatMessage(messages.handOver),
    cancelText: formatMessage(messages.cancel),
    isShowLoading: true,
  });

  // Returns a function instead of starting at once, so that useSingleRun or the popup can run it.
  // A failed request is handled inside, so the promise resolves then too; success is told only by
  // onSuccess.
  const changeOrganizer = (request: ChangeRequest) => async (): Promise<void> => {
    if (!uri) return;
    const { email } = request;
    // Who has handed the event over, though the answer was lost, may not do it again: the next attempt is the same one.
    const attempt = unanswered.current?.email === email ? unanswered.current : { email, id: createUuid() };
    unanswered.current = attempt;
    let name: string;
    try {
      const { data } = await client.mutate({
        mutation: ChangeOrganizer,
        variables: { uri, user: email },
        context: withRequestId(attempt.id),
      });
      name = data?.changeOrganizer?.name || email;
      unanswered.current = null;
    } catch (error) {
      // A recognised refusal is an answer, so the next try gets a fresh id. Any other error keeps
      // the id.
      if (getRefusalType(error)) unanswered.current = null;
      // It may be another's by now: this answer was lost, or an earlier one.
      void refetchActiveQueries(client, ['FetchEvent', 'FetchEvents']).catch(noop);
      return tellRefusal(request, error);
    }
    void refetchActiveEvents(client);
    showNativeToast(ToolbarLevel.parent, formatMessage(messages.changed, { name, mdash: EM_DASH }));
    reportChange(request, 'success', null);
    // The form that is open by now may be that of another event.
    if (!visit.isShown()) return;
    resetForm();
    request.onSuccess?.();
  };

  const openPopup = ({ email, name }: { email: string; name: string }) =>
    confirmation.openPopup({
      content: formatMessage(messages.confirmText, { name, nbsp: NBSP }),
      onSave: changeOrganizer({ email }),
    });

  return { openPopup, changeOrganizer };
}
