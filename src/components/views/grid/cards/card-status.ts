import { AttendeeStatus } from '@/config';
import {
  EVENT_COLORS_ENABLED,
  MISSED_MEETING_NOTICEABLE_DISABLE,
  NONACCEPTED_EVENT_COLOR_ENABLED,
} from '@/config/constants';
import { formatMessage, type Message } from '@/foundation/messages';
import type { GridEventData } from '../grid-event-data';
import { messages } from '../messages';
import styles from './card-base.module.css';

const ANSWERS: Partial<Record<AttendeeStatus, Message>> = {
  TENTATIVE: messages.tentative,
  NEEDS_ACTION: messages.needsAction,
  DECLINED: messages.declined,
};

/** A card reads as one sentence: what, when, and the answer unless it is "yes". */
export function describeCard(
  title: string,
  when: string,
  status: GridEventData['status'],
  dayText?: string,
): string {
  const answer = status && ANSWERS[status];
  return [title, dayText, when, answer && formatMessage(answer)].filter(Boolean).join(', ');
}

/** The colour of a title and its icons; none where the card's quiet grey is to stay. */
export function getEventTitleClass({ status, color }: GridEventData, isMonth = false): string | undefined {
  const isGoing = status === AttendeeStatus.ACCEPTED || status === AttendeeStatus.TENTATIVE;
  if (EVENT_COLORS_ENABLED && !isMonth && color && (isGoing || NONACCEPTED_EVENT_COLOR_ENABLED)) {
    return styles.eventText;
  }
  const isQuiet = status === AttendeeStatus.NEEDS_ACTION && (isMonth || MISSED_MEETING_NOTICEABLE_DISABLE);
  return isQuiet ? undefined : styles.calendarText;
}
