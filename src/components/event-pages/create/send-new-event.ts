import type { GraphqlClient } from '@/client/graphql';
import { awaitUserTimezone } from '@/client/models';
import type { EventFormState } from '@/components/form-model';
import { NEW_TASKS_CALENDAR_UID } from '@/config';
import { USE_USER_TIMEZONE_FOR_EVENT_DATES } from '@/config/constants';
import { noop } from '@/foundation/functions';
import { selectUserTimezone } from '@/ui/state';
import { buildCreateEventInput } from './build-create-event-input';
import type { createEventSender } from './create-event-sender';
import { explainRefusal } from './find-calendar';

/** A rule names its days by the clocks of the account in any case, the form its hours only where those are shown. */
export const needsUserTimezone = ({ fullDay, recurrence }: EventFormState) =>
  recurrence.freq !== 'never' || (USE_USER_TIMEZONE_FOR_EVENT_DATES && !fullDay);

/** At the hours and on the days that the form shows, though the account may just be on its way to another zone. */
export function sendNewEvent(
  client: Pick<GraphqlClient, 'query'>,
  { send }: ReturnType<typeof createEventSender>,
  getState: () => EventFormState,
) {
  const state = getState();
  const build = () => buildCreateEventInput(getState(), selectUserTimezone());
  const readAnew = needsUserTimezone(state) ? () => awaitUserTimezone(client).then(build) : undefined;
  return send(build(), readAnew).catch((error: unknown) => explainRefusal(client, error, state.calendar.uid));
}

/** Until it is checked, the page may end with the event still unsent. */
export function keepNewEvent(
  { keep }: ReturnType<typeof createEventSender>,
  state: EventFormState,
  checked: Promise<void>,
): void {
  const timezone = selectUserTimezone();
  // What is still to be found out or made cannot be written down.
  if (!timezone || !state.calendar.uid || state.calendar.uid === NEW_TASKS_CALENDAR_UID) return;
  keep(buildCreateEventInput(state, timezone), () => checked).catch(noop);
}
