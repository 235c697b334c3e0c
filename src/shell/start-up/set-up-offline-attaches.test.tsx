/*
 * Runs the attachment services against a native bridge whose `subscribe` and `send` are spies.
 * `load` imports the code with the attachment flags on and adds two helpers: `tellCached` plays
 * status messages from the native app, `getSent` lists the payloads sent under one name. The tests
 * judge by these payloads, the results and the shared state. Delays run on fake time, so a test
 * has to advance the clock to see their effect.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';

const contract = { shareID: 'contract', filename: 'Договор.docx', size: 9 };
const photo = { shareID: 'photo', filename: 'photo.png', size: 5 };
/**
 * A file without content: the tests expect that it is left out of every save and that opening it
 * fails.
 */
const empty = { shareID: 'empty', filename: 'empty.txt', size: 0 };

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/** With a native app that has no file yet, and answers as it is told. */
async function load(failures: Record<string, string> = {}) {
  for (const level of ['info', 'warn', 'error'] as const) vi.spyOn(console, level).mockReturnValue();
  const flags = { attaches: true, 'offline-attaches': true, 'offline-attaches-bridge': 'daro-reza' };
  const code = await loadWithFlags(flags, async () => ({
    ...(await import('./set-up-offline-attaches')),
    ...(await import('@/offline')),
    ...(await import('@/ui/state')),
    ...(await import('@/storage/bridge')),
    ...(await import('@/telemetry/radar')),
  }));
  // Comes after the imports, which run on real time; only the delays of the services are to be
  // faked.
  vi.useFakeTimers();
  const subscribe = vi.spyOn(code.nativeBridge, 'subscribe').mockReturnValue();
  const send = vi.spyOn(code.nativeBridge, 'send').mockImplementation(async (name, payload) => {
    // Keyed by message name: `{ AttachmentsOpen: 'token_expired' }` makes that message fail with
    // this code, while the others are answered.
    if (failures[name]) return Promise.reject({ code: failures[name] });
    // `Object()` turns a missing payload into an empty object, so a message without ids gets
    // `files: undefined` instead of throwing.
    return { files: Object(payload).ids?.map((id: object) => ({ id, status: 'not_cached' })) };
  });
  // Reaches only the listeners that have subscribed by now, so the set-up has to come first.
  const tellCached = (...names: string[]) => {
    const files = names.map((publicId) => ({ id: { type: 'cloud', publicId }, status: 'cached' }));
    for (const [listener] of subscribe.mock.calls)
      listener({ type: 'AttachmentsStatus', payload: { files } });
  };
  const getSent = (name: string) =>
    send.mock.calls.filter(([sent]) => sent === name).map(([, payload]) => payload);
  return { ...code, tellCached, getSent };
}

it('saves what is on screen, and keeps its statuses for as long as it is', async () => {
  const { setUpOfflineAttaches, OfflineAttachesVisibleService, offlineAttachesState, tellCached, getSent } =
    await load();
  const screen = OfflineAttachesVisibleService.get();
  // On screen before the set-up, so these can only be found by asking the registry for what is
  // visible. The photo below arrives as a change.
  screen.register([contract, empty]);
  setUpOfflineAttaches();
  // The contract is registered a second time, yet the second save holds the photo alone.
  screen.register([contract, photo]);
  await vi.advanceTimersByTimeAsync(0);
  expect(getSent('AttachmentsSave')).toMatchObject([
    { files: [{ attachmentUrl: 'contract', urgency: 200 }] },
    { files: [{ attachmentUrl: 'photo' }] },
  ]);
  expect(offlineAttachesState.get().attaches['cloud:photo']).toEqual({ status: 'not_cached' });

  screen.unregister([photo]);
  // Read after the photo has left, so that the difference below comes from the messages.
  const changesBefore = offlineAttachesState.getChangeCount();
  // Two messages within the 100 ms make one change of state. The photo is no longer on screen and
  // `elsewhere` never was, so only the contract's status is kept.
  tellCached('photo', 'contract');
  tellCached('contract', 'elsewhere');
  await vi.advanceTimersByTimeAsync(100);
  expect(offlineAttachesState.get().attaches).toEqual({ 'cloud:contract': { status: 'cached' } });
  expect(offlineAttachesState.getChangeCount()).toBe(changesBefore + 1);
});

it('saves the files of fetched events by the dates of the events, and sends nothing when there are none', async () => {
  const { OfflineAttachesService, getSent } = await load();
  const service = OfflineAttachesService.get();
  const from = '2027-03-18T11:00:00Z';
  await service.scheduleSaveFromEvents([{ uid: 'a', from, attaches: [empty, contract] }], 'caldav-sync');
  // Nothing is left to save once the empty file is dropped: the result is still a success, and no
  // second message goes out.
  const idle = await service.scheduleSaveFromEvents([{ uid: 'b', from, attaches: [empty] }], 'runtime-sync');
  // The date is the event's start in milliseconds. The urgency is 0 here, against 200 for a file
  // seen on screen.
  expect([idle.ok, getSent('AttachmentsSave')]).toMatchObject([
    true,
    [{ files: [{ fileName: 'Договор.docx', sizeBytes: 9, sourceDate: Date.parse(from), urgency: 0 }] }],
  ]);
});

it('tells why a file has not opened, also to the statistics', async () => {
  const { OfflineAttachesService, getVexor, getSent } = await load({ AttachmentsOpen: 'token_expired' });
  const service = OfflineAttachesService.get();
  const sendToVexor = vi.spyOn(getVexor(), 'sendToVexor').mockReturnValue();
  expect((await service.openCloudAttach(empty)).error?.message).toContain('invalid cloud attach');

  const result = await service.openCloudAttach(contract);
  service.sendAnalyticsOpenCloudAttachResult({
    attach: contract,
    source: 'calendar_event',
    openSource: 'cache',
    result,
  });

  expect(getSent('AttachmentsOpen')).toHaveLength(2);
  // The code `token_expired` is counted as an error of type `auth`, and the file's id is masked.
  expect(sendToVexor.mock.lastCall).toMatchObject([
    'offline_attachments_open_result',
    { dwh: { attachment_id: 'cloud:<<CUT>>', is_success: false, error_type: 'auth', open_source: 'cache' } },
  ]);
});
