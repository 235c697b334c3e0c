/*
 * Draws the avatar of an offering calendar's owner as a button, with a tooltip that names the
 * owner, the rights and the calendar. The tooltip is fully controlled from here: a click on the
 * avatar toggles it, and an outside click or Escape closes it.
 */
import type { ListedCalendar } from '@/client/models';
import { Access } from '@/config';
import { formatMessage } from '@/foundation/messages';
import { toShownLine } from '@/foundation/text';
import { Avatar, IconButton, Tooltip } from '@/kit';
import { getVexor } from '@/telemetry/radar';
import { avatarUrlBuilder } from '@/ui/avatars';
import { useOutsideClick, useToggle } from '@/ui/screen';
import { getTestIdProps } from '@/ui/test-attributes';
import { getCalendarTitle } from '@/ui/text';
import { messages } from '../messages';
import styles from './unaccepted-calendars.module.css';

/** A tap tells who offers the calendar, and with what rights. */
export function OwnerAvatar({ calendar: { uid, title, access, owner } }: { calendar: ListedCalendar }) {
  // Other reasons the Tooltip gives for a change, such as hovering, are ignored, so this toggle is
  // the only source of its visibility.
  const tooltip = useToggle();
  // The ref wraps both the button and the tooltip, which is drawn in place because usePortal is
  // false. A click inside the tooltip therefore does not count as outside; moving it to a portal
  // would break that.
  const [anchorRef] = useOutsideClick({ onOutsideClick: tooltip.off, isEnabled: tooltip.isOn });
  const name = toShownLine(owner.name || owner.email);
  // Shared by the small avatar and the one in the tooltip. The name 'anna' gives the initial 'A',
  // and an empty name gives an empty one.
  const avatar = { src: avatarUrlBuilder.getUrl(owner.email), initials: name.charAt(0).toUpperCase() };

  function onClick(): void {
    // Sent on every click, for closing as well as opening.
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
            <Avatar {...avatar} size={28} />
            {name}
          </span>
        }
        text={
          <span data-role="unaccepted-calendar-annotation">
            {formatMessage(access === Access.WRITE ? messages.offersWriting : messages.offersReading)}{' '}
            {getCalendarTitle(title)}
          </span>
        }
        {...getTestIdProps(`owner-tooltip-${uid}`)}
      >
        <IconButton label={name} onClick={onClick} {...getTestIdProps(`owner-avatar-${uid}`)}>
          <Avatar {...avatar} size={20} />
        </IconButton>
      </Tooltip>
    </div>
  );
}
