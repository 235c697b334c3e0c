import type { UpdateEventRecurrenceInput } from '../api/schema.generated';
import { type Instant, toEpochMs, toIsoUtcSeconds } from '../dates/zoned-dates';
import type { EventRecord } from '../events/event-record';
import { normalizeWeekdays } from '../recurrence/normalize-recurrence';

type Patch = (record: EventRecord) => EventRecord;

/** A new rule begins without exceptions; without a rule the series becomes a single event. */
export function recurrenceInputPatch({ recurrence }: UpdateEventRecurrenceInput): Patch {
  if (!recurrence) return (record) => ({ ...record, recurrence: null });
  const { freq, count, interval, monthdays, months, until, weekdays } = recurrence;
  return (record) => ({
    ...record,
    recurrence: {
      freq,
      count: count || null,
      interval: interval || null,
      monthdays: monthdays || null,
      months: months || null,
      until: until || null,
      weekdays: normalizeWeekdays(weekdays),
      exdates: [],
    },
  });
}

/** Takes one occurrence out of the series. */
export function addExdatePatch(recurrenceID: Instant): Patch {
  const exdate = toIsoUtcSeconds(recurrenceID);
  return (record) => {
    const { recurrence } = record;
    if (!recurrence) return record;
    return { ...record, recurrence: { ...recurrence, exdates: [...(recurrence.exdates ?? []), exdate] } };
  };
}

/** Ends the series; what was taken out of its later part is forgotten. */
export function setUntilPatch(until: string): Patch {
  const end = toEpochMs(until);
  return (record) => {
    const { recurrence } = record;
    if (!recurrence) return record;
    const exdates = (recurrence.exdates ?? []).filter((exdate) => toEpochMs(exdate) <= end);
    return { ...record, recurrence: { ...recurrence, until, count: null, exdates } };
  };
}
