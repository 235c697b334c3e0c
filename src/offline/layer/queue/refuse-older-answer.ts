import { type CalendarEvent, OutdatedChangeError, type SentAnswer } from '@/client/models';
import { AttendeeStatus } from '@/config';
import { type GivingWay, isOvertaken } from './give-way';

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
  const { former } = options;
  if (!input?.status || !newest?.status || !former?.length || !isOvertaken(newest, options)) return;
  const known = [AttendeeStatus.NEEDS_ACTION, input.status, ...former.map(({ status }) => status)];
  if (!known.includes(newest.status)) throw new AnsweredSinceError();
}
