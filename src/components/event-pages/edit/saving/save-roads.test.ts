import { print } from 'graphql';
import { afterEach, expect, it, onTestFinished, vi } from 'vitest';
import { followSeries, moveByDays, OpenEvent, saveChanges } from '@/components/form-model';
import { RecurrenceRange } from '@/config';
import { startHost } from '../../../../../host/calendar/testing/start-host';
import { createSaveRoads } from './save-roads';
import { openDevice } from './testing/open-device';

const { ALL, FOLLOWING } = RecurrenceRange;

afterEach(() => vi.unstubAllEnvs());

it('moves all of a series once, whichever answers are lost after it has been split', async () => {
  vi.stubEnv('TZ', 'Europe/Moscow');
  const host = await startHost();
  onTestFinished(host.end);
  const device = openDevice((query, variables, requestId) =>
    host.askFully(print(query), variables, { requestId }),
  );
  const event = {
    uid: 'SERIES',
    title: 'Series',
    description: '',
    from: '2025-01-08T10:00:00+03:00',
    to: '2025-01-08T11:00:00+03:00',
    recurrence: { freq: 'WEEKLY', count: 4 },
  };
  await host.ask('mutation ($event: EventInput!) { createEvent(event: $event) { uid } }', { event });
  const list = async () => {
    const shown = await device.list(Date.UTC(2025, 0, 1), Date.UTC(2025, 1, 28));
    return shown.filter(({ title }) => title === 'Series').sort((a, b) => a.from - b.from);
  };

  const [, , third] = await list();
  if (!third) throw new Error('No event');
  const form = new OpenEvent(await device.open(third));
  form.change((state) => ({ ...state, ...moveByDays(state, 1) }));
  const roads = createSaveRoads(device.client, form);
  const save = (recurrenceRange: RecurrenceRange, lost?: 'later' | 'earlier') => {
    form.keep();
    form.listOtherParts ??= followSeries(form.getEdit().seen);
    return saveChanges(
      form,
      { recurrenceRange },
      {
        ...roads,
        send: (change) => {
          device.loseNextAnswer(lost === 'later');
          return roads.send(change);
        },
        sendOthers: (range) => {
          device.loseNextAnswer(lost === 'earlier');
          return roads.sendOthers(range);
        },
      },
    );
  };
  await expect(save(FOLLOWING, 'later')).rejects.toThrow();
  await expect(save(ALL, 'later')).rejects.toThrow();
  await expect(save(ALL, 'earlier')).rejects.toThrow();
  await save(ALL);
  expect((await list()).map(({ from }) => new Date(from).getDate())).toEqual([9, 16, 23, 30]);
});
