import { AttendeeStatus } from '@/config';
import type { CalendarEvent } from './calendar-event';

/** What an invitation was to when somebody answered it. */
export type InvitedHours = Pick<CalendarEvent, 'from' | 'to'>;

/** Others have moved the event since an invitation was answered: that was to other hours. */
export class AskedAnewError extends Error {
  override readonly name = 'AskedAnewError';
  override readonly message = 'The event was moved';
  /** It is as final as a refusal of the server, which would take the answer for the new hours. */
  readonly graphQLErrors = [{ message: this.message, extensions: { type: 'invalid' } }];
}

export function refuseOutdatedAnswer(
  answered: InvitedHours | null | undefined,
  newest: CalendarEvent | null | undefined,
): void {
  if (!answered || newest?.status !== AttendeeStatus.NEEDS_ACTION) return;
  const isSame = (['from', 'to'] as const).every(
    (end) => Date.parse(answered[end]) === Date.parse(newest[end]),
  );
  if (!isSame) throw new AskedAnewError();
}
