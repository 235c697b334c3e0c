import { type CalendarEvent, OutdatedChangeError, type SentAnswer } from '@/client/models';
import { AttendeeStatus } from '@/config';
import { type GivingWay, isChosenSince } from './give-way';

/** The person has given another answer since, on another device. */
export class AnsweredSinceError extends OutdatedChangeError {
  override readonly name = 'AnsweredSinceError';

  constructor() {
    super('The invitation was answered again');
  }
}

/** The person may have changed their mind on another device while an answer waited here. */
export function refuseOlderAnswer(
  { input }: SentAnswer,
  newest: CalendarEvent | null | undefined,
  options: GivingWay,
): void {
  if (!input?.status || !newest?.status || newest.status === AttendeeStatus.NEEDS_ACTION) return;
  if (isChosenSince(newest, 'status', input.status, options)) throw new AnsweredSinceError();
}
