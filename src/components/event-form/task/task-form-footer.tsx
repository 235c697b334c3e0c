/*
 * Renders the buttons under a task's form: save, and delete for a task that exists already. Saving
 * is handed up through handleSubmit, while deletion is run here by useDeleteEventFromForm and its
 * outcome goes to the callbacks. The state of the save button comes from useSlowNetworkSubmit and
 * the form's submitBlocks, which tell whether it is disabled, waits for calendars or is saving.
 */
import type { DisplayEvent } from '@/client/models';
import { EVENT_FORM_TEST_IDS } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import { formatMessage } from '@/foundation/messages';
import { IconButton, Tooltip } from '@/kit';
import { Icon24Delete } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import { useAskForCalendars, useDeleteEventFromForm, useSlowNetworkSubmit } from '../confirmations';
import type { FormLayoutProps } from '../frame/form-layout-props';
import { AskAgainButton } from '../layout/ask-again-button';
import { Footer } from '../layout/footer';
import { SaveButton } from '../layout/save-button';
import { messages } from '../messages';
import styles from './task.module.css';

type DeleteCallbacks = Pick<FormLayoutProps, 'onDeleteSuccess' | 'onDeleteError' | 'deletionRoads'>;

/**
 * A component of its own, so that the deletion hook runs only when there is an event; React
 * doesn't allow a hook to be called under a condition in TaskFormFooter.
 */
function TaskFromFooterDeleteButton({
  event,
  onDeleteSuccess,
  onDeleteError,
  deletionRoads,
}: DeleteCallbacks & { event: DisplayEvent }) {
  const deleteTask = useDeleteEventFromForm({
    event,
    onSuccess: onDeleteSuccess,
    onError: onDeleteError,
    roads: deletionRoads,
  });
  const label = formatMessage(messages.deleteTask);
  return (
    <Tooltip text={label} placement="bottom" disableArrow>
      <IconButton type="button" label={label} onClick={deleteTask} {...getTestIdProps('delete-task-button')}>
        <Icon24Delete className={styles.deleteIcon} />
      </IconButton>
    </Tooltip>
  );
}

interface TaskFormFooterProps extends DeleteCallbacks {
  /** The saved task; a new one has nothing to delete. */
  event?: DisplayEvent;
  handleSubmit: () => void;
}

export function TaskFormFooter({ event, handleSubmit, ...callbacks }: TaskFormFooterProps) {
  const { isSubmitButtonDisabled, isCalendarAwaited } = useSlowNetworkSubmit();
  // Once this gives a function, the notice with the ask-again button appears and the save button
  // is no longer told that data is awaited, so the two signs don't show together.
  const askAgain = useAskForCalendars(isCalendarAwaited);
  const { saving } = useEventFormState().submitBlocks;
  return (
    <Footer flexDirection="row" notice={askAgain && <AskAgainButton onClick={askAgain} />}>
      <SaveButton
        stretched
        testId={EVENT_FORM_TEST_IDS.SAVE}
        disabled={isSubmitButtonDisabled}
        isDataAwaited={isCalendarAwaited && !askAgain}
        loading={saving}
        onClick={handleSubmit}
      />
      {event && <TaskFromFooterDeleteButton event={event} {...callbacks} />}
    </Footer>
  );
}
