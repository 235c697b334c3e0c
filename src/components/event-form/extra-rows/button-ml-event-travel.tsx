/*
 * Shows a button that opens the travel link and reports both its appearance and its clicks.
 */
import { memo, useEffect } from 'react';
import { ML_EVENT_TRAVEL_LINK, OPEN_IN_NEW_WEBVIEW_ENABLED } from '@/config/constants';
import { Icon24Task } from '@/kit/icons';
import { locationService } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';
import { getVexor } from '@/telemetry/radar';
import { SecondaryButton } from '@/ui/elements';
import { openLink } from '@/ui/links';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './extra-rows.module.css';

const report = (name: string) => getVexor().send(name, { dwh: { type: 'travel' } });

/**
 * The click is reported before anything opens. With the webview flag off the link opens and the
 * function ends there; with it on, the bridge opens a popup and the history then goes one step
 * back, leaving the current entry.
 */
function openCheckList(): void {
  report('click_create_note_from_ml');
  if (!OPEN_IN_NEW_WEBVIEW_ENABLED) {
    openLink(ML_EVENT_TRAVEL_LINK);
    return;
  }
  MailCoreBridge.get().openPopup(ML_EVENT_TRAVEL_LINK);
  locationService.history.back();
}

/** Offers a packing list for a trip that was found in the mail. */
export const ButtonMLEventTravel = memo(function ButtonMLEventTravel({ text }: { text: string }) {
  // The empty dependency list ties the report to mounting, so a changed `text` sends nothing.
  useEffect(() => report('show_create_note_from_ml'), []);
  return (
    <div className={styles.travel}>
      <SecondaryButton
        type="button"
        stretched
        before={<Icon24Task />}
        onClick={openCheckList}
        {...getTestIdProps('ml-travel-note-button')}
      >
        {text}
      </SecondaryButton>
    </div>
  );
});
