/*
 * Draws one answer button whose words, colours and test id follow from its status. A table gives
 * each status its look, but the colours of that look show only while the answer is the confirmed
 * one; otherwise the button is neutral and secondary. A pending answer shows as loading and is
 * disabled.
 */
import { AttendeeStatus } from '@/config';
import { formatMessage, type Message } from '@/foundation/messages';
import { Button, type ButtonProps, classNames } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './event-reactions.module.css';
import { messages } from './messages';

interface EventReactButtonProps extends ButtonProps {
  status: AttendeeStatus;
  /** It is the user's present answer. */
  isConfirmed?: boolean;
  isPending?: boolean;
}

interface Look {
  text?: Message;
  appearance: ButtonProps['appearance'];
  className?: string;
}

/**
 * Keyed by the whole of AttendeeStatus, so a new status does not compile until it has a look.
 * NEEDS_ACTION has no text, and its button is drawn without words.
 */
const looks: Record<AttendeeStatus, Look> = {
  [AttendeeStatus.ACCEPTED]: { text: messages.going, appearance: 'positive', className: styles.accepted },
  [AttendeeStatus.DECLINED]: { text: messages.notGoing, appearance: 'negative', className: styles.declined },
  [AttendeeStatus.TENTATIVE]: {
    text: messages.maybe,
    appearance: 'accent-invariable',
    className: styles.tentative,
  },
  [AttendeeStatus.NEEDS_ACTION]: { appearance: 'neutral' },
};

/**
 * The rest is spread last, so a caller's own disabled or aria-pressed wins over the value worked
 * out here.
 */
export function EventReactButton({
  status,
  isConfirmed = false,
  isPending = false,
  className,
  ...rest
}: EventReactButtonProps) {
  const look = looks[status];
  return (
    <Button
      mode={isConfirmed ? 'primary' : 'secondary'}
      appearance={isConfirmed ? look.appearance : 'neutral'}
      loading={isPending}
      disabled={isPending}
      aria-pressed={isConfirmed}
      className={classNames(styles.answer, className, isConfirmed && look.className)}
      {...getTestIdProps(`react-event-button-${isConfirmed ? 'active-' : ''}${status.toLowerCase()}`)}
      {...rest}
    >
      {look.text && formatMessage(look.text)}
    </Button>
  );
}
