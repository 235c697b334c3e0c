import {
  type CalendarEvent,
  isSeriesAnswer,
  refuseOutdatedAnswer,
  type SentAnswer,
  toSeriesAnswer,
} from '@/client/models';
import { getAccountTimezone } from '@/config/user-time';
import { findMovedTime, toEndless } from '@/offline/backend/recurrence';
import { findNextStart } from './list-parts';

/**
 * An answer to a series is about all its times, and others may have taken out the one at which it was given. Gives what is
 * sent for the rest. Fails when that has other hours by now: the series still tells when it would have had the lost time.
 */
export function followAnswer<Answer extends SentAnswer>(answer: Answer, series: CalendarEvent): Answer {
  const { input, hours } = answer;
  const named = input?.recurrenceID;
  if (!named || series.recurrenceID || !isSeriesAnswer(answer)) return answer;
  const timezone = getAccountTimezone();
  const usual = findMovedTime(toEndless(series), named, timezone);
  if (!usual || findNextStart(series, Date.now(), timezone) === undefined) return answer;

  const length = Date.parse(series.to) - Date.parse(series.from);
  const toHours = (from: string) => ({ from, to: new Date(Date.parse(from) + length).toISOString() });
  // One that was moved by itself before says nothing of the others' hours.
  const isMoved = hours && Date.parse(hours.from) !== Date.parse(named);
  const seen = isMoved ? { ...hours, ...toHours(named) } : hours;
  refuseOutdatedAnswer({ input, hours: seen }, { ...series, ...toHours(usual), recurrenceID: usual });
  return toSeriesAnswer({ ...answer, input: { ...input, uid: series.uid } });
}
