/*
 * Shows attendee avatars and, when more is above zero, that number after them, all hidden from
 * screen readers.
 */
import { AGENDA_AVATAR_SIZE, type AttendeesSummary } from '@/client/agenda-rows';
import { getTestIdProps } from '@/ui/test-attributes';
import { Avatar } from '../avatar/avatar';
import styles from './agenda-attendees.module.css';

/**
 * Each src doubles as the React key, so avatars must not contain duplicates.
 */
export function AgendaAttendees({ avatars, more }: AttendeesSummary) {
  return (
    <span className={styles.attendees} aria-hidden="true">
      {avatars.map((src) => (
        <Avatar key={src} src={src} size={AGENDA_AVATAR_SIZE} />
      ))}
      {more > 0 && (
        <span className={styles.more} {...getTestIdProps(`agenda-attendees-more-${more}`)}>
          {more}
        </span>
      )}
    </span>
  );
}
