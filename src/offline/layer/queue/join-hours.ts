import type { CalendarEvent, SavedValues } from '@/client/models';
import { joinEnd } from '@/foundation/dates';

interface SentHours {
  base?: SavedValues;
  event?: { from?: string; to?: string; fullDay?: boolean };
}

const toInterval = ({ from, to }: { from?: string; to?: string } = {}) =>
  from && to ? { from: new Date(from), to: new Date(to) } : undefined;

/** Others may have given an event another start since somebody has chosen another end: both are meant. */
export function joinHours(
  variables: Record<string, unknown>,
  newest: CalendarEvent,
): Record<string, unknown> {
  const { base, event }: SentHours = variables;
  const isSeries = Boolean(newest.recurrence) && !newest.recurrenceID;
  const [seen, chosen] = [toInterval(base), toInterval(event)];
  if (!seen || !chosen || isSeries || event?.fullDay || newest.fullDay) return variables;
  const joined = joinEnd(seen, chosen, { from: new Date(newest.from), to: new Date(newest.to) });
  if (!joined) return variables;
  const { from, to } = newest;
  const times = { from: joined.from.toISOString(), to: joined.to.toISOString() };
  return { ...variables, base: { ...base, from, to }, event: { ...event, ...times } };
}
