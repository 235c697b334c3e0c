/*
 * Renders the title above a list of reminders, with the sharing controls and a note for those who
 * can't edit. The dropdown and the switch hang on separate flags, so either, both or neither may
 * show. Values and setters come from the caller and nothing is kept here, so a change is seen once
 * new props arrive.
 */
import { FormFieldHint } from '@/components/controls';
import { formatMessage } from '@/foundation/messages';
import { Switch, Title } from '@/kit';
import { lazyComponent } from '@/shell/lazy';
import { getTestDataProps, getTestIdProps } from '@/ui/test-attributes';
import { messages } from './messages';
import styles from './reminders.module.css';

// Only the form of a shared calendar has it.
const DropdownSharedReminders = lazyComponent(
  async () => (await import('./dropdown-shared-reminders')).DropdownSharedReminders,
);

export interface RemindersHeaderProps {
  /**
   * When false, a note refers the user to the organizer; the controls beside the title don't
   * depend on it.
   */
  isEditable: boolean;
  /** The calendar's owner chooses whether its reminders are everybody's. */
  enableShareReminders?: boolean;
  shareReminders?: boolean;
  setShareReminders?: (isShared: boolean) => void;
  /** The others choose whether they want them. */
  enableReceiveSharedReminders?: boolean;
  receiveSharedReminders?: boolean;
  setReceiveSharedReminders?: (isReceived: boolean) => void;
  /**
   * Without it the note ends after its first sentence, with no offer to switch the reminders off.
   */
  onOpenCalendar?: () => void;
}

/**
 * The defaults turn an absent value into false, so the switch and the dropdown get a definite
 * state.
 */
export function RemindersHeader({
  shareReminders = false,
  receiveSharedReminders = false,
  ...props
}: RemindersHeaderProps) {
  const title = formatMessage(messages.title);
  return (
    <>
      <div className={styles.header}>
        <Title level="3" Component="h2">
          {title}
        </Title>
        {props.enableShareReminders && (
          <DropdownSharedReminders shareReminders={shareReminders} onChange={props.setShareReminders} />
        )}
        {props.enableReceiveSharedReminders && (
          <Switch
            aria-label={title}
            checked={receiveSharedReminders}
            onChange={(event) => props.setReceiveSharedReminders?.(event.target.checked)}
            {...getTestIdProps('shared-reminders-switch')}
            {...getTestDataProps({ 'data-test-active': receiveSharedReminders })}
          />
        )}
      </div>
      {!props.isEditable && (
        <FormFieldHint className={styles.note}>
          {formatMessage(messages.askOrganizer)}
          {props.onOpenCalendar && (
            <>
              {formatMessage(messages.or)}
              <button type="button" className={styles.link} onClick={props.onOpenCalendar}>
                {formatMessage(messages.switchOff)}
              </button>
            </>
          )}
        </FormFieldHint>
      )}
    </>
  );
}
