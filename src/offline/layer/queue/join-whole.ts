/*
 * Merges the description, attachments and reminders of a change with the newest ones, measured
 * against what the person had seen, and puts the result back into the inputs it came from.
 */
import { pickBy } from 'es-toolkit';
import {
  type CalendarEvent,
  mergeWhole,
  refuseOutdatedAnswer,
  type SentAnswer,
  toFormDescription,
  type WholeParts,
} from '@/client/models';

/** Of a change of an event. Others have no `seen`. */
interface SentParts extends SentAnswer {
  seen?: WholeParts;
  event?: Partial<WholeParts>;
  remindersInput?: Partial<WholeParts>;
}

/** With what others have put into descriptions and lists meanwhile. */
export function joinWhole(variables: Record<string, unknown>, newest: CalendarEvent | null | undefined) {
  const { seen, event = {}, remindersInput = {} } = variables as SentParts;
  // Comes before the early return, so that variables without `seen` are checked too.
  refuseOutdatedAnswer(variables, newest);
  if (!seen || !newest) return variables;
  const { attaches, reminders } = newest;
  // A part that the change does not carry falls back to `seen`, and so counts as untouched.
  const merged = mergeWhole(
    seen,
    { ...seen, ...event, ...remindersInput },
    { description: toFormDescription(newest), attaches, reminders: reminders ?? undefined },
  );
  const renew = (parts: object) => ({ ...parts, ...pickBy(merged, (_part, name) => name in parts) });
  return { ...variables, event: renew(event), remindersInput: renew(remindersInput) };
}
