import { Access } from '@/config';
import { formatMessage } from '@/foundation/messages';
import { Avatar, IconButton, Tooltip } from '@/kit';
import { getVexor } from '@/telemetry/radar';
import { useOutsideClick, useToggle } from '@/ui/screen';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import type { OfferedCalendar } from './offered-calendar';
import styles from './unaccepted-calendars.module.css';

/** A tap tells who offers the calendar, and with what rights. */
export function OwnerAvatar({ calendar: { uid, title, access, owner } }: { calendar: OfferedCalendar }) {
  const tooltip = useToggle();
  const [anchorRef] = useOutsideClick({ onOutsideClick: tooltip.off, isEnabled: tooltip.isOn });
  const initials = owner.name.charAt(0).toUpperCase();

  function onClick(): void {
    getVexor().send('unac_clnd_owner_click');
    tooltip.toggle();
  }

  return (
    <div ref={anchorRef} className={styles.avatar}>
      <Tooltip
        shown={tooltip.isOn}
        onShownChange={(_isShown, reason) => reason === 'escape-key' && tooltip.off()}
        placement="bottom-end"
        offsetByMainAxis={0}
        disableArrow
        usePortal={false}
        maxWidth={null}
        style={{ maxWidth: 'var(--unaccepted-calendars-touch-tooltip-max-width)' }}
        header={
          <span className={styles.owner} data-role="calendar-owner">
            <Avatar src={owner.avatar} initials={initials} size={28} />
            {owner.name}
          </span>
        }
        text={
          <span data-role="unaccepted-calendar-annotation">
            {formatMessage(access === Access.WRITE ? messages.offersWriting : messages.offersReading)} {title}
          </span>
        }
        {...getTestIdProps(`owner-tooltip-${uid}`)}
      >
        <IconButton label={owner.name} onClick={onClick} {...getTestIdProps(`owner-avatar-${uid}`)}>
          <Avatar src={owner.avatar} initials={initials} size={20} />
        </IconButton>
      </Tooltip>
    </div>
  );
}
