/*
 * Renders one reminder as a channel and an interval, either as text or as two selects with a
 * delete button. The row keeps no state of its own: a change in one select is joined with the
 * other's current value and goes up as a whole new reminder through onChange. The custom interval
 * takes a detour through a popup, which gets setInterval and calls it with seconds, so a typed
 * interval and a listed one end in the same place.
 */
import { FixedObjectSelect, FormField, FormFieldText } from '@/components/controls';
import {
  formatReminderInterval,
  REMINDER_TEST_IDS,
  type Reminder,
  toAmountAndUnit,
} from '@/components/form-model';
import type { FormRadarCallbacks } from '@/components/form-services';
import type { ReminderType } from '@/config';
import { formatMessage } from '@/foundation/messages';
import { useLatestCallback } from '@/foundation/state/react';
import { IconButton, type SpriteIconComponent, Tooltip } from '@/kit';
import {
  Icon24Bell,
  Icon24Cancel,
  Icon24Mail,
  Icon24Message,
  Icon24Sent,
  Icon24Smartphone,
} from '@/kit/icons';
import { ModalId, useModalManager } from '@/ui/modals';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from './messages';
import { CUSTOM_INTERVAL, type ReminderOption } from './reminder-options';
import styles from './reminders.module.css';

/**
 * Partial, so a form can report just some of these actions; the calls below skip a missing one.
 */
export type ReminderRadars = Partial<
  Pick<
    FormRadarCallbacks,
    | 'clickReminderAdd'
    | 'clickReminderDelete'
    | 'changeReminderInterval'
    | 'changeReminderType'
    | 'clickCustomReminder'
  >
>;

interface ReminderRowProps {
  reminder: Reminder;
  typeOptions: readonly ReminderOption<ReminderType>[];
  intervalOptions: readonly ReminderOption[];
  isEditable: boolean;
  isPast: boolean;
  testId?: string;
  reminderRadars?: ReminderRadars;
  handleScrollChange?: (isScrollEnabled: boolean) => void;
  onChange: (reminder: Reminder) => void;
  onDelete: () => void;
}

/**
 * Record makes the type checker ask for an icon when a channel is added to ReminderType.
 */
const CHANNEL_ICONS: Readonly<Record<ReminderType, SpriteIconComponent>> = {
  email: Icon24Mail,
  zuntal: Icon24Message,
  sms: Icon24Smartphone,
  push: Icon24Smartphone,
  web_push: Icon24Bell,
};

const getOptionValue = ({ value }: ReminderOption) => value;

function SentMark() {
  const text = formatMessage(messages.sent);
  return (
    <Tooltip text={text} placement="top-start" disableArrow disableCloseAfterClick>
      <span role="img" aria-label={text} className={styles.sent}>
        <Icon24Sent width={20} height={20} />
      </span>
    </Tooltip>
  );
}

export function ReminderRow({
  reminder,
  typeOptions,
  intervalOptions,
  reminderRadars: radars,
  ...row
}: ReminderRowProps) {
  const modals = useModalManager();
  const { type, interval } = reminder;
  const typeOption = typeOptions.find(({ value }) => value === type);
  // The fallback covers a value outside the known channels, which the types rule out but data at
  // run time may hold.
  const ChannelIcon = CHANNEL_ICONS[type] ?? Icon24Bell;
  // A reminder whose time has passed shows the sent mark in place of its channel's icon, in both
  // views.
  const frame = { icon: row.isPast ? <SentMark /> : <ChannelIcon />, ...getTestIdProps(row.testId) };

  // The popup holds this function while the row may be rendered again, so it has to act on the
  // latest type and onChange; with an old type, saving a time would undo a channel changed
  // meanwhile.
  const setInterval = useLatestCallback((seconds: number) => {
    const { amount, unit } = toAmountAndUnit(seconds);
    radars?.changeReminderInterval?.(amount, unit);
    row.onChange({ type, interval: seconds });
  });
  const chooseInterval = ({ value }: ReminderOption) => {
    // An option such as '3600' becomes the number 3600; the custom one changes nothing until the
    // popup saves.
    if (value !== CUSTOM_INTERVAL) return setInterval(Number(value));
    radars?.clickCustomReminder?.();
    modals?.showModal(ModalId.CUSTOM_REMINDERS_POPUP, { initInterval: interval, setInterval });
  };
  const chooseType = ({ value }: ReminderOption<ReminderType>) => {
    row.onChange({ type: value, interval });
    radars?.changeReminderType?.(value);
  };

  // Placed after the hooks, which have to run in the same order whether or not the row can be
  // edited.
  if (!row.isEditable) {
    return (
      <FormField {...frame}>
        <FormFieldText>
          {typeOption?.label} {formatReminderInterval(interval)}
        </FormFieldText>
      </FormField>
    );
  }

  const select = {
    isFlush: true,
    noMaxHeight: true,
    optionsTestIdPrefix: 'reminders',
    handleScrollChange: row.handleScrollChange,
    getOptionValue,
  };
  return (
    <FormField {...frame}>
      <div className={styles.controls}>
        <div className={styles.choices}>
          <FixedObjectSelect<ReminderOption<ReminderType>>
            {...select}
            aria-label={formatMessage(messages.channel)}
            containerTestId={`${REMINDER_TEST_IDS.select}-${type}`}
            options={typeOptions}
            value={typeOption}
            onChange={chooseType}
          />
          <FixedObjectSelect
            {...select}
            aria-label={formatMessage(messages.time)}
            containerTestId={`${REMINDER_TEST_IDS.select}-${interval}`}
            dropdownHrLastElement={intervalOptions.some(({ value }) => value === CUSTOM_INTERVAL)}
            options={intervalOptions}
            value={intervalOptions.find(({ value }) => value === String(interval))}
            onChange={chooseInterval}
          />
        </div>
        <div className={styles.delete}>
          <IconButton
            type="button"
            label={formatMessage(messages.delete)}
            onClick={row.onDelete}
            {...getTestIdProps('delete-reminder-button')}
          >
            <Icon24Cancel width={20} height={20} className={styles.deleteIcon} />
          </IconButton>
        </div>
      </div>
    </FormField>
  );
}
