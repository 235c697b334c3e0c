import { expect, it } from 'vitest';
import { ReactEvent } from '@/client/graphql/documents';
import { AttendeeStatus } from '@/config';
import { openDevice } from '../../../../host/offline/testing/open-device';

it('sends no answer to other hours than those of the invitation by now', async () => {
  const organizer = 'oleg.belov@korvalo.example';
  const device = await openDevice('idb', { isOfflineFirst: false });
  const hours = { from: '2024-03-19T12:00:00+03:00', to: '2024-03-19T13:00:00+03:00' };
  const later = { from: '2024-03-19T18:00:00+03:00', to: '2024-03-19T19:00:00+03:00' };
  const attendees = [{ email: device.login, role: 'REQUIRED' }];
  const { createEvent: own } = await device.askAs(
    organizer,
    'mutation ($input: EventInput!) { createEvent(event: $input) { uid calendar { uid } } }',
    { input: { uid: 'LUNCH', title: 'Lunch', description: '', attendees, ...hours } },
  );
  const { apolloClient } = await device.open();
  const find = async () => {
    const { events } = await device.askAs(
      device.login,
      '{ events(from: "2024-03-19", to: "2024-03-20") { uid status calendar { uid } } }',
    );
    return events[0];
  };
  const { uid, calendar } = await find();
  const answer = (seen: typeof hours) => {
    const input = {
      uid,
      calendar: calendar.uid,
      status: AttendeeStatus.ACCEPTED,
      setDefaultReminders: false,
    };
    return apolloClient.mutate({ mutation: ReactEvent, variables: { input, hours: seen } });
  };

  await device.askAs(
    organizer,
    'mutation ($uri: EventURI!, $event: UpdateEventInput!) { updateEvent(uri: $uri, event: $event) { uid } }',
    { uri: { uid: own.uid, calendar: own.calendar.uid }, event: later },
  );
  await expect(answer(hours)).rejects.toThrow('The event was moved');
  expect((await find()).status).toBe('NEEDS_ACTION');
  await answer(later);
  expect((await find()).status).toBe('ACCEPTED');
});
