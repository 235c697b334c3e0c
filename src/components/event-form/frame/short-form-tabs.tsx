/*
 * Draws two buttons that set the `isFullFormEnabled` flag of the form's context. The component
 * keeps no state of its own, so the pressed look follows the flag whoever changes it.
 */
import { useEventFormState } from '@/components/form-services';
import { formatMessage } from '@/foundation/messages';
import { Button } from '@/kit';
import { getVexor } from '@/telemetry/radar';
import { messages } from '../messages';
import styles from './frame.module.css';

/**
 * The two `isFullForm` values are opposites, so exactly one tab matches the flag and is drawn as
 * pressed.
 */
const TABS = [
  { id: 'reminders', label: messages.reminderTab, isFullForm: false, statistic: 'switch_to_reminder' },
  { id: 'event', label: messages.eventTab, isFullForm: true, statistic: 'click_all_settings' },
];

/** Switches between the short form, enough for a reminder, and the full one. */
export function ShortFormTabs() {
  const { isFullFormEnabled, setIsFullFormEnabled } = useEventFormState();
  return (
    <div className={styles.tabs}>
      {TABS.map(({ id, label, isFullForm, statistic }) => (
        <Button
          key={id}
          id={id}
          type="button"
          size="m"
          appearance="neutral"
          mode={isFullForm === isFullFormEnabled ? 'secondary' : 'tertiary'}
          aria-pressed={isFullForm === isFullFormEnabled}
          onClick={() => {
            setIsFullFormEnabled(isFullForm);
            // Sent at each click, also on the tab that is already active.
            getVexor().send(statistic);
          }}
        >
          {formatMessage(label)}
        </Button>
      ))}
    </div>
  );
}
