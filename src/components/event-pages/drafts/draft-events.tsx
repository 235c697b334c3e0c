/*
 * Turns a draft row into an agenda row, in one variant for timed drafts and one for full-day
 * drafts. Both take the title, attendees and click handler from getRowProps and add their own time
 * column and details.
 */
import type { MouseEvent } from 'react';
import { AgendaAttendees, AgendaFullDayMark, AgendaRow, AgendaTime } from '@/components/controls';
import { AttendeeStatus } from '@/config';
import { formatMessage } from '@/foundation/messages';
import { toShownLine } from '@/foundation/text';
import { getEventTitle } from '@/ui/text';
import type { DraftRow } from './draft-rows';
import { messages } from './messages';

export interface DraftEventProps {
  event: DraftRow;
  onClick: (event: DraftRow, click: MouseEvent) => void;
}

/** What timed and full-day drafts share. */
function getRowProps({ event, onClick }: DraftEventProps) {
  // The attendees block is left out both when there is no summary and when the summary has no
  // avatars, even if it counts more people.
  const { title, attendees, calendarColor } = event;
  return {
    title: toShownLine(getEventTitle(title)),
    attendees: attendees && attendees.avatars.length > 0 && (
      <span style={{ color: calendarColor }}>
        <AgendaAttendees {...attendees} />
      </span>
    ),
    // Passes the whole row on with the click, as the list needs the draftUid inside initialEvent.
    onClick: (click: MouseEvent) => onClick(event, click),
  };
}

/**
 * The status and isPast are fixed, so a draft whose time has gone by looks like a coming one.
 */
export function DraftEvent(props: DraftEventProps) {
  const { event } = props;
  const until = formatMessage(messages.until, { to: event.to });
  return (
    <AgendaRow
      {...getRowProps(props)}
      time={
        <AgendaTime
          time={event.from}
          calendarColor={event.calendarColor}
          eventColor={event.color}
          eventStatus={AttendeeStatus.ACCEPTED}
          isPast={false}
        />
      }
      details={event.call ? `${until} ${formatMessage(messages.inCall)}` : until}
    />
  );
}

/**
 * hideFullDayPlateText is split off here, so getRowProps gets just the event and its handler.
 */
export function DraftFullDayEvent({
  hideFullDayPlateText,
  ...props
}: DraftEventProps & { hideFullDayPlateText: boolean }) {
  const { call, calendarColor } = props.event;
  return (
    <AgendaRow
      {...getRowProps(props)}
      isFullDay
      time={
        <AgendaFullDayMark
          text={formatMessage(messages.fullDay)}
          isRepeated={hideFullDayPlateText}
          color={calendarColor}
        />
      }
      details={call ? formatMessage(messages.inCall) : ''}
    />
  );
}
