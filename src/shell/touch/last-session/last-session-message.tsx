/*
 * Renders the text of the sign-in toast: a line with the email and, if there was an earlier
 * sign-in, a second line with its time in the user's timezone.
 */
import { format } from 'date-fns';
import { isValidTimezone, MS_IN_SECOND, shiftToTimezone } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { selectUserTimezone } from '@/ui/state';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from './messages';

interface LastSessionMessageProps {
  email: string;
  /** Of the previous sign-in, in seconds; 0 when there was none. */
  timestamp: number;
}

export function LastSessionMessage({ email, timestamp }: LastSessionMessageProps) {
  const timezone = useGlobalStateSelector(selectUserTimezone);
  return (
    <>
      <div {...getTestIdProps('last-session-notify-title')}>{formatMessage(messages.title, { email })}</div>
      {timestamp > 0 && (
        <div {...getTestIdProps('last-session-notify-time')}>
          {formatMessage(messages.time, { formattedTime: formatSignInTime(timestamp, timezone) })}
        </div>
      )}
    </>
  );
}

function formatSignInTime(timestamp: number, timezone: string | undefined): string {
  const moment = new Date(timestamp * MS_IN_SECOND);
  // `format` prints in the device's own timezone, so the moment is shifted first to make it read
  // as the user's wall clock. A missing or invalid timezone leaves the device's time.
  const wallClock = timezone && isValidTimezone(timezone) ? shiftToTimezone(moment, timezone) : moment;
  // The single quotes make date-fns print the translated word as it is, not read its letters as
  // format tokens.
  return format(wallClock, `d MMM yyyy '${formatMessage(messages.at)}' pp`);
}
