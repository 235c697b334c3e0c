/*
 * Reports a created event to telemetry: create_success first, two more signals if it has a call,
 * and the goal at the end.
 */
import type { CreateEventAnswer } from '@/client/graphql/documents';
import { getVexor, RadarCallNames } from '@/telemetry/radar';
import { describeChosenRooms } from '../chosen-rooms';
import type { CreateFormMetrics } from './create-statistics';

export function reportCreated(
  event: NonNullable<CreateEventAnswer['createEvent']>,
  metrics: CreateFormMetrics,
): void {
  const vexor = getVexor();
  // The two fields after the spread win over equal keys in metrics. A true attendeesCanInvite is
  // sent as 1.
  vexor.sendImmediately('create_success', {
    dwh: {
      ...metrics,
      flag_invite_others: Number(event.attendeesCanInvite),
      meeting_room: describeChosenRooms(),
    },
  });
  if (event.call) {
    vexor.send(RadarCallNames.CREATE_EVENT_WITH_CALL);
    vexor.send(RadarCallNames.CREATE_EVENT_WITH_CALL_NEW_FORM);
  }
  vexor.sendToTopkorvalo({ type: 'reachGoal', goal: 'createEvent', value: 1 });
}
