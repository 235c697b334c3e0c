/*
 * Decides which extra actions an open event offers and hands them to the menu. Each condition ends
 * in a handler or `undefined`, and an entry without a handler is not drawn. Copying and spam
 * complaints come from their own hooks, while deletion and the room booking are only passed on
 * from the parent.
 */
import { useSendToAllAttendees } from '@/components/attendees';
import { useEventFormState } from '@/components/form-services';
import { ATTENDEES_MAX_FETCH, EventSource } from '@/config';
import { SHOW_COPY_BUTTON } from '@/config/constants';
import { getVexor } from '@/telemetry/radar';
import type { PageEvent } from '../page-event';
import { EventMoreParams } from './event-more-params';
import { useCopyEvent } from './use-copy-event';
import { useMarkSpam } from './use-mark-spam';

interface EventMoreParamsContainerProps {
  event: PageEvent;
  isDisabled: boolean;
  isSpecProject: boolean;
  isShowDeleted: boolean;
  isShowSpam: boolean;
  isEditConfroomShown: boolean;
  editConfroomButtonText: string;
  onDelete: () => void;
  onEditConfroom: () => void;
  /** These two hear that it has happened. */
  onCopyEvent?: () => void;
  onMarkSpam: () => void;
}

export function EventMoreParamsContainer({ event, ...props }: EventMoreParamsContainerProps) {
  const { currentFormState, attendeesLoadingStatus } = useEventFormState();
  const { isSendAllButtonEnabled, onSendAll } = useSendToAllAttendees({
    ...currentFormState,
    subject: currentFormState.title,
    attendeesLoadingStatus,
    mode: 'edit',
  });
  // `onCopyEvent` is called just before the create form opens, and not at all for a closed or kept
  // event, whose copy opens in this same web view.
  const copyEvent = useCopyEvent({ onClose: props.onCopyEvent });
  const markSpam = useMarkSpam(event, props.onMarkSpam);
  // All four conditions must hold. The limit is inclusive: an event with exactly
  // `ATTENDEES_MAX_FETCH` attendees can still be copied, one more hides the entry.
  const canCopy =
    SHOW_COPY_BUTTON &&
    !props.isSpecProject &&
    event.source !== EventSource.ML &&
    event.attendeesCount <= ATTENDEES_MAX_FETCH;

  const sendToAll = () => {
    getVexor().send('ev_message_all');
    onSendAll();
  };

  return (
    <EventMoreParams
      isDisabled={props.isDisabled}
      attendeesCount={currentFormState.attendeesCount}
      editConfroomButtonText={props.editConfroomButtonText}
      onSendAll={isSendAllButtonEnabled ? sendToAll : undefined}
      onCopyEvent={canCopy ? copyEvent : undefined}
      onMarkSpam={props.isShowSpam ? () => void markSpam() : undefined}
      onEditConfroom={props.isEditConfroomShown ? props.onEditConfroom : undefined}
      onDelete={props.isShowDeleted ? props.onDelete : undefined}
      onOpen={() => getVexor().send('ev_more_params_open')}
      onClose={() => getVexor().send('ev_more_params_close')}
    />
  );
}
