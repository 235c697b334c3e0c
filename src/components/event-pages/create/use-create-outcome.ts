import { useNavigate } from 'react-router';
import { showRequestError } from '@/client/models';
import { clearTrackedDraft, selectIsCreateEventFormChange } from '@/components/form-services';
import { isBundleOrSuperapp, superappConfig } from '@/config';
import { IS_TABLET_FEATURE, OPEN_IN_NEW_WEBVIEW_ENABLED } from '@/config/constants';
import {
  completeGptTaskBeforeClosing,
  GamificationTaskId,
  useSpecProject,
} from '@/engagement/special-projects';
import { sleep } from '@/foundation/async';
import { toCalendarDate } from '@/foundation/dates';
import { useVisit } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';
import { showNativeToast, ToolbarLevel, useHapticEvents } from '@/ui/native';
import { NOTIFY_COMMON_TEXTS } from '@/ui/toasts';
import { getViewLocation, useTouchViewMode } from '@/ui/view-state';
import { sendDraftStatistic } from '../drafts/send-draft-statistic';
import { useDraftHelpers } from '../drafts/use-draft-helpers';
import { createEventErrors, isRefusal } from './create-event-errors';
import { reportAddressSucceeded } from './create-statistics';
import type { CreateAddress } from './read-create-address';

/** A pop-up that shows another page while it closes would flicker. */
const MAX_CLOSING_MS = 1000;

/** What the page does when the event has been made, or has not. */
export function useCreateOutcome(address: CreateAddress) {
  const { deleteDraft, networkErrorDraftDialogData } = useDraftHelpers();
  const { actions, sendHapticEvent } = useHapticEvents();
  const { specProject } = useSpecProject();
  const navigate = useNavigate();
  const viewMode = useTouchViewMode();
  const visit = useVisit();

  async function onCreateSuccess({ from }: { from: Date }): Promise<void> {
    // What is tracked after the page has been left is another form's.
    if (visit.isShown()) clearTrackedDraft();
    reportAddressSucceeded(address);
    if (isBundleOrSuperapp()) sendHapticEvent(actions.saveEvent);
    const task = specProject && completeGptTaskBeforeClosing(GamificationTaskId.DO_NOT_SHOW_TWICE);
    // A web view that is closed writes nothing more.
    await deleteDraft?.();
    if (task) await task;
    showNativeToast(ToolbarLevel.parent, NOTIFY_COMMON_TEXTS.CreateEventSuccess);
    if (!visit.isShown()) return;

    const isTablet = IS_TABLET_FEATURE && superappConfig.IS_TABLET;
    if (OPEN_IN_NEW_WEBVIEW_ENABLED && !isTablet) {
      MailCoreBridge.get().closePopup();
      // The form may also stand in the calendar's own web view, and that one does not close.
      await sleep(MAX_CLOSING_MS);
      if (!visit.isShown()) return;
    }
    // In place of the form: its address would fill it in again for a step back, and another "save" make a second event.
    void navigate(getViewLocation(viewMode, toCalendarDate(from)), { replace: true });
  }

  function onCreateError(error: unknown, retry: () => void): number | undefined {
    if (
      !isRefusal(error) &&
      visit.isShown() &&
      networkErrorDraftDialogData &&
      selectIsCreateEventFormChange()
    ) {
      sendDraftStatistic('show_exit_menu');
      MailCoreBridge.get().showDialog(networkErrorDraftDialogData);
      return undefined;
    }
    return showRequestError(createEventErrors, error, retry, { stays: !visit.isShown() });
  }

  return { onCreateSuccess, onCreateError };
}
