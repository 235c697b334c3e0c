/*
 * Draws the controls under an open event and ties each to its action. The form state and the reply
 * are read first, then getFooterVisibility turns them and the event into flags that decide what is
 * drawn. One reply object serves both the answer buttons and the delete action, so a delete that
 * declines works on the same answer. Saving goes through useSaveWithRooms, whose error takes the
 * place of the warning about overlapping events.
 */
import { useApolloClient } from '@apollo/client';
import { FreeBusyToggleButton } from '@/components/attendees';
import { AppButton, FormFieldError } from '@/components/controls';
import { Footer, SaveButton } from '@/components/event-form';
import { EVENT_FORM_TEST_IDS } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import { noop } from '@/foundation/functions';
import { createUuid } from '@/foundation/ids';
import { formatMessage } from '@/foundation/messages';
import { useIsTouchMobile } from '@/ui/state';
import styles from '../../footer-controls.module.css';
import { ConfroomsFormError } from '../../rooms/confrooms-form-error';
import { useSaveWithRooms } from '../../rooms/use-save-with-rooms';
import { DeleteEventButton } from '../actions/delete-event-button';
import { EventMoreParamsContainer } from '../actions/event-more-params-container';
import { MarkSpamEventButton } from '../actions/mark-spam-event-button';
import { useConfroomActions } from '../actions/use-confroom-actions';
import { useDeleteAction } from '../actions/use-delete-action';
import { messages } from '../messages';
import type { PageEvent } from '../page-event';
import type { SaveWithAnswer } from '../saving/use-save-before-reaction';
import { keepSave } from '../saving/use-update-event-from-form';
import type { IntranetEventInfo } from '../use-intranet-event-info';
import { getFooterVisibility, getSpamPlacement } from './get-footer-visibility';
import { IntersectingEventsAlert } from './intersecting-events-alert';
import { ReactButtonsContainer } from './react-buttons-container';
import type { IntersectingEvent } from './use-intersecting-events';
import { useReply } from './use-reply';

/**
 * All but the three props that are destructured below also reach useConfroomActions. Whether this
 * is a booked room is read from the event, so isConfroom is left out here.
 */
interface FooterContainerProps extends Omit<IntranetEventInfo, 'isConfroom' | 'isEditable'> {
  event: PageEvent;
  /**
   * Takes away deleting and puts a notice above the controls, but does not hide the save button.
   */
  isGone: boolean;
  intersectingEvents: readonly IntersectingEvent[];
  isExistFreeBusyButton: boolean;
  onSubmit: () => void;
  onDeleteSuccess: () => void;
  onDeleteError: (error: unknown) => void;
  onCopyEvent?: () => void;
  onMarkSpam: () => void;
  onReactEvent: () => void;
  saveWithAnswer: SaveWithAnswer;
}

