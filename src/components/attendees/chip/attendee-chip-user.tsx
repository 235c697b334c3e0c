/*
 * Draws one attendee as a picture and a name, with a tooltip that exists only while the chip is
 * hovered and a status is known. The name line depends on who is looking: an organizer who is the
 * current user is called "you", another organizer gets a postfix. The status in words comes from
 * the labels passed in; it is used for the hidden text, the tooltip and its test data alike.
 */
import { type RefObject, useRef, useState } from 'react';
import { Avatar } from '@/components/controls';
import type { FormAttendee } from '@/components/form-model';
import { EM_DASH, formatMessage, NBSP } from '@/foundation/messages';
import { isSameEmail } from '@/foundation/text';
import { Popper, VisuallyHidden } from '@/kit';
import { AppFootnote } from '@/ui/elements';
import { getTestDataProps, getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import { AttendeeNameText } from './attendee-name-text';
import styles from './chip.module.css';
import type { StatusLabels } from './status-labels';

/**
 * `withoutPicture` swaps the avatar for an empty placeholder. With `overlayContainerRef` the
 * tooltip is rendered into that container, otherwise the portal's default place is used.
 */
export interface AttendeeChipUserProps {
  attendee: FormAttendee;
  withoutPicture?: boolean;
  userEmail?: string;
  organizerText?: string;
  tooltipStatusLabels?: StatusLabels;
  overlayContainerRef?: RefObject<HTMLElement | null>;
  textTestId?: string;
}

/** The avatar and the name; under the pointer, or after a tap, the status in words and the address. */
export function AttendeeChipUser({
  attendee: { name, email, avatar, status, isOrganizer },
  withoutPicture,
  userEmail,
  organizerText = formatMessage(messages.organizer),
  tooltipStatusLabels,
  overlayContainerRef,
  textTestId,
}: AttendeeChipUserProps) {
  // The tooltip is positioned against this element, so the ref must stay on the chip's outer div.
  const anchor = useRef<HTMLDivElement>(null);
  const [isHovered, setIsHovered] = useState(false);
  // An empty name falls back to the address too, not just a missing one.
  const displayName = name || email;
  // Undefined without a status, without labels, or when the labels have no entry for it; the
  // hidden text and the tooltip's first line are then left out.
  const statusLabel = status && tooltipStatusLabels?.[status];
  // Both conditions are needed for "you": a current user who is not the organizer is shown by name
  // like everybody else. Another organizer named Anna becomes "Anna — " plus the organizer text,
  // with non-breaking spaces around the dash.
  const text =
    isOrganizer && isSameEmail(email, userEmail)
      ? { name: formatMessage(messages.you, { mdash: EM_DASH, organizerText }) }
      : { name: displayName, postfix: isOrganizer ? `${NBSP}${EM_DASH}${NBSP}${organizerText}` : undefined };

  // A chip without a status never opens a tooltip; with a status but no label, the tooltip shows
  // the address alone.
  return (
    <>
      {/* biome-ignore lint/a11y: a screen reader gets the status from the hidden text. */}
      <div
        ref={anchor}
        className={styles.user}
        // Not "over": that is also heard by every chip that is scrolled past a resting pointer.
        onMouseMove={() => setIsHovered(true)}
        onMouseLeave={() => setIsHovered(false)}
      >
        {withoutPicture ? (
          <span className={styles.avatarPlace} />
        ) : (
          <Avatar size={28} src={avatar} className={styles.avatar} aria-hidden />
        )}
        <AttendeeNameText {...text} testId={textTestId} isSecondary={status === 'declined'} />
        {statusLabel && <VisuallyHidden>, {statusLabel}</VisuallyHidden>}
      </div>
      {/* Made only when wanted: a long list draws a hundred chips at once. */}
      {isHovered && status && (
        <Popper
          role="tooltip"
          targetRef={anchor}
          placement="top-start"
          offsetByMainAxis={4}
          usePortal={overlayContainerRef ?? true}
          hideWhenReferenceHidden
          className={styles.tooltip}
          {...getTestIdProps('attendee-chip-tooltip')}
          {...getTestDataProps({
            'data-attendee-chip-tooltip-email': email,
            'data-attendee-chip-tooltip-is-organizer': isOrganizer,
            'data-attendee-chip-tooltip-name': displayName,
            'data-attendee-chip-tooltip-status': statusLabel,
          })}
        >
          {statusLabel && <AppFootnote Component="div">{statusLabel}</AppFootnote>}
          <AppFootnote Component="div" secondary>
            {email}
          </AppFootnote>
        </Popper>
      )}
    </>
  );
}
