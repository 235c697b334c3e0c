import { pick } from 'es-toolkit';
import isEqual from 'fast-deep-equal';
import { getDeviceTimezone, joinWithOthers } from '@/foundation/dates';
import type { EventFormState } from '../event-form-state';
import { startWithSeries } from '../follow-start';
import { getLocalStart } from '../range/date-time-range';
import { listLost } from './lost-save';
import type { OpenEvent } from './open-event';

export const TIMES = ['from', 'to', 'fullDay'] as const;

/**
 * For an event, or a time of a series, to which others have given other hours: what the person has not touched of these stays as
 * the others have made it.
 */
export function joinHours(
  openEvent: OpenEvent,
  newest: EventFormState,
  { isOutdated = false, isException = false } = {},
): void {
  const { seen, shown } = openEvent.getKept();
  const isAt = (state: EventFormState) => isEqual(pick(state, TIMES), pick(newest, TIMES));
  // An earlier save without an answer may have put it there.
  if ([seen, ...listLost(openEvent)].some(isAt)) return;
  const place = pick(newest, ['uid', 'recurrenceID']);
  const timezone = getDeviceTimezone();
  const isSeriesMoved = seen.recurrence.freq !== 'never' && !isException;
  const join = (mine: EventFormState) =>
    joinWithOthers({ seen, mine, theirs: newest, isOutdated, isSeriesMoved }, timezone);
  openEvent.restate((state) => {
    const { times } = join(state);
    return { ...startWithSeries(state, getLocalStart(times)), ...times, ...place };
  });
  // Whoever has changed nothing saves nothing of which there is to be told.
  const notice = !isEqual(seen, shown) && join(shown).notice;
  if (notice === 'given way') openEvent.notice = notice;
  else if (notice) openEvent.notice ??= notice;
}