/** What the user can do with the open event. */
export function FooterContainer({
  event,
  intersectingEvents,
  editIntranetButtonText,
  ...props
}: FooterContainerProps) {
  const client = useApolloClient();
  // isDisabled holds back the save button alone. Deleting, editing a room and the menu go by
  // submitBlocks, in which useReply sets 'answer' while an answer is on its way.
  const { openEvent, isDisabled, submitBlocks, isChanged } = useEventFormState();
  // A taken room or a missing title keeps the event from being saved, not from being deleted.
  const isBusy = Object.values(submitBlocks).some(Boolean);
  // Has to come before the flags, since its status decides between the answer buttons and the save
  // button.
  const reply = useReply(event, props.saveWithAnswer, props.onReactEvent);
  const shown = getFooterVisibility({
    event,
    isGone: props.isGone,
    status: reply.status,
    isChanged,
    intersectingCount: intersectingEvents.length,
    isExistFreeBusyButton: props.isExistFreeBusyButton,
  });
  // The second callback gives keepSave the save of a whole event or series; with a recurrenceID it
  // keeps nothing. Each kept save gets a fresh id, and a failure to keep it is swallowed here.
  const { roomsError, isSaveDue, handleSave } = useSaveWithRooms(props.onSubmit, (checked) => {
    // Of a series the person is only asked afterwards which times they mean.
    if (!openEvent.getUri().recurrenceID)
      keepSave(client, openEvent, {}, createUuid(), () => checked).catch(noop);
  });
  const confroom = useConfroomActions(event, props);
  // The separate button and the menu entry share this handler, and the flags let at most one of
  // the two offer deleting. isInvitation follows the answer buttons on screen, not the event's
  // status.
  const handleDelete = useDeleteAction({
    event,
    reply,
    isInvitation: shown.isAcceptButtonsShown,
    cancelBooking: confroom.cancel,
    onSuccess: props.onDeleteSuccess,
    onError: props.onDeleteError,
  });
  const stretched = useIsTouchMobile() ? styles.stretched : undefined;

  // Without saving, answering or editing a room there is no footer at all, so the menu and the
  // notices go too. That is the case for a read-only event, or for one's own room booking that has
  // ended. The return stands below the hooks because React needs the same ones to run in each
  // render.
  if (!shown.isSubmitShown && !shown.isAcceptButtonsShown && !shown.isEditConfroomShown) return null;

  // 'separate' draws a button here, 'regular' an entry in the menu, and null neither.
  const spamPlacement = getSpamPlacement(event);

  // The notice can hold the line about a gone event together with either the rooms error or the
  // overlap warning, but not both of the latter. When an invitation to a room has answer buttons,
  // editing the room moves from its own button to the menu.
  return (
    <Footer
      flexDirection="column"
      notice={
        <>
          {/* A save that is on its way may have put it elsewhere, and will tell. */}
          {props.isGone && !submitBlocks.saving && (
            <FormFieldError containerClassName={styles.notice}>{formatMessage(messages.gone)}</FormFieldError>
          )}
          {roomsError && <ConfroomsFormError error={roomsError} />}
          {!roomsError && shown.isIntersectingShown && (
            <IntersectingEventsAlert intersectingEvents={intersectingEvents} />
          )}
        </>
      }
    >
      <div className={styles.controls}>
        {shown.isSubmitShown && (
          <SaveButton
            className={stretched}
            disabled={isDisabled}
            loading={isSaveDue || submitBlocks.saving}
            testId={EVENT_FORM_TEST_IDS.SAVE}
            onClick={handleSave}
          />
        )}
        {shown.isDeleteEventButtonSeparated && (
          <DeleteEventButton className={stretched} disabled={isBusy} onClick={handleDelete} />
        )}
        {shown.isShowFreeBusy && !shown.isSpecProject && <FreeBusyToggleButton />}
        {shown.isAcceptButtonsShown && <ReactButtonsContainer reply={reply} className={stretched} />}
        {shown.isEditConfroomShown && !shown.isAcceptButtonsShown && (
          <AppButton
            size="l"
            className={stretched}
            disabled={isBusy}
            testId={EVENT_FORM_TEST_IDS.EDIT_CONFROOM}
            onClick={confroom.edit}
          >
            {editIntranetButtonText}
          </AppButton>
        )}
        {spamPlacement === 'separate' && (
          <MarkSpamEventButton event={event} className={stretched} onMarkSpam={props.onMarkSpam} />
        )}
        <EventMoreParamsContainer
          event={event}
          isDisabled={isBusy}
          isSpecProject={shown.isSpecProject}
          isShowDeleted={shown.isShowDeleted && !shown.isDeleteEventButtonSeparated}
          isShowSpam={spamPlacement === 'regular'}
          isEditConfroomShown={shown.isEditConfroomShownInMoreParams}
          editConfroomButtonText={editIntranetButtonText}
          onDelete={handleDelete}
          onEditConfroom={confroom.edit}
          onCopyEvent={props.onCopyEvent}
          onMarkSpam={props.onMarkSpam}
        />
      </div>
    </Footer>
  );
}
