/*
 * Shows whom a calendar's reminders are for and lets the user change it in a popover. The trigger
 * button carries the current choice, the overlay lists both, and a click in it runs choose, which
 * reports the choice, tells the caller and closes the popover. The component keeps only the open
 * state; the choice itself belongs to the caller and comes back as shareReminders.
 */
import { useState } from 'react';
import { FormFieldHint } from '@/components/controls';
import { formatMessage } from '@/foundation/messages';
import { Popover, Separator } from '@/kit';
import { Icon16Done, Icon20Dropdown } from '@/kit/icons';
import { getVexor } from '@/telemetry/radar';
import { SecondaryButton } from '@/ui/elements';
import { useBackToClose } from '@/ui/native';
import { getTestDataProps, getTestIdProps } from '@/ui/test-attributes';
import { messages } from './messages';
import styles from './reminders.module.css';

interface SharedRemindersProps {
  shareReminders: boolean;
  onChange?: (isShared: boolean) => void;
}

const CHOICES = [
  { isShared: false, label: messages.forMe, testId: 'shared-reminders-for-me' },
  { isShared: true, label: messages.forEveryone, testId: 'shared-reminders-for-everyone' },
];

/**
 * The callback is required here because the parent passes its own choose, even when no caller
 * listens.
 */
function DropdownSharedRemindersOverlay({ shareReminders, onChange }: Required<SharedRemindersProps>) {
  return (
    <div className={styles.sharing} {...getTestIdProps('shared-reminders-popover')}>
      {CHOICES.map(({ isShared, label, testId }) => (
        <button
          key={testId}
          type="button"
          className={styles.sharingChoice}
          aria-pressed={isShared === shareReminders}
          onClick={() => onChange(isShared)}
          {...getTestIdProps(testId)}
          {...getTestDataProps({ 'data-test-active': isShared === shareReminders })}
        >
          {formatMessage(label)}
          {isShared === shareReminders && <Icon16Done />}
        </button>
      ))}
      <Separator />
      <FormFieldHint className={styles.sharingNote}>{formatMessage(messages.sharingNote)}</FormFieldHint>
    </div>
  );
}

/** Whether a calendar's reminders go to everybody in it or to its owner alone. */
export function DropdownSharedReminders({ shareReminders, onChange }: SharedRemindersProps) {
  const [isOpen, setIsOpen] = useState(false);
  useBackToClose(isOpen, () => setIsOpen(false));

  // Nothing here compares the choice with the old one, so picking the one already in force is
  // reported, handed to the caller and closes the popover like any other.
  const choose = (isShared: boolean) => {
    getVexor().send('shcl_notif_group_select', { dwh: { mode: isShared ? 'all' : 'myself' } });
    onChange?.(isShared);
    setIsOpen(false);
  };

  // Opening is left to Popover, which tells of it through onShownChange; the trigger's own onClick
  // merely reports the click.
  return (
    <Popover
      shown={isOpen}
      onShownChange={setIsOpen}
      placement="bottom-end"
      role="dialog"
      aria-label={formatMessage(messages.title)}
      content={<DropdownSharedRemindersOverlay shareReminders={shareReminders} onChange={choose} />}
    >
      <SecondaryButton
        type="button"
        size="s"
        after={<Icon20Dropdown />}
        onClick={() => getVexor().send('shcl_notif_group_click')}
        {...getTestIdProps('shared-reminders-popover-trigger')}
      >
        {formatMessage(shareReminders ? messages.forEveryone : messages.forMe)}
      </SecondaryButton>
    </Popover>
  );
}
