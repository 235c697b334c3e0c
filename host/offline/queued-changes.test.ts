/*
 * Runs pages of one simulated device against a server, with the network and the tab's clock under
 * the test's control, and checks what becomes of changes that were made offline, lost on the way,
 * refused or overtaken by others. Pages of a device share its stored copy and its queue, so what
 * one page leaves behind another can send. A test sets `line.interfere` to decide what happens to
 * each request, or switches the network off, and then polls until the queue has drained. It then
 * compares four views: what the tab shows, what the device has stored, what the server holds and
 * which notices the person got. The first block runs on both storage engines and with local
 * answers on and off; the tests after it choose their engine themselves.
 */
import { type DocumentNode, gql, type MutationOptions } from '@apollo/client/core';
import { print } from '@apollo/client/utilities';
import { pick } from 'es-toolkit';
import { describe, expect, it, onTestFinished, vi } from 'vitest';
import { FROM_SERVER, withRequestId } from '@/client/graphql';
import {
  CreateCalendar,
  CreateEvent,
  DeleteCalendar,
  DeleteEvent,
  type EventURI,
  FetchEvent,
  ReactEvent,
  UpdateCalendar,
  UpdateReminders,
} from '@/client/graphql/documents';
import {
  buildUpdateEventMutation,
  type EventChanges,
  getNewestEventVariables,
  type SavedValues,
} from '@/client/models';
import { AttendeeStatus, RecurrenceRange } from '@/config';
import { setUserTimezone } from '@/config/user-time';
import { createOpenPromise, sleep } from '@/foundation/async';
import { MS_IN_DAY } from '@/foundation/dates';
import { AbortedByController } from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import type { OpenTab } from '@/offline/layer/testing';
import { ACTIONS_QUEUE_LOCK } from '@/storage/services/actions-queue';
import { colleagues } from '../calendar/seed/people';
import { type Interference, networkError, openDevice } from './testing/open-device';

type Device = Awaited<ReturnType<typeof openDevice>>;

/**
 * Real time for polling: a look every 20 ms for up to 15 seconds, so about 750 looks. Combined
 * with `whileTimePasses` at its default step of 200 ms, that gives the tab's own clock up to some
 * 150 seconds.
 */
const soon = { timeout: 15_000, interval: 20 };

/** For changes alone; queries go through. */
function onChanges(interfere: Interference): Interference {
  // The test is on the text of the request, so a change must be sent as a document that starts
  // with the word `mutation`. Everything else goes to `send` untouched, and that is why a tab can
  // still read from the server while its changes are failing.
  return (request, send) => (request.query.startsWith('mutation') ? interfere(request, send) : send());
}

/**
 * `send` is not called, so the server hears nothing of the change. The network still counts as
 * online here, unlike after `setOnline(false)`, so the tab has to learn from the failure itself.
 */
const noNetwork = onChanges(() => Promise.reject(networkError()));

function answerWith(type: string): Interference {
  // A well-formed answer with an error in it, given without calling `send`. The code under test
  // can tell the cases apart only by `extensions.type`: the tests use `invalid` and `forbidden`
  // for a refusal and `internal` for trouble that should be tried again.
  return async () => ({ data: null, errors: [{ message: type, extensions: { type } }] });
}

const refuseWith = (type: string) => onChanges(answerWith(type));

/** A page of somebody in between, for the change that makes an event of that title. */
function failFor(title: string): Interference {
  // Matches on the serialised variables, so only a request that carries exactly this title fails.
  // A later rename of the same event to another title does not match; if that one waits too, it is
  // because of its order behind the first, not because of this function.
  return (request, send) =>
    JSON.stringify(request.variables).includes(`"title":"${title}"`)
      ? Promise.reject(Object.assign(new Error('Not found'), { statusCode: 404, bodyText: '<html>' }))
      : send();
}

/** Each look moves the tab's clock on, towards its next attempt. */
function whileTimePasses<T>({ clock }: Pick<OpenTab, 'clock'>, look: () => T, stepMs = 200): () => T {
  // The clock moves before the look, so even the first look sees time that has passed. `look` may
  // return a promise, which `expect.poll` awaits, and that allows this to be wrapped around
  // asynchronous readers such as `tab.waiting`.
  return () => {
    clock.advance(stepMs);
    return look();
  };
}

/**
 * Compares the whole list in its order, so a notice too many or a repeated one fails the test as
 * long as it has come by the time of the look. The poll ends at the first match and says nothing
 * about notices after that.
 */
const expectNotices = (tab: Pick<OpenTab, 'clock'> & { notices: readonly string[] }, notices: string[]) =>
  expect
    .poll(
      whileTimePasses(tab, () => tab.notices),
      soon,
    )
    .toEqual(notices);

// Four runs of every test in this block. With the second value true a change is answered from the
// device before the server has spoken; with false an online change waits for the server. The
// expectations have to hold in both modes unless a test branches on `isOfflineFirst`.
describe.each([
  ['idb', false],
  ['idb', true],
  ['sql-bridge', false],
  ['sql-bridge', true],
] as const)('on %s, local answers first: %s', (engine, isOfflineFirst) => {
  async function begin() {
    const device = await openDevice(engine, { isOfflineFirst });
    return { device, tab: await device.open() };
  }

  // The first tab stays offline to the end, so whatever reaches the server here was sent by the
  // second page.
  it('sends what a page that has ended changed offline, once and in order', async () => {
    const { device, tab } = await begin();
    tab.network.setOnline(false);
    const [kept, dropped] = [await tab.create('Kept'), await tab.create('Dropped')];
    // The three are started without waiting for one another. The order of the calls is what must
    // survive: were the renames swapped, the title would end as First.
    await Promise.all([tab.rename(kept, 'First'), tab.rename(kept, 'Second'), tab.remove(dropped)]);
    expect(await tab.shown()).toEqual(['Second']);

    // There is no poll after this: opening a page online is expected to resolve only when the
    // changes left behind have been sent and the copy has been brought up to date.
    const next = await device.open();

    // Nothing is folded together: the event that was created and deleted offline still goes out as
    // two changes, and both renames are sent. Five entries therefore mean that each was sent once.
    expect(device.getChanges()).toEqual([
      'CreateEvent',
      'CreateEvent',
      'UpdateEvent',
      'UpdateEvent',
      'DeleteEvent',
    ]);
    expect([await device.onServer(), await next.stored()]).toEqual([['Second'], ['Second']]);
    // One notice for the whole batch of five, not one for each change.
    expect(next.notices).toEqual(['success']);
    expect(next.network.isOnline()).toBe(true);
  });

  // Covers the case in which the client cannot know whether a change was made. The repeat has to
  // carry the id of the first request, so that both can be recognised as one change.
  it('repeats a change whose answer was lost under the same id, without a word from the network', async () => {
    const { device, tab } = await begin();
    const event = await tab.create('Gone');
    await expect.poll(tab.waiting, soon).toBe(0);
    // The order matters: the server carries out the change first, and only then is the answer
    // replaced by a network error. Rejecting without `send` would test a change that had not
    // arrived.
    tab.line.interfere = onChanges((_request, send) => send().then(() => Promise.reject(networkError())));
    await tab.remove(event);
    await expect.poll(device.onServer, soon).toEqual([]);

    tab.line.interfere = undefined;
    await expect.poll(whileTimePasses(tab, tab.waiting), soon).toBe(0);

    // Two requests for the deletion, but a set of one id. A fresh id on the second attempt would
    // make the second number 2.
    const ids = device.requests
      .filter((sent) => sent.operationName === 'DeleteEvent')
      .map((sent) => sent.requestId);
    expect([ids.length, new Set(ids).size]).toEqual([2, 1]);
    expect(tab.notices).toEqual([]);
  });

  // A page can end before its request has reached the server or after it, and the next page cannot
  // tell which. Both cases must lead to the same events on the server.
  it.each([true, false])(
    'makes what a page was sending when it ended once, had it arrived: %s',
    async (hasArrived) => {
      const { device, tab } = await begin();
      const [kept, dropped] = [await tab.create('Kept'), await tab.create('Dropped')];
      await expect.poll(tab.waiting, soon).toBe(0);
      // A change that is under way may be noted in two places, among those in hand or in the
      // queue. The sum shows that it is held in one of them and not in both, and it reaches 0 only
      // when both are empty.
      const countUnanswered = async () =>
        (await tab.offline.metaBff.getInHand()).length + (await tab.waiting());
      // The three rounds build on one another: the titles expected after one round are the
      // starting point of the next. So New, made in the first, is still there in the second, and
      // Dropped goes only in the third.
      for (const [change, titles] of [
        [(page: typeof tab) => page.create('New'), ['Dropped', 'Kept', 'New']],
        [(page: typeof tab) => page.rename(kept, 'Renamed'), ['Dropped', 'New', 'Renamed']],
        [(page: typeof tab) => page.remove(dropped), ['New', 'Renamed']],
      ] as const) {
        const form = await device.open();
        const sent = createOpenPromise();
        // With `hasArrived` the server makes the change before the page falls silent; without it
        // the request is stopped first. In both cases the answer stays out, because the promise
        // returned at the end does not settle.
        form.line.interfere = onChanges(async (_request, send) => {
          if (hasArrived) await send();
          sent.resolve();
          return new Promise(noop);
        });
        // Not awaited, since in a mode that waits for the server it would not finish. `sent` marks
        // the moment at which the page may be ended.
        void change(form);
        await sent.promise;
        await expect.poll(countUnanswered, soon).toBe(1);
        form.end();
        // Opened offline on purpose: the titles must come from what the device has kept, before
        // the server can supply them.
        const next = await device.open({ isOnline: false });
        await expect.poll(next.stored, soon).toEqual(titles);
        next.network.setOnline(true);
        await expect.poll(whileTimePasses(next, countUnanswered), soon).toBe(0);
        expect(await device.onServer()).toEqual(titles);
      }

      const ids = device.requests.flatMap(({ requestId, query }) =>
        query.startsWith('mutation') ? requestId : [],
      );
      // Five ids are the two events made at the start and the three changes of the loop. If the
      // three had arrived, each is sent a second time by the next page: 2 + 3 × 2 = 8 requests.
      // Otherwise each counts once: 2 + 3 = 5.
      expect([ids.length, new Set(ids).size]).toEqual([hasArrived ? 8 : 5, 5]);
    },
  );

  // `keepWhile` keeps a note of a change for as long as the asking function is unsettled. A page
  // that lives to see the failure can tell the person, so its note must go; a note whose question
  // is still open must be taken over by the next page.
  it('makes what a page was about to send when it ended, but nothing that has failed there', async () => {
    const { device, tab } = await begin();
    const [failed, dropped] = [await tab.create('Failed'), await tab.create('Dropped')];
    await expect.poll(tab.waiting, soon).toBe(0);
    const form = await device.open();
    // Calls `keepWhile` directly with a made-up `ask`, so that the test decides how the request
    // ends. The change handed over beside it is what a later page would have to send.
    const remove = (uri: typeof dropped, ask: () => Promise<void>) => {
      const change = { mutation: DeleteEvent, variables: { event: { ...uri, recurrenceRange: 'ALL' } } };
      return form.offline.changes.inHand.keepWhile(uri.uid, change, ask);
    };
    const countNotes = async () => (await tab.offline.metaBff.getInHand()).length;
    const question = createOpenPromise();
    const failing = remove(failed, () => question.promise);
    // This question stays open for good, as if the page had ended before its request went out.
    void remove(dropped, () => new Promise(noop));
    // Both notes must be written before one of them fails; otherwise the test could pass without
    // the failed one having been noted at all.
    await expect.poll(countNotes, soon).toBe(2);
    question.reject(networkError());
    await expect(failing).rejects.toThrow('Network Error');
    form.end();

    const next = await device.open();
    // Only the event with the open question is deleted. Failed is still there because its deletion
    // ended with an error while its page was alive.
    await expect.poll(whileTimePasses(next, device.onServer), soon).toEqual(['Failed']);
    expect([await next.stored(), await countNotes()]).toEqual([['Failed'], 0]);
  });

  // After the page has ended, the older change lies in the queue and the later one only among
  // those in hand. Sending the queue last would leave the older title, so the order in which the
  // changes were made must be kept across the two places.
  it('makes the later of two changes last, though only the older one was queued when their page ended', async () => {
    const { device, tab } = await begin();
    const event = await tab.create('Old');
    await expect.poll(tab.waiting, soon).toBe(0);
    const form = await device.open({ isOnline: false });
    // The same string serves as the key of the note and as the id of the request, which ties the
    // note to the entry that `rename` puts in the queue. `asked` holds back the step from the one
    // to the other.
    const save = (title: string, asked: Promise<void>) => {
      const variables = { uri: event, event: { title } };
      const change = { mutation: gql(buildUpdateEventMutation(variables)), variables };
      const send = () => form.rename(event, title, withRequestId(title));
      return form.offline.changes.inHand.keepWhile(title, change, () => asked.then(send));
    };
    const question = createOpenPromise();
    const older = save('Older', question.promise);
    // Its `asked` does not settle, so this change gets no further than its note.
    void save('Later', new Promise(noop));
    question.resolve();
    // The form is offline, so once this resolves the older change has been queued and not sent.
    await older;
    form.end();

    const next = await device.open();
    await expect.poll(whileTimePasses(next, next.waiting), soon).toBe(0);
    expect(await device.onServer()).toEqual(['Later']);
  });

  it('shows what a page had queued, though it ended before its copy had that', async () => {
    const { device, tab } = await begin();
    const kept = await tab.create('Kept');
    await expect.poll(tab.waiting, soon).toBe(0);
    // The pages in this loop are offline and leave their changes in the queue, so the second round
    // starts on top of the first: the number waiting goes from 0 to 1 and then from 1 to 2. That
    // is why the count is compared with the one read before the change.
    for (const [change, titles] of [
      [(page: typeof tab) => page.create('New'), ['Kept', 'New']],
      [(page: typeof tab) => page.rename(kept, 'Renamed'), ['New', 'Renamed']],
    ] as const) {
      const form = await device.open({ isOnline: false });
      const waiting = await form.waiting();
      // Comes between the queue and the copy.
      vi.spyOn(form.offline.metaBff, 'patchChangesInfo').mockReturnValue(new Promise(noop));
      void change(form);
      await expect.poll(form.waiting, soon).toBe(waiting + 1);
      form.end();

      // Offline again, so that the titles cannot have come from the server.
      const next = await device.open({ isOnline: false });
      await expect.poll(next.stored, soon).toEqual(titles);
      next.end();
    }
    await device.open();
    expect(await device.onServer()).toEqual(['New', 'Renamed']);
  });

  // A request may fail just because the browser is tearing the page down. At the moment of the
  // failure this looks like an ordinary network error, so the note may be dropped only once the
  // page is known to be staying.
  it('makes what has failed only because its page was ending', async () => {
    const { device, tab } = await begin();
    const event = await tab.create('Dropped');
    await expect.poll(tab.waiting, soon).toBe(0);
    const ending = createOpenPromise();
    // Signals that the code has begun to ask whether the page stays, and then gives no answer. To
    // the code under test that is a page that is ending.
    const whenStaying = () => {
      ending.resolve();
      return new Promise<void>(noop);
    };
    const form = await device.open({ whenStaying });
    const change = { mutation: DeleteEvent, variables: { event: { ...event, recurrenceRange: 'ALL' } } };
    const fail = () => Promise.reject(networkError());
    const writing = vi.spyOn(form.offline.metaBff, 'addInHand');
    // The request fails at once, and nothing here waits for it. The note must have been started
    // synchronously inside this call, before the failure is handled.
    void form.offline.changes.inHand.keepWhile(event.uid, change, fail);
    // Within the tap: the page may get no other turn.
    expect(writing).toHaveBeenCalledOnce();
    // From here on the failure has been seen and the decision is pending. The note must still be
    // there, which the next poll checks; without this wait it might look too early.
    await ending.promise;
    await expect.poll(async () => (await tab.offline.metaBff.getInHand()).length, soon).toBe(1);
    form.end();

    const next = await device.open();
    await expect.poll(whileTimePasses(next, device.onServer), soon).toEqual([]);
  });

  // Two pages share the device: the change is made in one and read in the other. Neither look is
  // polled, because the copy must be complete at the moment at which `create` or `remove`
  // resolves.
  it('has on the device what the server has made by the time the form may close', async () => {
    const { device, tab: form } = await begin();
    const calendar = await device.open();
    const event = await form.create('Saved');
    expect(await calendar.stored()).toEqual(['Saved']);
    await form.remove(event);
    expect(await calendar.stored()).toEqual([]);
  });

  // A description is joined with what others have written, and for that the newest text must be
  // fetched first. As long as that question fails, by a lost network or by an error from the
  // server, the change must not go out.
  it('sends a description only once it knows what others have written there', async () => {
    const { device, tab } = await begin();
    const uri = await tab.create('List');
    await expect.poll(tab.waiting, soon).toBe(0);
    let questions = 0;
    // Only the question before the save is disturbed; a change would go through. The first
    // question ends in a network error and every later one in an `internal` answer, so both kinds
    // of failure are covered.
    tab.line.interfere = async (request, send) => {
      if (request.operationName !== 'FetchEvent') return send();
      questions += 1;
      if (questions > 1) return answerWith('internal')(request, send);
      throw networkError();
    };
    tab.network.setOnline(false);
    await tab.apolloClient.mutate({
      mutation: gql(`mutation UpdateEvent($uri: EventURI!, $event: UpdateEventInput!) {
        updateEvent(uri: $uri, event: $event, recurrenceRange: ALL) { uid }
      }`),
      variables: { uri, event: { description: 'Tea' }, seen: { description: '', attaches: [] } },
    });
    tab.network.setOnline(true);
    // More than two questions means one network error and at least two answers with an error, each
    // followed by another attempt. The change is still not among those sent.
    await expect
      .poll(
        whileTimePasses(tab, () => questions),
        soon,
      )
      .toBeGreaterThan(2);
    expect(device.getChanges()).toEqual(['CreateEvent']);

    tab.line.interfere = undefined;
    await expect.poll(whileTimePasses(tab, tab.waiting), soon).toBe(0);
    expect(device.getChanges()).toEqual(['CreateEvent', 'UpdateEvent']);
  });

  // The network counts as online throughout, while changes alone fail. A change made later could
  // then reach the server directly, ahead of those in the queue, and this must not happen.
  it('lets no change made online overtake one that waits, and no sync undo either', async () => {
    const { device, tab } = await begin();
    tab.line.interfere = noNetwork;
    const event = await tab.create('Old');
    await tab.rename(event, 'New');
    // The server does not have the event at all at this point. A sync that took its list as the
    // whole truth would delete the event from the device.
    await tab.offline.dataSyncService.syncFromServer();
    expect([await tab.shown(), await tab.stored()]).toEqual([['New'], ['New']]);

    tab.line.interfere = undefined;
    // This one could go out at once, since nothing interferes any more. It must still line up
    // behind the two that wait, or the queued New would overwrite Newest.
    await tab.rename(event, 'Newest');
    await expect.poll(whileTimePasses(tab, tab.waiting), soon).toBe(0);

    expect(device.getChanges()).toEqual(['CreateEvent', 'UpdateEvent', 'UpdateEvent']);
    expect(await device.onServer()).toEqual(['Newest']);
  });

  // Both renames are on their way at about the same time, and only the first request is lost. A
  // repeat of it after the second has arrived would bring the older title back.
  it('keeps the later of two changes made at once when only the first has to be repeated', async () => {
    const { device, tab } = await begin();
    const event = await tab.create('Old');
    await expect.poll(tab.waiting, soon).toBe(0);
    let isFirst = true;
    tab.line.interfere = onChanges(async (_request, send) => {
      if (!isFirst) return send();
      isFirst = false;
      // The pause leaves the second change time to go out before the first one fails, if nothing
      // holds it back.
      await sleep(50);
      throw networkError();
    });

    await Promise.all([tab.rename(event, 'First'), tab.rename(event, 'Second')]);

    await expect.poll(whileTimePasses(tab, tab.waiting), soon).toBe(0);
    expect([await device.onServer(), await tab.shown()]).toEqual([['Second'], ['Second']]);
  });

  // A request that hangs would block its caller and every later change of the same event. Losing
  // the network must release it: both calls have to settle although the first answer will not
  // come.
  it('leaves a request that hangs to the queue when the next change is made without a network', async () => {
    const { tab } = await begin();
    const event = await tab.create('Old');
    await expect.poll(tab.waiting, soon).toBe(0);
    const sent = createOpenPromise();
    tab.line.interfere = onChanges(() => {
      sent.resolve();
      return new Promise(noop);
    });
    const first = tab.rename(event, 'First');
    // Makes sure that the first change is really on its way before the network goes; otherwise it
    // would simply be queued as an offline change.
    await sent.promise;

    tab.network.setOnline(false);
    await Promise.all([first, tab.rename(event, 'Second')]);
    expect(await tab.shown()).toEqual(['Second']);
  });

  it('waits no longer for a silent connection once the network is known to be gone', async () => {
    const { tab } = await begin();
    const event = await tab.create('Old');
    await expect.poll(tab.waiting, soon).toBe(0);
    // Only the first five letters are kept, so the set holds `query` and `mutat` at most. Its size
    // tells whether a question, or a question and a change, have been sent, however many requests
    // there were.
    const asked = new Set<string>();
    tab.line.interfere = ({ query }) => {
      asked.add(query.slice(0, 5));
      return new Promise(noop);
    };
    const shown = tab.shown();
    await expect.poll(() => asked.size, soon).toBe(1);
    const renamed = tab.rename(event, 'New');
    await expect.poll(() => asked.size, soon).toBe(2);

    tab.network.setOnline(false);
    // Only the number is checked, because the rename is under way at the same moment and the list
    // may have been read before or after it. The title is checked below, once the rename has
    // settled.
    expect(await shown).toHaveLength(1);
    await renamed;
    expect(await tab.shown()).toEqual(['New']);
  });

  // While changes wait, answers come from the device, which does not hold this event. The question
  // must then go on to the server instead of ending as not found.
  it('finds an event that only the server has while changes wait', async () => {
    const { device, tab } = await begin();
    tab.line.interfere = noNetwork;
    await tab.create('Waiting');
    const { createEvent } = await device.createElsewhere('Elsewhere');

    const { data } = await tab.apolloClient.query({
      query: gql(`query FetchEvent($eventUID: UID!, $calendarUID: UID!) {
        event(eventUID: $eventUID, calendarUID: $calendarUID) { title }
      }`),
      variables: { eventUID: createEvent.uid, calendarUID: createEvent.calendar.uid },
    });

    expect(data.event.title).toBe('Elsewhere');
  });

  // Two changes are refused together: a deletion and a new event. Undoing them means bringing the
  // first event back and removing the second, and text that would be lost with the new event must
  // still reach the person.
  it('tells of a change that the server refuses, and undoes it on the device', async () => {
    const { device, tab } = await begin();
    const event = await tab.create('Stays');
    await expect.poll(tab.waiting, soon).toBe(0);
    // Gives the device the server's version of the event, so that there is something to go back to
    // when the deletion is undone.
    await tab.offline.dataSyncService.syncFromServer();
    tab.network.setOnline(false);
    await tab.remove(event);
    await tab.create('Never', { description: 'Minutes' });

    tab.line.interfere = refuseWith('invalid');
    tab.network.setOnline(true);

    // One notice for two refusals. The page that shows it has the word; another page must keep
    // quiet as long as this one is there.
    await expect.poll(() => tab.notices, soon).toEqual(['refused']);
    expect([await tab.waiting(), await tab.stored(), await device.onServer()]).toEqual([
      0,
      ['Stays'],
      ['Stays'],
    ]);
    // The person is reading it there.
    const next = await device.open();
    expect(next.notices).toEqual([]);
    // That page ends before anybody can have read it.
    tab.offline.dispose(undefined);
    // Lets time pass on the clock of the page that has been disposed of. Its notice has not been
    // read by then, so it must not be counted as told, and the other page has to take it over.
    tab.clock.advance(5000);
    await expect.poll(() => next.notices, soon).toEqual(['refused']);
    // The event that held it is gone.
    expect(next.offer.current?.texts?.join('')).toBe('Minutes');
    // The first attempt to forget what has been told fails. The notice must not be stuck on the
    // device because of that: a later attempt has to clear it.
    vi.spyOn(next.offline.changes, 'forgetRefusals').mockRejectedValueOnce(new Error('No answer'));
    next.clock.advance(5000);
    // One turn of the event loop for the rejected call to settle, so that the following minute on
    // the clock can bring on the next attempt.
    await sleep(0);
    next.clock.advance(60_000);
    await expect.poll(async () => (await next.offline.changes.read()).refused, soon).toEqual([]);
  });

  describe('when the server does not take one of the changes', () => {
    // Leaves one event stuck and everything else through. The creation of Stuck fails, its rename
    // waits behind it although the rename would not match `failFor`, and Free passes both.
    // `device.createElsewhere` adds an event that the device has to learn of from the server.
    async function holdOneBack() {
      const { device, tab } = await begin();
      const other = await device.open();
      // Both pages get the same trouble, since either of them may be the one that sends the queue.
      for (const { line } of [tab, other]) line.interfere = onChanges(failFor('Stuck'));
      tab.network.setOnline(false);
      const stuck = await tab.create('Stuck');
      await tab.rename(stuck, 'Renamed');
      const free = await tab.create('Free');
      await device.createElsewhere('Elsewhere');
      tab.network.setOnline(true);
      await expect.poll(whileTimePasses(tab, device.onServer), soon).toEqual(['Elsewhere', 'Free']);
      // A single notice: the rename that is held up behind the creation is not reported by itself.
      await expect.poll(() => tab.notices, soon).toEqual(['failed']);
      return { device, tab, other, free };
    }

    it('sends and shows all others, and that one as the person has made it', async () => {
      const { device, tab, other, free } = await holdOneBack();
      // A change of an event that is not stuck must go through while another is held back, also
      // from a page that did not make either.
      await other.rename(free, 'Freed');
      await device.createElsewhere('Later');

      const all = ['Elsewhere', 'Freed', 'Later', 'Renamed'];
      // Both pages add the stuck event to what the server has, and with its last title, Renamed,
      // not the one under which it was created.
      for (const { shown } of [tab, other]) await expect.poll(shown, soon).toEqual(all);
      expect(await device.onServer()).toEqual(['Elsewhere', 'Freed', 'Later']);
      expect(tab.offer.current?.titles).toEqual(['Renamed']);

      // Only this tab's line is repaired; the other one would still fail the creation. The retry
      // therefore has to be done by the tab in which the person asked for it.
      tab.line.interfere = undefined;
      tab.offer.current?.retry?.();
      await expect.poll(device.onServer, soon).toEqual(all);
      await expect.poll(() => tab.notices, soon).toEqual(['failed', 'success']);
    });

    it('lets the person do without it, also after the database has failed to answer', async () => {
      const { device, tab } = await holdOneBack();
      const { changes } = tab.offline;
      const noAnswer = new Error('No answer');
      // Every reading fails until `mockRestore`, while `holdBack` fails just once. Between them
      // they put the retry into a state in which the tab cannot know what is waiting.
      const reading = vi.spyOn(changes, 'read').mockRejectedValue(noAnswer);
      vi.spyOn(changes, 'holdBack').mockRejectedValueOnce(noAnswer);
      tab.offer.current?.retry?.();
      // Without a reading of the queue there is nothing reliable to give up, so the offer must be
      // withdrawn. It has to come back by itself once the database answers, which the next poll
      // waits for.
      await expect.poll(() => tab.offer.current?.giveUp, soon).toBeUndefined();
      reading.mockRestore();
      await expect
        .poll(
          whileTimePasses(tab, () => tab.offer.current?.giveUp),
          soon,
        )
        .toBeDefined();

      // The first attempt to give up fails too. The person must hear of it again and be able to
      // repeat the step, hence the comparison with the number of notices before.
      vi.spyOn(changes, 'giveUp').mockRejectedValueOnce(noAnswer);
      const toldBefore = tab.notices.length;
      tab.offer.current?.giveUp?.();
      await expect.poll(() => tab.notices.length, soon).toBeGreaterThan(toldBefore);
      // The offer has to be usable a second time after the failure. This call goes to the real
      // method, as the mock was good for one call only.
      tab.offer.current?.giveUp?.();
      const readBoth = () => Promise.all([tab.waiting(), tab.stored()]);
      await expect.poll(whileTimePasses(tab, readBoth), soon).toEqual([0, ['Elsewhere', 'Free']]);
      expect(await device.onServer()).toEqual(['Elsewhere', 'Free']);
    });

    it('takes a new event back that the server has made without an answer, and says no more of it', async () => {
      const { device, tab } = await holdOneBack();
      // Steps of five seconds in place of 200 ms, because the pauses between the attempts for a
      // stuck change have to pass here several times.
      const later = <T>(look: () => T) => whileTimePasses(tab, look, 5000);
      // The server does as it is told, but the tab hears only of a lost network. This is how an
      // event can exist on the server while the device still counts it as waiting.
      const loseAnswers = onChanges(async (_request, send) => {
        await send();
        throw networkError();
      });
      tab.line.interfere = loseAnswers;
      tab.offer.current?.retry?.();
      // The creation has arrived under its first title. The rename is still behind it, since to
      // the tab the creation has not succeeded.
      await expect.poll(later(device.onServer), soon).toContain('Stuck');
      await expect.poll(() => tab.notices.length, soon).toBe(2);
      // A comparison with the server finds it.
      const readQueue = async () => JSON.stringify(await tab.offline.httpQueueService.getAll());
      await expect.poll(later(readQueue), soon).toContain('"former":[{');

      tab.line.interfere = noNetwork;
      expect(tab.offer.current?.mayBeMade).toBe(false);
      // Giving up now needs more than dropping the queue: the server has the event and would bring
      // it back with the next sync. The device hides it at once and has to delete it on the
      // server, which cannot be reached for changes yet.
      tab.offer.current?.giveUp?.();
      await expect.poll(whileTimePasses(tab, tab.shown), soon).toEqual(['Elsewhere', 'Free']);
      // Nor does the deletion get through at once.
      const isTriedAgain = async () =>
        Object.values((await tab.offline.changes.read()).stuck).some(({ turns }) => turns > 1);
      await expect.poll(later(isTriedAgain), soon).toBe(true);
      expect([await tab.shown(), await device.onServer()]).toEqual([
        ['Elsewhere', 'Free'],
        ['Elsewhere', 'Free', 'Stuck'],
      ]);

      // The deletion now arrives and its answer is lost as well, so it has to be sent once more
      // before the queue can be empty.
      tab.line.interfere = loseAnswers;
      await expect.poll(later(device.onServer), soon).toEqual(['Elsewhere', 'Free']);
      tab.line.interfere = undefined;
      // Counts the entries of the queue itself and not `tab.waiting`, so that the deletion the
      // device has added for itself is covered too.
      const countQueued = () => tab.offline.httpQueueService.length();
      await expect.poll(later(countQueued), soon).toBe(0);
      expect([await tab.shown(), tab.notices]).toEqual([
        ['Elsewhere', 'Free'],
        ['failed', 'failed'],
      ]);
    });

    // The function to give up is taken from the offer before a second event gets stuck. It must
    // cover only what that offer named, though by the time it is called more is held back.
    it('gives up nothing that the person was not told of', async () => {
      const { tab, other } = await holdOneBack();
      const { giveUp } = tab.offer.current ?? {};
      other.line.interfere = onChanges(() =>
        Promise.reject(Object.assign(new Error('Bad gateway'), { statusCode: 502 })),
      );
      other.network.setOnline(false);
      await other.create('Second');
      other.network.setOnline(true);
      // Waits until the new event is among those held back in storage. Only then can the old offer
      // touch it by mistake.
      await expect
        .poll(async () => (await other.offline.changes.read()).heldBack.titles, soon)
        .toContain('Second');

      giveUp?.();

      // Stuck is gone and Second has stayed, with one change waiting. The offer is then made anew,
      // for Second alone.
      await expect.poll(tab.stored, soon).toEqual(['Elsewhere', 'Free', 'Second']);
      expect(await tab.waiting()).toBe(1);
      await expect.poll(() => tab.offer.current?.titles, soon).toEqual(['Second']);
    });

    // Sending is guarded by a lock that pages of the device share. A retry that finds it taken
    // must wait for its turn instead of being dropped.
    it('tries it again when the person asks for that while another tab is sending', async () => {
      const { device, tab } = await holdOneBack();
      const isSent = createOpenPromise();
      const { context } = tab.offline;
      // Stands for the other tab: the lock is held until `isSent` resolves.
      void context.withLock(ACTIONS_QUEUE_LOCK, () => isSent.promise);
      // The spy is set after the lock has been taken, so the holder's own call is not counted. The
      // two calls awaited below are therefore the tab's own.
      const locking = vi.spyOn(context, 'withLock');
      tab.line.interfere = undefined;

      tab.offer.current?.retry?.();
      const countCalls = () => locking.mock.calls.filter(([name]) => name === ACTIONS_QUEUE_LOCK).length;
      await expect.poll(countCalls, soon).toBe(2);
      isSent.resolve();

      await expect.poll(device.onServer, soon).toContain('Renamed');
    });

    it('no longer says that it waits once the server has refused it', async () => {
      const { tab } = await holdOneBack();
      tab.line.interfere = refuseWith('invalid');
      // The creation and its rename may be refused in one notice or in two, depending on the
      // timing. The set removes the repetition and the sorting removes the order, so that only the
      // kinds of notice count.
      tab.offer.current?.retry?.();
      // Two changes are refused, told together or one after the other.
      await expect.poll(() => [...new Set(tab.notices)].sort(), soon).toEqual(['failed', 'over', 'refused']);
    });

    it('sends no more of what is given up while the server takes its time', async () => {
      const { device, tab } = await holdOneBack();
      // Both functions come from the same offer, so giving up happens while the retry that the
      // person has started is still in flight.
      const { giveUp, retry } = tab.offer.current ?? {};
      const [sent, answered] = [createOpenPromise(), createOpenPromise()];
      // Every change stops here before it gets to the server and goes on only after `answered`. So
      // the creation arrives after it was given up.
      tab.line.interfere = onChanges(async (_request, send) => {
        sent.resolve();
        await answered.promise;
        return send();
      });
      retry?.();
      await sent.promise;

      giveUp?.();
      // The device must let go of the event at once, without waiting for the request that hangs.
      await expect.poll(whileTimePasses(tab, tab.stored), soon).toEqual(['Elsewhere', 'Free']);

      answered.resolve();
      // One was on its way, and is taken back.
      const countQueued = () => tab.offline.httpQueueService.length();
      // Once the late creation has been made, the device must delete that event again. An empty
      // queue means that this has been done, and the looks after it check that neither side has
      // kept the event.
      await expect.poll(whileTimePasses(tab, countQueued), soon).toBe(0);
      await expect.poll(tab.stored, soon).toEqual(['Elsewhere', 'Free']);
      expect(await device.onServer()).toEqual(['Elsewhere', 'Free']);
    });
  });

  it('goes on with its copy while a gateway answers, or a server in trouble, and catches up soon after it', async () => {
    const { device, tab } = await begin();
    await tab.create('Old');
    await expect.poll(tab.stored, soon).toEqual(['Old']);
    await tab.offline.dataSyncService.syncFromServer();
    // Fails queries and changes alike, with a status and a page of HTML as a gateway would send.
    // Nothing can be read from the server, so what is shown must come from the stored copy.
    tab.line.interfere = () =>
      Promise.reject(Object.assign(new Error('Unexpected token <'), { statusCode: 502, bodyText: '<html>' }));

    expect(await tab.shown()).toEqual(['Old']);
    await tab.create('New');
    expect(await tab.shown()).toEqual(['New', 'Old']);

    tab.line.interfere = undefined;
    // The creation made during the trouble is sent without a new action by the person: passing
    // time on the tab's clock is enough.
    await expect.poll(whileTimePasses(tab, device.onServer, 1000), soon).toEqual(['New', 'Old']);
    await expect.poll(tab.waiting, soon).toBe(0);

    // The second kind of trouble: the server answers in the right form, but with an `internal`
    // error. The mock counts the requests that meet it.
    const trouble = vi.fn(answerWith('internal'));
    tab.line.interfere = trouble;
    expect(await tab.shown()).toEqual(['New', 'Old']);
    await device.createElsewhere('Newest');
    // Drops the requests counted so far, so that the poll below waits for an attempt made after
    // Newest has come into being and while the trouble lasts.
    trouble.mockClear();
    await expect
      .poll(
        whileTimePasses(tab, () => trouble.mock.calls.length),
        soon,
      )
      .toBeGreaterThan(0);
    tab.line.interfere = undefined;
    await expect.poll(whileTimePasses(tab, tab.stored), soon).toEqual(['New', 'Newest', 'Old']);
  });

  // Many attempts fail for different reasons, yet the person gets one word about it and one when
  // it is over.
  it('keeps a change through a bad gateway, says so once, and says when it has arrived', async () => {
    const { device, tab } = await begin();
    tab.network.setOnline(false);
    await tab.create('Patient');
    let attempts = 0;
    tab.line.interfere = onChanges(() => {
      // The second attempt gets an answer without an error whose `createEvent` is null. If this
      // were taken for success, the change would leave the queue and there would be no third
      // attempt.
      attempts += 1;
      // An answer of the right form that names no event is none either.
      if (attempts === 2) return Promise.resolve({ data: { createEvent: null } });
      return Promise.reject(Object.assign(new Error('Bad gateway'), { statusCode: 502 }));
    });
    tab.network.setOnline(true);
    await expect.poll(() => tab.notices, soon).toEqual(['failed']);
    // A third attempt proves that the null answer of the second was not accepted. No second notice
    // may have come up in the meantime, as the final list shows.
    await expect
      .poll(
        whileTimePasses(tab, () => attempts, 1000),
        soon,
      )
      .toBeGreaterThan(2);

    tab.line.interfere = undefined;

    await expect
      .poll(
        whileTimePasses(tab, () => tab.notices, 1000),
        soon,
      )
      .toEqual(['failed', 'success']);
    expect(await device.onServer()).toEqual(['Patient']);
  });

  // Both tabs see the same queue and come online at the same moment, so both could send it. The
  // rename is made in a tab other than the one that created the event, and must still go second.
  it('sends each change once when two tabs come back together, and holds neither offline', async () => {
    const { device, tab } = await begin();
    const other = await device.open({ isOnline: false });
    tab.network.setOnline(false);
    const event = await tab.create('Mine');
    await other.rename(event, 'Ours');

    tab.network.setOnline(true);
    other.network.setOnline(true);

    // The notices of both tabs are joined: one of them tells of the success, and it does not
    // matter which.
    await expect.poll(() => [...tab.notices, ...other.notices], soon).toEqual(['success']);
    expect(device.getChanges()).toEqual(['CreateEvent', 'UpdateEvent']);
    expect([tab.network.isOnline(), other.network.isOnline()]).toEqual([true, true]);
  });

  it('takes over what a closed form has left, as soon as a screen asks for anything', async () => {
    const { device, tab } = await begin();
    const form = await device.open({ isOnline: false });
    await form.create('From the form');

    // This reading is what makes the tab look at the queue; nothing else is done in it after the
    // form has left its event. The event is shown at once, and sent afterwards.
    expect(await tab.shown()).toEqual(['From the form']);

    await expect.poll(device.onServer, soon).toEqual(['From the form']);
  });

  // A race between a sync and a change: the server answers the sync with the old title, and the
  // new one is stored before that answer is. Writing the late answer would undo the change on the
  // device.
  it('does not store an answer that is older than a change of another tab', async () => {
    const { device, tab } = await begin();
    const other = await device.open();
    const event = await other.create('Before');
    await expect.poll(other.waiting, soon).toBe(0);
    await expect.poll(tab.stored, soon).toEqual(['Before']);
    const [answered, released] = [createOpenPromise(), createOpenPromise()];
    // The request is sent first and only the answer is held, so the data is as old as the moment
    // at which it was asked for. Holding it before `send` would return the new title and test
    // nothing.
    tab.line.interfere = async (request, send) => {
      const answer = await send();
      if (request.operationName === 'FetchEventsByUris') {
        answered.resolve();
        await released.promise;
      }
      return answer;
    };
    const sync = tab.offline.dataSyncService.syncFromServer({ categories: ['caldav'] });
    await answered.promise;

    await other.rename(event, 'After');
    await expect.poll(other.stored, soon).toEqual(['After']);
    // The rename is on the server and out of the queue by now, so no waiting change protects it
    // any more. The sync must find out by other means that its answer is out of date.
    await expect.poll(other.waiting, soon).toBe(0);
    released.resolve();
    await sync;

    expect(await tab.stored()).toEqual(['After']);
  });

  // The event is unknown and there is no network, so the device can say at once that it is not
  // found. Such a change would fail later as well and must not be left in the queue.
  it('queues nothing that the device itself refuses', async () => {
    const { tab } = await begin();
    tab.network.setOnline(false);
    await expect(tab.rename({ uid: 'TEST-NONE', calendar: 'none' }, 'x')).rejects.toThrow('not_found');
    expect(await tab.waiting()).toBe(0);
  });
});

it.each([
  ['while there is no network', false, false],
  ['while there is none, local answers first', true, false],
  ['before the server has', true, true],
])(
  'takes a new calendar that the device has made %s for made, and tells whom the server could not invite',
  async (_name, isOfflineFirst, isOnline) => {
    const device = await openDevice('idb', { isOfflineFirst });
    const tab = await device.open();
    tab.network.setOnline(isOnline);
    // Matters only in the third case, where the network is there: the server's answer to the
    // creation is held until the tab has gone on to use the calendar.
    const released = createOpenPromise();
    tab.line.interfere = onChanges((_request, send) => released.promise.then(send));
    const calendar = {
      ...{ uid: 'NEW', title: 'New', description: '', reminders: [], sortWeight: 1 },
      attendees: ['oleg.belov@korvalo.example', 'nobody@korvalo.example'].map((email) => ({
        email,
        access: 'READ' as const,
      })),
    };
    await tab.apolloClient.mutate({ mutation: CreateCalendar, variables: { input: calendar } });
    // The server has not heard of this calendar yet, so the device has to accept an event in it on
    // its own knowledge. The event must then be sent after the calendar.
    await tab.create('In it', { calendar: 'NEW' });

    released.resolve();
    tab.network.setOnline(true);

    await expect.poll(() => tab.notices, soon).toEqual(['partial']);
    expect(tab.offer.current?.leftOut).toEqual(['nobody@korvalo.example']);
    await expect.poll(device.onServer, soon).toEqual(['In it']);
  },
);

// After the queue has been sent, a round of catching up follows, and each report of the network
// may start another. None of these rounds may announce success next to the notice of a loss.
it('tells of no success beside what was lost, also when the network is reported twice', async () => {
  const device = await openDevice('idb', { isOfflineFirst: true });
  const tab = await device.open();
  // Each call goes offline first and makes a calendar with somebody who cannot be invited, so it
  // leads to one `partial` notice when it is sent.
  const invite = (uid: string) => {
    const attendees = [{ email: 'nobody@korvalo.example', access: 'READ' as const }];
    const input = { uid, title: uid, description: '', reminders: [], sortWeight: 1, attendees };
    tab.network.setOnline(false);
    return tab.apolloClient.mutate({ mutation: CreateCalendar, variables: { input } });
  };
  await invite('CLUB');
  const released = createOpenPromise();
  // Holds the question that belongs to catching up with the calendars, so the round after the
  // sending is still open when the network is reported a second time.
  tab.line.interfere = ({ operationName }, send) =>
    operationName === 'FetchCalendarsEtags' ? released.promise.then(send) : send();
  tab.network.setOnline(true);
  await expect.poll(tab.waiting, soon).toBe(0);
  tab.network.setOnline(true);
  await expect.poll(() => tab.notices, soon).toEqual(['partial']);
  released.resolve();
  await expect.poll(tab.network.isOnline, soon).toBe(true);

  // By the time that this is told, the rounds before it have said all they had to say.
  await invite('TEAM');
  tab.network.setOnline(true);
  // The second loss serves as a mark in time: once it has been told, any late success of the
  // earlier rounds would already be in the list, which is then compared as a whole.
  const countLosses = () => tab.notices.filter((notice) => notice === 'partial').length;
  await expect.poll(whileTimePasses(tab, countLosses), soon).toBe(2);
  expect(tab.notices).toEqual(['partial', 'partial']);
});

it.each([true, false])(
  'takes a calendar for changed when one person could not be invited, local answers first: %s',
  async (isOfflineFirst) => {
    const device = await openDevice('idb', { isOfflineFirst });
    const tab = await device.open();
    const input = { uid: 'NEW', title: 'New', description: '', reminders: [], sortWeight: 1 };
    await tab.apolloClient.mutate({ mutation: CreateCalendar, variables: { input } });
    await expect.poll(tab.waiting, soon).toBe(0);
    tab.network.setOnline(false);
    // Yields the text of one field of a mutation. Two of them stand under different aliases beside
    // the change of the title, so a single request can succeed in part and fail in part.
    const invite = (email: string) =>
      `appendCalendarAttendee(uid: "NEW", attendee: { email: "${email}", access: READ }) { user { email } }`;
    const mutation = gql(`mutation UpdateCalendar($uid: UID!, $calendar: UpdateCalendarInput!) {
      updateCalendar(uid: $uid, calendar: $calendar) { uid }
      addAttendee0: ${invite('oleg.belov@korvalo.example')}
      addAttendee1: ${invite('nobody@korvalo.example')}
    }`);
    // Sent while offline, so the three parts are queued together. The failure of the last one must
    // not make the change of the title count as refused.
    await tab.apolloClient.mutate({ mutation, variables: { uid: 'NEW', calendar: { title: 'Ours' } } });

    tab.network.setOnline(true);

    await expect.poll(() => tab.notices, soon).toEqual(['partial']);
    expect(tab.offer.current?.leftOut).toEqual(['nobody@korvalo.example']);
  },
);

// What is given up with a calendar includes the events that are waiting to go into it. The person
// must see those too before deciding.
it.each([true, false])(
  'names what would be given up with a calendar that the server does not take, local answers first: %s',
  async (isOfflineFirst) => {
    const tab = await (await openDevice('idb', { isOfflineFirst })).open();
    // Fails the creation of the calendar alone. The event made below carries another title, and is
    // held up only because its calendar is not on the server.
    tab.line.interfere = failFor('Sport');
    tab.network.setOnline(false);
    const calendar = { uid: 'SPORT', title: 'Sport', description: '', reminders: [], sortWeight: 1 };
    await tab.apolloClient.mutate({ mutation: CreateCalendar, variables: { input: calendar } });
    tab.network.setOnline(true);
    const readTitles = whileTimePasses(tab, () => tab.offer.current?.titles);
    await expect.poll(readTitles, soon).toEqual(['Sport']);

    // Made after the calendar was held back and already offered. The offer has to grow from one
    // title to two without a new action.
    await tab.create('Match', { calendar: 'SPORT' });

    await expect.poll(readTitles, soon).toEqual(['Sport', 'Match']);
  },
);

// Without local answers first, a lost answer leaves it open whether a change was made. A sync that
// has seen the result in the meantime can settle the question.
it('calls no change failed that a sync has brought here before its lost answer was given up', async () => {
  const device = await openDevice('idb', { isOfflineFirst: false });
  const tab = await device.open();
  const event = await tab.create('Old');
  // The server makes the change, the interference removes itself so that it meets one change only,
  // and a sync runs before the error is passed on. `meanwhile` puts something in between, such as
  // a deletion from elsewhere.
  const loseAnswer = (meanwhile: () => unknown = noop) =>
    onChanges(async (_request, send) => {
      await send();
      tab.line.interfere = undefined;
      await meanwhile();
      await tab.offline.dataSyncService.syncFromServer({ categories: ['caldav'] });
      throw networkError();
    });

  // Nobody can tell yet whether it was changed before it was deleted.
  tab.line.interfere = loseAnswer(() => device.removeElsewhere(event));
  await expect(tab.rename(event, 'Newer')).rejects.toThrow('Network Error');
  // Here the sync brings the new event itself to the device. The creation has demonstrably been
  // made, so `create` must resolve although its request ends with a network error.
  tab.line.interfere = loseAnswer();
  await tab.create('New');

  expect([await tab.stored(), await device.onServer()]).toEqual([['New'], ['New']]);
});

// The form repeats a save after an error, and by then the server may have carried it out. The id
// is the form's, so it must be kept when the second attempt takes the way through the queue.
it('queues a save that has failed before under the id that the form has given it', async () => {
  const device = await openDevice('idb', { isOfflineFirst: false });
  const tab = await device.open();
  const event = await tab.create('Old');
  const save = () => tab.rename(event, 'New', withRequestId('SAVE'));
  // The save is made on the server and yet answered with an `internal` error, so the caller has to
  // take it for failed.
  tab.line.interfere = onChanges(async (request, send) => {
    await send();
    return answerWith('internal')(request, send);
  });
  await expect(save()).rejects.toThrow('internal');

  tab.line.interfere = undefined;
  tab.network.setOnline(false);
  await save();
  tab.network.setOnline(true);

  await expect.poll(tab.waiting, soon).toBe(0);
  const saves = device.requests.filter(({ operationName }) => operationName === 'UpdateEvent');
  // The first id belongs to the direct attempt and the second to the one from the queue. A queue
  // that gave out ids of its own would show up in the second place.
  expect(saves.map(({ requestId }) => requestId)).toEqual(['SAVE', 'SAVE']);
});

it('undoes what the server refuses also in months that are not synced', async () => {
  const device = await openDevice('sql-bridge', { isOfflineFirst: false });
  const tab = await device.open();
  // Far from the days on which the other tests put their events. What the device holds of that
  // month is there because of the changes made here, so undoing them cannot rely on the regular
  // sync.
  const times = { from: '2024-09-10T10:00:00+03:00', to: '2024-09-10T11:00:00+03:00' };
  const event = await tab.create('Old', times);
  await expect.poll(() => tab.storedBetween(times), soon).toEqual(['Old']);
  tab.network.setOnline(false);
  await tab.rename(event, 'Edited');
  await tab.create('Never', times);

  // Refuses the rename and the new event alike. Afterwards the old title must be back and Never
  // must be gone from that month.
  tab.line.interfere = refuseWith('invalid');
  tab.network.setOnline(true);

  await expect.poll(() => tab.storedBetween(times), soon).toEqual(['Old']);
});

// The time of the next attempt is worked out from the clock. If that moment were kept as an
// absolute time, a clock set back by a day would put the attempt off by a day.
it('tries a change again soon after the clock was set back', async () => {
  const tab = await (await openDevice('idb', { isOfflineFirst: false })).open();
  tab.network.setOnline(false);
  await tab.create('Stuck');
  tab.line.interfere = failFor('Stuck');
  tab.network.setOnline(true);
  await expectNotices(tab, ['failed']);
  tab.line.interfere = undefined;

  // Bound before the spy replaces `now`; the mock would otherwise call itself without end.
  const readClock = tab.clock.now.bind(tab.clock);
  vi.spyOn(tab.clock, 'now').mockImplementation(() => readClock() - MS_IN_DAY);
  await tab.shown();
  // One minute on the clock, though the moment noted before now lies about a day ahead. The change
  // must be sent all the same.
  tab.clock.advance(60_000);

  await expect.poll(tab.waiting, soon).toBe(0);
});

it('sends what has failed as soon as the network is back, without the rest of the pause', async () => {
  const device = await openDevice('idb', { isOfflineFirst: false });
  const tab = await device.open({ maxReplayAttempts: 3 });
  const fail = vi.fn(() => Promise.reject(networkError()));
  tab.line.interfere = onChanges(fail);
  await tab.create('Patient');
  // Forgets the failures from the creation itself, so that the poll counts attempts out of the
  // queue. It stops at the first one, which lies below the limit of three given to this page.
  fail.mockClear();
  await expect
    .poll(
      whileTimePasses(tab, () => fail.mock.calls.length),
      soon,
    )
    .toBe(1);

  tab.line.interfere = undefined;
  // Reports the network with every look but does not advance the tab's clock, unlike
  // `whileTimePasses`. So the change has to go out because of the report and not because its pause
  // has run out.
  const announceNetwork = () => {
    tab.network.setOnline(true);
    return device.onServer();
  };
  await expect.poll(announceNetwork, soon).toEqual(['Patient']);
});

// A page of HTML with status 200 stands in for every answer. It must be treated as a missing
// connection: reading falls back on the copy, changes wait, and the server is not held responsible
// for them.
it("lets changes wait behind a hotel's login page, and does not lay that on the server", async () => {
  const device = await openDevice('idb', { isOfflineFirst: false });
  const { createEvent } = await device.createElsewhere('Old');
  const tab = await device.open();
  const event = { uid: createEvent.uid, calendar: createEvent.calendar.uid };
  // The status alone looks like success, so the decision has to rest on the body not being an
  // answer of the server.
  tab.line.interfere = () =>
    Promise.reject(Object.assign(new Error('Unexpected token <'), { statusCode: 200, bodyText: '<html>' }));

  // A form asks so before it saves lists or a description.
  const { data } = await tab.apolloClient.query({
    query: FetchEvent,
    variables: getNewestEventVariables(event),
    fetchPolicy: 'no-cache',
    context: FROM_SERVER,
  });
  expect(data.event?.title).toBe('Old');
  await tab.rename(event, 'New');

  await expect
    .poll(
      whileTimePasses(tab, () => tab.notices, 1000),
      soon,
    )
    .toEqual(['failed']);
  // The person hears that the change has not got through, but is not offered to give it up, since
  // the server has not turned it down. It is sent as soon as real answers come again.
  expect(tab.offer.current?.giveUp).toBeUndefined();
  tab.line.interfere = undefined;
  await expect.poll(whileTimePasses(tab, device.onServer, 1000), soon).toEqual(['New']);
});

it('tells of a refusal that comes after the local answer, and undoes the change', async () => {
  const device = await openDevice('idb', { isOfflineFirst: true });
  const tab = await device.open();
  const released = createOpenPromise();
  // Each change waits for `released` and is then refused. With local answers first the form has
  // long been told that all is well, so the refusal has to come as a notice of its own.
  tab.line.interfere = onChanges((request, send) =>
    released.promise.then(() => refuseWith('forbidden')(request, send)),
  );

  await tab.create('Too early');
  // The creation has resolved and its change still waits, which proves that the answer came from
  // the device.
  expect(await tab.waiting()).toBe(1);
  released.resolve();

  await expect.poll(() => tab.notices, soon).toEqual(['refused']);
  await expect.poll(tab.stored, soon).toEqual([]);
  expect(await tab.waiting()).toBe(0);
});

/** What somebody may do to a calendar that others write to, too. */
const calendarEnds = [
  ['deleted', 'idb', () => 'deleteCalendar(uid: "CLUB")'],
  [
    'closed to others',
    'sql-bridge',
    (email: string) =>
      `changeCalendarAttendee(uid: "CLUB", attendee: { email: "${email}", access: READ }) { access }`,
  ],
] as const;

/**
 * Sets up a calendar owned by somebody else in which the device's user may write. The user has to
 * accept it before the tab is opened, so that the tab finds it among the calendars it may use.
 */
async function openClub(engine: 'idb' | 'sql-bridge') {
  const device = await openDevice(engine, { isOfflineFirst: true });
  const { login } = device;
  const owner = colleagues.olga.email;
  const member = `{ email: "${login}", access: WRITE }`;
  const club = `uid: "CLUB", title: "Club", description: "", reminders: [], sortWeight: 5, attendees: [${member}]`;
  await device.askAs(owner, `mutation { createCalendar(calendar: { ${club} }) { uid } }`);
  await device.askAs(login, 'mutation { reactCalendar(input: { uid: "CLUB", status: ACCEPT }) { uid } }');
  const tab = await device.open();
  return { device, tab, owner };
}

it.each(calendarEnds)(
  'keeps new events whose calendar has been %s before the server heard of them, and says where',
  async (_name, engine, end) => {
    const { device, tab, owner } = await openClub(engine);
    // Happens behind the back of the tab, which goes on taking the calendar for writable until the
    // server turns its events away.
    await device.askAs(owner, `mutation { ${end(device.login)} }`);

    const answered = createOpenPromise();
    // Holds changes until `answered`, so that the first event is confirmed locally while its
    // request is still open. The second one is then made offline: one comes from a request in
    // flight and the other from the queue.
    tab.line.interfere = onChanges((_request, send) => answered.promise.then(send));
    await tab.create('Confirmed early', { calendar: 'CLUB' });
    tab.network.setOnline(false);
    const event = await tab.create('Doctor', { calendar: 'CLUB', location: { description: 'Room 5' } });
    // A change that follows the new event must follow it to the calendar where it ends up as well;
    // otherwise the server would keep the title Doctor.
    await tab.rename(event, 'Dentist');
    tab.network.setOnline(true);
    answered.resolve();

    await expect.poll(device.onServer, soon).toEqual(['Confirmed early', 'Dentist']);
    for (const read of [tab.stored, tab.shown])
      await expect.poll(read, soon).toEqual(await device.onServer());
    // One notice for both events, with their last titles and the title of the calendar that has
    // taken them in.
    const told = [['moved'], { titles: ['Confirmed early', 'Dentist'], calendar: 'Мой календарь' }];
    await expect.poll(() => [tab.notices, tab.offer.current], soon).toEqual(told);
    const readChanges = async () => pick(await tab.offline.changes.read(), ['isWaiting', 'refused']);
    await expect.poll(whileTimePasses(tab, readChanges), soon).toEqual({ isWaiting: false, refused: [] });
  },
);

it.each(calendarEnds)(
  'leaves events where they are that were to go to a calendar which has been %s, and makes all else of them',
  async (_name, engine, end) => {
    const { device, tab, owner } = await openClub(engine);
    const [trip, walk] = [await tab.create('Trip'), await tab.create('Walk')];
    await expect.poll(tab.waiting, soon).toBe(0);
    await tab.offline.dataSyncService.syncFromServer();
    await device.askAs(owner, `mutation { ${end(device.login)} }`);
    // Builds the move with or without a change of the event itself. With `event` left out only the
    // calendar changes; with it the two parts have different fates, because the move is dropped
    // and the rest is carried out.
    const move = async (uri: EventURI, event?: object) => {
      const changes = { uri, event, newCalendar: 'CLUB', recurrenceRange: null };
      const calendarInput = { uid: uri.uid, oldCalendar: uri.calendar, newCalendar: 'CLUB' };
      const mutation = gql(buildUpdateEventMutation(changes));
      await tab.apolloClient.mutate({ mutation, variables: { ...changes, calendarInput } });
    };

    const answered = createOpenPromise();
    tab.line.interfere = onChanges((_request, send) => answered.promise.then(send));
    await move(trip);
    tab.network.setOnline(false);
    await move(walk, { title: 'Long walk' });
    // Addresses the event in the calendar to which it was to go, as the person sees it after the
    // move. Since the move does not come about, the change has to be led back to the old calendar.
    await tab.rename({ ...walk, calendar: 'CLUB' }, 'Longer walk');
    tab.network.setOnline(true);
    answered.resolve();

    await expect.poll(device.onServer, soon).toEqual(['Longer walk', 'Trip']);
    for (const read of [tab.stored, tab.shown])
      await expect.poll(read, soon).toEqual(await device.onServer());
    // Each is told as soon as it is known.
    await expectNotices(tab, ['moved', 'moved']);
    // The notice for the second event names it by the title that came with the move, Long walk,
    // although a later change has already made it Longer walk.
    expect(tab.offer.current).toEqual({ titles: ['Long walk'], calendar: 'Мой календарь' });
  },
);

it.each([true, false])(
  'names what a refused change was about that has no title itself, local answers first: %s',
  async (isOfflineFirst) => {
    const tab = await (await openDevice('idb', { isOfflineFirst })).open();
    const { mutate } = tab.apolloClient;
    const calendar = { uid: 'SPORT', title: 'Sport', description: '', reminders: [], sortWeight: 1 };
    await mutate({ mutation: CreateCalendar, variables: { input: calendar } });
    const uri = await tab.create('Match');
    await expect.poll(tab.waiting, soon).toBe(0);
    // A change of the times alone: neither the document nor its variables contain a title, so the
    // name in the notice must be looked up on the device.
    const move = gql(`mutation UpdateEvent($uri: EventURI!, $event: UpdateEventInput!) {
      updateEvent(uri: $uri, event: $event) { uid }
    }`);
    const times = { from: '2024-03-23T12:00:00+03:00', to: '2024-03-23T13:00:00+03:00' };

    // All three are refused, so calendar and event are still there for the next round.
    // Neighbouring rounds expect different titles, so an offer left over from the round before
    // cannot satisfy the poll.
    for (const [change, title] of [
      [() => mutate({ mutation: move, variables: { uri, event: times } }), 'Match'],
      [() => mutate({ mutation: DeleteCalendar, variables: { uid: 'SPORT' } }), 'Sport'],
      [() => tab.remove(uri), 'Match'],
    ] as const) {
      const released = createOpenPromise();
      tab.line.interfere = onChanges((request, send) =>
        released.promise.then(() => refuseWith('forbidden')(request, send)),
      );
      // With local answers first the change may be made online, as its answer does not wait for
      // the server. In the other mode the caller would get the refusal directly, so the change has
      // to be queued offline to lead to a notice.
      tab.network.setOnline(isOfflineFirst);
      await change();
      released.resolve();
      tab.network.setOnline(true);
      await expect
        .poll(
          whileTimePasses(tab, () => tab.offer.current?.titles),
          soon,
        )
        .toEqual([title]);
    }
  },
);

it.each([true, false])(
  'tells of settings whose calendar has been deleted elsewhere meanwhile, local answers first: %s',
  async (isOfflineFirst) => {
    const tab = await (await openDevice('idb', { isOfflineFirst })).open();
    const { mutate } = tab.apolloClient;
    const input = { uid: 'SPORT', title: 'Sport', description: '', reminders: [], sortWeight: 1 };
    await mutate({ mutation: CreateCalendar, variables: { input } });
    await expect.poll(tab.waiting, soon).toBe(0);
    tab.network.setOnline(false);
    await mutate({ mutation: UpdateCalendar, variables: { uid: 'SPORT', calendar: { color: '#ff0000' } } });
    // The server does not refuse it.
    tab.line.interfere = onChanges(async () => ({ data: { updateCalendar: null } }));
    tab.network.setOnline(true);
    await expect
      .poll(
        whileTimePasses(tab, () => tab.offer.current?.titles),
        soon,
      )
      .toEqual(['Sport']);
    expect(await tab.waiting()).toBe(0);
  },
);

// The calendar was made past the tab, which therefore cannot know whether an unknown one exists.
// It has to pass such changes on and leave the verdict to the server.
it('leaves it to the server whether a calendar is gone that the device does not hold, and tells it once', async () => {
  const device = await openDevice('idb', { isOfflineFirst: true });
  const tab = await device.open();
  const { mutate } = tab.apolloClient;
  const club = 'uid: "CLUB", title: "Club", description: "", reminders: [], sortWeight: 5';
  await device.askAs(device.login, `mutation { createCalendar(calendar: { ${club} }) { uid } }`);
  const paint = (uid: string) =>
    mutate({ mutation: UpdateCalendar, variables: { uid, calendar: { color: '#ff0000' } } });
  // Takes the status as text, so that the same question can be asked as an acceptance and as a
  // refusal. For a calendar that is gone, the first is an error and the second is simply settled,
  // with null as its answer.
  const answer = (status: string) =>
    mutate({
      mutation: gql(`mutation ReactCalendarMutation {
        reactCalendar0: reactCalendar(input: { uid: "GONE", status: ${status} }) { uid }
      }`),
    });

  expect((await paint('CLUB')).data?.updateCalendar).toMatchObject({ uid: 'CLUB' });
  await expect(paint('GONE')).rejects.toThrow('no_access');
  await expect(answer('ACCEPT')).rejects.toThrow('no_access');
  expect((await answer('DECLINE')).data).toEqual({ reactCalendar0: null });
  // The caller has already received the error. Had it been noted among the refusals as well, the
  // person would be told a second time.
  expect((await tab.offline.changes.read()).refused).toEqual([]);
});

// The deletion is held back but already counts on the device, so a rename finds no event. That
// `not_found` must be final: passed on to the server, which still has the event, the rename would
// overtake the deletion.
it('sends no change that the device refuses past one of the same event that is held back', async () => {
  const device = await openDevice('idb', { isOfflineFirst: true });
  const tab = await device.open();
  const event = await tab.create('Stays');
  await expect.poll(tab.waiting, soon).toBe(0);
  tab.line.interfere = noNetwork;
  await tab.remove(event);
  await expect
    .poll(
      whileTimePasses(tab, async () => (await tab.offline.changes.read()).heldBack.count),
      soon,
    )
    .toBe(1);
  tab.line.interfere = undefined;

  // Rejected on the device. The list of changes below shows that no `UpdateEvent` was sent, even
  // though nothing stands in its way any more.
  await expect(tab.rename(event, 'Too late')).rejects.toThrow('not_found');

  expect(device.getChanges()).toEqual(['CreateEvent']);
});

// The opposite of a change that must line up: the event comes from elsewhere, the device has not
// heard of it, and nothing in the queue concerns it. So the server may be asked directly.
it('leaves a change of an event that the device does not know to the server, also while others wait', async () => {
  const device = await openDevice('idb', { isOfflineFirst: false });
  const tab = await device.open();
  tab.network.setOnline(false);
  await tab.create('Waits');
  const { createEvent: event } = await device.createElsewhere('New');
  // Keeps the creation of Waits open for good, so the queue is not empty while the rename is made.
  tab.line.interfere = onChanges((request, send) =>
    request.operationName === 'CreateEvent' ? new Promise(noop) : send(),
  );
  tab.network.setOnline(true);

  await tab.rename({ uid: event.uid, calendar: event.calendar.uid }, 'Mine');
  expect(await device.onServer()).toEqual(['Mine']);
});

it('lets no change overtake those of an earlier page while the database is slow to answer', async () => {
  const device = await openDevice('idb', { isOfflineFirst: false });
  const [tab, form] = [await device.open(), await device.open({ isOnline: false })];
  const event = await form.create('Old');
  const { httpQueueService } = tab.offline;
  const counted = createOpenPromise<number>();
  // The first question about the length of the queue stays open, as with a slow database. In that
  // time the tab cannot tell whether an earlier page has left anything.
  vi.spyOn(httpQueueService, 'length').mockReturnValueOnce(counted.promise);

  const renamed = tab.rename(event, 'New');
  await expect.poll(() => httpQueueService.length).toHaveBeenCalled();
  // Twenty seconds pass before the answer comes. Taking the silence for an empty queue would send
  // the rename ahead of the creation, and the server does not know the event yet.
  tab.clock.advance(20_000);
  counted.resolve(1);
  await renamed;

  await expect.poll(device.onServer, soon).toEqual(['New']);
  expect(device.getChanges()).toEqual(['CreateEvent', 'UpdateEvent']);
});

it('waits for a server that hangs on every change no longer than for an answer to a question', async () => {
  const device = await openDevice('idb', { isOfflineFirst: false });
  const tab = await device.open();
  let hanging = 0;
  // The request settles only when its signal is aborted, so progress depends on the sender giving
  // up by itself. A promise that ignored the signal would block the queue however long the clock
  // ran.
  tab.line.interfere = onChanges(({ signal }) => {
    hanging += 1;
    return new Promise((_resolve, reject) => {
      signal?.addEventListener('abort', () => reject(new AbortedByController()));
    });
  });
  tab.network.setOnline(false);
  for (const title of ['First', 'Second']) await tab.create(title);
  await device.createElsewhere('Elsewhere');

  tab.network.setOnline(true);
  // The two events hang one after the other: the second request goes out only after the first has
  // been let go. Twenty seconds on the clock have to be enough for each.
  for (const count of [1, 2]) {
    await expect.poll(() => hanging, soon).toBe(count);
    tab.clock.advance(20_000);
  }

  // Elsewhere is known only to the server, so its arrival shows that the sync went on although
  // both changes are still waiting.
  await expect.poll(tab.stored, soon).toEqual(['Elsewhere', 'First', 'Second']);
});

it('goes on with the server once the device can write no more, also while the first change is settled', async () => {
  const device = await openDevice('idb', { isOfflineFirst: true });
  const tab = await device.open();
  const { changes, context, httpQueueService } = tab.offline;
  const settled = createOpenPromise();
  // The write into the queue fails, and from the same moment the database counts as unhealthy. The
  // tab has to change over to the server in the middle of a change.
  vi.spyOn(httpQueueService, 'add').mockImplementation(() => {
    vi.spyOn(context, 'isDatabaseHealthy').mockReturnValue(false);
    return Promise.reject(new Error('The disk is full'));
  });
  // Holds one step of that changeover, so the rename below is started while the first change is
  // still being settled. Only the first call is held.
  vi.spyOn(changes, 'prepareLeaving').mockReturnValueOnce(settled.promise);

  const event = await tab.create('New');
  expect(await tab.shown()).toEqual(['New']);
  const renamed = tab.rename(event, 'Newer');
  settled.resolve();
  await renamed;

  expect(await tab.shown()).toEqual(['Newer']);
});

// Without a usable queue, order has to be kept in the page itself: changes of the same event wait
// for one another, while a change of another event need not.
it('lets only other events pass a change that hangs once the device can write no more', async () => {
  const device = await openDevice('idb', { isOfflineFirst: true });
  const tab = await device.open();
  const { createEvent } = await device.createElsewhere('Old');
  const event = { uid: createEvent.uid, calendar: createEvent.calendar.uid };
  const { context, httpQueueService } = tab.offline;
  vi.spyOn(httpQueueService, 'add').mockRejectedValue(new Error('The disk is full'));
  const [begun, released] = [createOpenPromise(), createOpenPromise()];
  tab.line.interfere = onChanges(async (_request, send) => {
    // Takes itself off with the first change, so only that one hangs and whatever follows would
    // get through at once.
    tab.line.interfere = undefined;
    begun.resolve();
    await released.promise;
    return send();
  });
  const first = tab.rename(event, 'First');
  await begun.promise;
  vi.spyOn(context, 'isDatabaseHealthy').mockReturnValue(false);

  await tab.create('Other');
  const second = tab.rename(event, 'Second');
  // Forty steps of one second, each with a reading of the server that lets pending work go on.
  // However long it takes, the second rename must not be sent before the first is done: released
  // late, First would then overwrite it.
  for (let seconds = 0; seconds < 40; seconds += 1) {
    tab.clock.advance(1000);
    await device.onServer();
  }
  released.resolve();
  await Promise.all([first, second]);

  expect(await device.onServer()).toEqual(['Other', 'Second']);
});

// The event is known to the server alone, so the device has no copy to change and the save goes
// straight out. Its answer is lost, the form gets the error, and its repeat must carry the same
// id.
it('repeats a save that the device could not take under the id that the form has given it', async () => {
  const device = await openDevice('idb', { isOfflineFirst: true });
  const tab = await device.open();
  const { createEvent } = await device.createElsewhere('Old');
  const save = () =>
    tab.rename({ uid: createEvent.uid, calendar: createEvent.calendar.uid }, 'New', withRequestId('SAVE'));
  tab.line.interfere = onChanges((_request, send) => send().then(() => Promise.reject(networkError())));
  await expect(save()).rejects.toThrow('Network Error');

  tab.line.interfere = undefined;
  await save();

  const saves = device.requests.filter(({ operationName }) => operationName === 'UpdateEvent');
  expect(saves.map(({ requestId }) => requestId)).toEqual(['SAVE', 'SAVE']);
});

// The device cannot check whether the event exists, as it has not synced it and has no network.
// The deletion is kept for the server and must not be mistaken for a refusal.
it.each([true, false])(
  'deletes what only the server has without a network, local answers first: %s',
  async (isOfflineFirst) => {
    const device = await openDevice('idb', { isOfflineFirst });
    const tab = await device.open();
    const { createEvent } = await device.createElsewhere('Unknown here');
    tab.network.setOnline(false);
    await tab.remove({ uid: createEvent.uid, calendar: createEvent.calendar.uid });
    await tab.create('In its place');

    tab.network.setOnline(true);

    await expect.poll(device.onServer, soon).toEqual(['In its place']);
    await expect.poll(tab.stored, soon).toEqual(['In its place']);
    expect(tab.notices).not.toContain('refused');
  },
);

// The merge goes by fields. Title and call were written by both, and the others wrote later, so
// theirs stand. The times were changed only here, so they are kept.
it('leaves what others have written since a change was made, and says so', async () => {
  const device = await openDevice('idb', { isOfflineFirst: true });
  const tab = await device.open();
  const { createEvent } = await device.createElsewhere('Old');
  await tab.offline.dataSyncService.syncFromServer();
  const uri = { uid: createEvent.uid, calendar: createEvent.calendar.uid };
  const { data } = await tab.apolloClient.query({
    query: FetchEvent,
    variables: getNewestEventVariables(uri),
  });
  const { from = '', to = '' } = data.event ?? {};
  // The values that the person had before them when they made the change. Comparing with them
  // shows which fields others have touched since.
  const base = { title: 'Old', location: null, call: null, from, to };
  // Moves the event to the hour right after it: it starts at its old end, and the new end lies
  // 3,600,000 ms later.
  const later = { from: to, to: new Date(Date.parse(to) + 3_600_000).toISOString() };
  const edit = { uri, event: { title: 'Mine', call: { url: 'https://call.example/mine' }, ...later } };
  tab.network.setOnline(false);
  await tab.apolloClient.mutate({
    mutation: gql(buildUpdateEventMutation(edit)),
    variables: { ...edit, base },
  });
  const call = 'https://call.example/theirs';
  const theirs = { uri, event: { title: 'Theirs', call: { url: call } } };
  await device.askAs(device.login, buildUpdateEventMutation(theirs), theirs);

  tab.network.setOnline(true);
  await expect.poll(whileTimePasses(tab, tab.waiting), soon).toBe(0);

  const { event } = await device.askAs(device.login, print(FetchEvent), getNewestEventVariables(uri));
  // The call goes in as an object with a `url` and is read back as a plain text, so it is compared
  // with the address itself.
  expect(event).toMatchObject({ title: 'Theirs', call });
  expect(Date.parse(event.from)).toBe(Date.parse(later.from));
  await expectNotices(tab, ['given way']);
  await expect.poll(tab.stored, soon).toEqual(['Theirs']);
});

// Two answers meet and the newer one counts. The second value shifts the moment noted for the
// waiting answer: with 0 it is older than the one given elsewhere afterwards and gives way, and
// with 60,000 ms it is a minute ahead and replaces it.
it.each([
  ['leaves a newer answer from another device, and says so', 0, AttendeeStatus.TENTATIVE, ['answered']],
  ['replaces an older one, of which the device has not heard', 60_000, AttendeeStatus.DECLINED, ['success']],
])('an answer that has waited %s', async (_what, laterMs, status, notices) => {
  const device = await openDevice('idb', { isOfflineFirst: true });
  const tab = await device.open();
  const { createEvent } = await device.createElsewhere('Old');
  await tab.offline.dataSyncService.syncFromServer();
  const uri = { uid: createEvent.uid, calendar: createEvent.calendar.uid, recurrenceID: null };
  const hours = (await device.askAs(device.login, print(FetchEvent), getNewestEventVariables(uri))).event;
  const answer = (given: AttendeeStatus) => ({
    input: { ...uri, setDefaultReminders: false, status: given },
    hours,
  });
  tab.network.setOnline(false);
  await tab.apolloClient.mutate({
    mutation: ReactEvent,
    variables: answer(AttendeeStatus.DECLINED),
    context: { madeAt: Date.now() + laterMs },
  });
  await device.askAs(device.login, print(ReactEvent), answer(AttendeeStatus.TENTATIVE));

  tab.network.setOnline(true);
  await expect.poll(whileTimePasses(tab, tab.waiting), soon).toBe(0);
  const { event } = await device.askAs(device.login, print(FetchEvent), getNewestEventVariables(uri));
  expect(event.status).toBe(status);
  await expectNotices(tab, notices);
});

/** The device knows a series on Saturdays, and changes it without a network from then on. */
async function loseNetworkBesideGym() {
  // Prepares a weekly series that begins on Saturday 23 March 2024 at 07:00 UTC, so 30 March and 6
  // April are its next times. The network is off when it returns.
  const device = await openDevice('idb', { isOfflineFirst: true });
  const tab = await device.open();
  const recurrence = { freq: 'WEEKLY', weekdays: [{ day: 'SA', offset: 0 }] };
  const hours = { from: '2024-03-23T07:00:00Z', to: '2024-03-23T07:45:00Z' };
  const series = await tab.create('Gym', { ...hours, recurrence });
  await expect.poll(tab.waiting, soon).toBe(0);
  tab.network.setOnline(false);
  const readNotice = whileTimePasses(tab, () => tab.notices.at(-1));
  // Goes online first and then waits for the last notice, so the tests do all their preparations,
  // on the device and elsewhere, before calling this.
  const expectRefusal = async (notice: string, named: string) => {
    tab.network.setOnline(true);
    await expect.poll(readNotice, soon).toBe(notice);
    expect(tab.offer.current?.titles).toEqual([named]);
  };
  return { device, tab, series, expectRefusal };
}

it.each([
  ['the later times', RecurrenceRange.FOLLOWING, 'Gym', null],
  ['one time', RecurrenceRange.ONE, 'Gym, 6 апреля 2024', '2024-04-06T07:00:00Z'],
])(
  'names what it has not deleted, though %s had an old hour on the screen',
  async (_what, recurrenceRange, named, theirTime) => {
    const { device, tab, series, expectRefusal } = await loseNetworkBesideGym();
    // The series runs at 07:00 UTC, but this names 10:00 on the same day, as a screen that had not
    // been refreshed would. The deletion cannot be matched by the exact hour, and the event has
    // been renamed elsewhere besides, so it is kept and named.
    const event = { ...series, recurrenceID: '2024-04-06T10:00:00Z', recurrenceRange };
    await tab.apolloClient.mutate({ mutation: DeleteEvent, variables: { event } });
    const theirs = { uri: { ...series, recurrenceID: theirTime }, event: { title: 'Theirs' } };
    await device.askAs(device.login, buildUpdateEventMutation(theirs), theirs);

    await expectRefusal('kept', named);
  },
);

it('names a deleted time of a series by its own day, though it was moved and put back meanwhile', async () => {
  const { device, tab, series, expectRefusal } = await loseNetworkBesideGym();
  const uri = { ...series, recurrenceID: '2024-04-06T07:00:00Z' };
  // Moves the time to 7 April and back to the 6th, while `recurrenceID` stays the same in both
  // changes. That id, and not the last position, has to supply the day in the name.
  for (const day of ['07', '06']) {
    const event = { from: `2024-04-${day}T07:00:00Z`, to: `2024-04-${day}T07:45:00Z` };
    const edit = { uri, event, recurrenceRange: RecurrenceRange.ONE };
    await tab.apolloClient.mutate({ mutation: gql(buildUpdateEventMutation(edit)), variables: edit });
  }
  // The same time is deleted elsewhere, so the two waiting changes have nothing left to act on.
  await device.askAs(device.login, print(DeleteEvent), { event: uri });

  await expectRefusal('gone', 'Gym, 6 апреля 2024');
});

// An answer replaces an earlier one to the same event, so only the last needs to be sent. The
// first one may already be on its way, though, and the answers to a series are all sent.
it.each<[string, boolean, number, object]>([
  ['only the last of several answers when none has arrived', false, 1, {}],
  ['only the last of several answers when the first has arrived without a word', true, 2, {}],
  ['all answers to a series', false, 4, { recurrence: { freq: 'DAILY', count: 3 } }],
])('sends %s', async (_case, hasArrived, count, members) => {
  const device = await openDevice('idb', { isOfflineFirst: true });
  const tab = await device.open();
  const { createEvent } = await device.createElsewhere('Old', members);
  const uri = { uid: createEvent.uid, calendar: createEvent.calendar.uid, recurrenceID: null };
  const ask = async () =>
    (await device.askAs(device.login, print(FetchEvent), getNewestEventVariables(uri))).event;
  const hours = pick(await ask(), ['from', 'to']);
  const answer = (status: AttendeeStatus) => ({
    mutation: ReactEvent,
    variables: { input: { ...uri, setDefaultReminders: false, status }, hours },
  });
  await device.askAs(device.login, print(ReactEvent), answer(AttendeeStatus.ACCEPTED).variables);
  await tab.offline.dataSyncService.syncFromServer();
  const [begun, answered] = [createOpenPromise(), createOpenPromise()];
  // Each change waits, then reaches the server, and then loses its answer. `begun` tells that the
  // first one is on its way, so that the others are made while it is in flight.
  tab.line.interfere = onChanges(async (_request, send) => {
    begun.resolve();
    await answered.promise;
    await send();
    throw networkError();
  });
  tab.network.setOnline(hasArrived);
  // Four answers in turn: declined, tentative, declined, tentative. The one before the last
  // differs from the last, so leaving out the wrong one would show in the final status.
  await tab.apolloClient.mutate(answer(AttendeeStatus.DECLINED));
  if (hasArrived) await begun.promise;
  await tab.apolloClient.mutate(answer(AttendeeStatus.TENTATIVE));
  await tab.apolloClient.mutate(answer(AttendeeStatus.DECLINED));
  await tab.apolloClient.mutate(answer(AttendeeStatus.TENTATIVE));
  // What others write now is newer than all answers, and has nothing to do with them.
  await device.renameElsewhere(uri, 'New');
  const isSent = () => device.getChanges().filter((name) => name === 'ReactEvent').length;
  // Everything is counted from here, so answers sent during the preparations do not matter.
  const before = isSent();
  answered.resolve();
  if (hasArrived) await expect.poll(isSent, soon).toBe(before + 1);
  tab.line.interfere = undefined;
  tab.network.setOnline(true);
  await expect.poll(whileTimePasses(tab, tab.waiting), soon).toBe(0);

  // Offline, only the last answer is sent: 1. If the first was already on its way, it counts too,
  // and the last follows: 2. For the series each of the four is sent.
  expect(isSent() - before).toBe(count);
  expect(await ask()).toMatchObject({ title: 'New', status: 'TENTATIVE' });
  expect(tab.notices).not.toContain('answered');
});

// Each case has three steps: a change that waits here, one that others make on the server, and a
// last one from the person. What is told must fit the end result, not each step on its own.
describe('when others have overtaken a change that waits', () => {
  // Gets the event as it was before the first step. An answer uses it as its hours and a written
  // change as its base; painting and deleting need neither.
  type Deed = (uri: EventURI, known: SavedValues) => MutationOptions;

  const answer =
    (status: keyof typeof AttendeeStatus): Deed =>
    (uri, hours) => ({
      mutation: ReactEvent,
      variables: { input: { ...uri, status, setDefaultReminders: false }, hours },
    });
  const write =
    (event: object): Deed =>
    (uri, base) => ({
      mutation: gql(buildUpdateEventMutation({ uri, event })),
      variables: { uri, event, base },
    });
  const paint =
    (color: string): Deed =>
    (uri) => ({
      mutation: gql(buildUpdateEventMutation({ uri, color })),
      variables: { uri, colorInput: { eventURI: uri, color } },
    });
  const remove: Deed = (uri) => ({ mutation: DeleteEvent, variables: { event: uri } });

  // The last column says when the third change was made: later than the others' change, which is
  // the default, or before it. In the first two rows this alone decides between ACCEPTED with a
  // success and TENTATIVE with `answered`.
  it.each<[string, Deed[], object | null, string, boolean?]>([
    [
      'has since given another answer',
      [answer('DECLINED'), answer('TENTATIVE'), answer('ACCEPTED')],
      { status: 'ACCEPTED' },
      'success',
    ],
    [
      'had given another answer before that',
      [answer('DECLINED'), answer('TENTATIVE'), answer('ACCEPTED')],
      { status: 'TENTATIVE' },
      'answered',
      false,
    ],
    [
      'has since given another answer, and had renamed the event',
      [write({ title: 'Mine' }), answer('TENTATIVE'), answer('DECLINED')],
      { title: 'Mine', status: 'DECLINED' },
      'success',
    ],
    [
      'had given another answer before that, and had renamed the event',
      [write({ title: 'Mine' }), answer('TENTATIVE'), answer('DECLINED')],
      { title: 'Mine', status: 'TENTATIVE' },
      'answered',
      false,
    ],
    ['has since deleted the event', [answer('DECLINED'), answer('TENTATIVE'), remove], null, 'success'],
    [
      'has since written another title',
      [write({ title: 'Mine' }), write({ title: 'Theirs' }), write({ title: 'Last' })],
      { title: 'Last' },
      'success',
    ],
    [
      'has since written a part of it anew',
      [
        write({ title: 'Mine', call: { url: 'https://call.example/mine' } }),
        write({ title: 'Theirs', call: { url: 'https://call.example/theirs' } }),
        write({ title: 'Last' }),
      ],
      { title: 'Last', call: 'https://call.example/theirs' },
      'given way',
    ],
    [
      'has since painted it on another device',
      [paint('G03'), paint('G05'), write({ title: 'Last' })],
      { title: 'Last', color: 'G05' },
      'given way',
    ],
    [
      'had painted it on another device before that',
      [write({ title: 'Mine' }), paint('G05'), paint('G07')],
      { title: 'Mine', color: 'G07' },
      'success',
    ],
  ])('tells only what holds when the person %s', async (_what, deeds, expected, notice, isLast = true) => {
    const device = await openDevice('idb', { isOfflineFirst: true });
    const tab = await device.open();
    const { createEvent } = await device.createElsewhere('Old');
    await tab.offline.dataSyncService.syncFromServer();
    const uri = { uid: createEvent.uid, calendar: createEvent.calendar.uid };
    const ask = async () =>
      (await device.askAs(device.login, print(FetchEvent), getNewestEventVariables(uri))).event;
    const known = await ask();
    const [first, theirs, last] = deeds.map((deed) => deed(uri, known));
    if (!first || !theirs || !last) throw new Error('A deed is missing');
    tab.network.setOnline(false);
    // The server gives each record a time of its own, which runs ahead of the clock while many are written.
    const getTime = ({ updatedAt }: { updatedAt: string }) => Math.max(Date.now(), Date.parse(updatedAt));
    const madeAt = getTime(known);
    await tab.apolloClient.mutate({ ...first, context: { madeAt } });
    await device.askAs(device.login, print(theirs.mutation), theirs.variables);
    // Read after the others have written, so the last change is dated no earlier than theirs. In
    // the other case it gets the moment of the first change, before theirs, although it is handed
    // to the tab only now.
    const lastAt = isLast ? getTime(await ask()) : madeAt;
    await tab.apolloClient.mutate({ ...last, context: { madeAt: lastAt } });

    tab.network.setOnline(true);
    await expect.poll(whileTimePasses(tab, tab.waiting), soon).toBe(0);
    await expectNotices(tab, [notice]);
    // Null stands for an event that should no longer exist, so the list on the server is checked
    // instead of its fields.
    if (expected) expect(await ask()).toMatchObject(expected);
    else expect(await device.onServer()).toEqual([]);
  });
});

// Both sides have moved the same event. Where the two moves can be combined, the result must be
// the same whichever is newer; where they cannot, the newer one stands as a whole.
describe.each([true, false])('others have moved an event, and that is the newer word: %s', (isNewer) => {
  // The event was known from 10:00 to 12:00. First row: they changed the start and the person the
  // end, which gives 09:00 – 14:30. Second row: the person made it four and a half hours long and
  // they moved it to 15:00, so it ends at 19:30. The third has no joined result.
  it.each([
    ['another start beside the end', '19T10:00 – 19T14:30', '19T09:00 – 19T12:00', '19T09:00 – 19T14:30'],
    ['other hours beside the length', '19T10:00 – 19T14:30', '19T15:00 – 19T17:00', '19T15:00 – 19T19:30'],
    ['the newer of an hour and a day', '19T14:00 – 19T16:00', '21T10:00 – 21T12:00', undefined],
  ])('it gets %s that was chosen without a network', async (_name, mine, theirs, joined) => {
    setUserTimezone('Europe/Moscow');
    onTestFinished(() => setUserTimezone(null));
    const device = await openDevice('idb', { isOfflineFirst: true });
    const tab = await device.open();
    // Turns the short form of the table into full times: `19T10:00 – 19T14:30` gives 10:00 and
    // 14:30 on 19 March 2024 at +03:00. The text is split at the dash with a space on each side,
    // so the table must use exactly that.
    const toTimes = (text: string) => {
      const [from, to] = text.split(' – ').map((time) => `2024-03-${time}:00+03:00`);
      return { from, to };
    };
    const known = toTimes('19T10:00 – 19T12:00');
    const uri = await tab.create('Watch', known);
    await expect.poll(tab.waiting, soon).toBe(0);
    tab.network.setOnline(false);
    const edit = { uri, event: toTimes(mine) };
    const other = { uri, event: toTimes(theirs) };
    await device.askAs(device.login, buildUpdateEventMutation(other), other);
    // The server goes by the real time.
    if (!isNewer) tab.clock.advance(Date.now() + MS_IN_DAY - tab.clock.now());
    await tab.apolloClient.mutate({
      mutation: gql(buildUpdateEventMutation(edit)),
      variables: { ...edit, base: { title: 'Watch', location: null, call: null, ...known } },
    });
    tab.network.setOnline(true);
    await expect.poll(whileTimePasses(tab, tab.waiting), soon).toBe(0);

    const { event } = await device.askAs(device.login, print(FetchEvent), getNewestEventVariables(uri));
    // Falls back on the newer side when the table gives no joined times.
    const { from = '', to = '' } = toTimes(joined ?? (isNewer ? theirs : mine));
    expect([event.from, event.to].map(Date.parse)).toEqual([from, to].map(Date.parse));
    // Only when the person's times are dropped altogether is the notice `given way`. In the third
    // row with the person's change as the newer one, their times stand and it is `joined`.
    await expectNotices(tab, [joined || !isNewer ? 'joined' : 'given way']);
  });
});

it.each([
  ['another hour', '2024-03-23T12:00:00+03:00', '2024-03-23T13:00:00+03:00'],
  ['another weekday', '2024-03-25T10:00:00+03:00', '2024-03-25T11:00:00+03:00'],
])(
  'joins what a change of a series brings with what others have written, who have moved it to %s',
  async (_name, from, to) => {
    const device = await openDevice('idb', { isOfflineFirst: true });
    const tab = await device.open();
    const uri = await tab.create('Exercise', { description: 'Mat', recurrence: { freq: 'WEEKLY' } });
    await expect.poll(tab.waiting, soon).toBe(0);
    tab.network.setOnline(false);
    // Names the first time of the series by its old start. After the others have moved the series
    // this start no longer exists, but the change is meant for all times and must still find them.
    const time = { ...uri, recurrenceID: '2024-03-23T07:00:00Z' };
    const mutation = `mutation UpdateEvent($uri: EventURI!, $event: UpdateEventInput!) {
    updateEvent(uri: $uri, event: $event, recurrenceRange: ALL) { uid }
  }`;
    await tab.apolloClient.mutate({
      mutation: gql(mutation),
      variables: {
        uri: time,
        event: { title: 'Gym', description: 'Mat\nBall' },
        seen: { description: 'Mat', attaches: [] },
      },
    });
    await device.askAs(device.login, mutation, {
      uri: time,
      event: { from, to, description: 'Mat\nWeights' },
    });
    tab.network.setOnline(true);
    await expect.poll(whileTimePasses(tab, tab.waiting), soon).toBe(0);

    const { event } = await device.askAs(
      device.login,
      'query ($uid: UID!, $calendar: UID!) { event(eventUID: $uid, calendarUID: $calendar) { title from description } }',
      uri,
    );
    expect({ ...event, from: Date.parse(event.from) }).toEqual({
      title: 'Gym',
      from: Date.parse(from),
      description: 'Mat\nWeights\nBall',
    });
    expect(tab.notices).not.toContain('refused');
  },
);

// An acceptance holds for the hours that the person saw. If the meeting starts at another hour by
// the time the answer arrives, the invitation has to be open again; if nothing has moved, the
// answer counts.
it.each([
  ['was moved meanwhile', 'no network', '2024-03-19T18:00:00+03:00', 'NEEDS_ACTION', ['asked anew']],
  ['was moved at the same moment', 'slow', '2024-03-19T18:00:00+03:00', 'NEEDS_ACTION', ['asked anew']],
  ['is where it was', 'no network', '2024-03-19T12:00:00+03:00', 'ACCEPTED', ['success']],
])('an answer to an invitation that %s', async (_case, trouble, from, status, notices) => {
  const organizer = 'oleg.belov@korvalo.example';
  const device = await openDevice('idb', { isOfflineFirst: status === 'NEEDS_ACTION' });
  // What is over is no invitation any more.
  vi.setSystemTime('2024-03-06T09:00:00Z');
  onTestFinished(() => void vi.useRealTimers());
  const times = { from: '2024-03-19T12:00:00+03:00', to: '2024-03-19T20:00:00+03:00' };
  const attendees = [{ email: device.login, role: 'REQUIRED' }];
  const invite = (title: string) =>
    device.askAs(
      organizer,
      'mutation ($input: EventInput!) { createEvent(event: $input) { uid calendar { uid } } }',
      { input: { uid: title.toUpperCase(), title, description: '', attendees, ...times } },
    );
  const { createEvent: own } = await invite('Lunch');
  const find = async () => {
    const { events } = await device.askAs(
      device.login,
      '{ events(from: "2024-03-19", to: "2024-03-20") { uid title status calendar { uid } } }',
    );
    return events.find(({ title }: { title: string }) => title === 'Lunch');
  };
  const tab = await device.open();
  await tab.offline.dataSyncService.syncFromServer();
  // The event as it stands in the calendar of the person invited. The organizer's copy, kept in
  // `own`, has the same uid but belongs to another calendar, and each side must address its own.
  const { uid, calendar } = await find();
  /** What the list and the number on the toolbar have last had. */
  const shown: Record<string, string[]> = {};
  const screens = Object.entries({
    FetchInbox: 'network-only',
    FetchHasInboxEvents: 'no-cache',
  } as const).map(([name, fetchPolicy]) => {
    const query = gql(
      `query ${name} { inbox { events { connection(first: 100) { edges { node { uid } } } } } }`,
    );
    // Two open screens with different fetch policies, one of which bypasses the cache. Both have
    // to follow the answers without being opened again.
    const screen = tab.apolloClient.watchQuery({ query, fetchPolicy });
    const subscription = screen.subscribe(({ data }) => {
      const edges: { node: { uid: string } }[] = data.inbox.events.connection.edges;
      shown[name] = edges.map(({ node }) => node.uid).sort();
    });
    onTestFinished(() => subscription.unsubscribe());
    return screen;
  });
  const getInvitations = () => Object.values(shown);
  await expect.poll(getInvitations, soon).toEqual([['LUNCH'], ['LUNCH']]);

  const answer = { uid, calendar: calendar.uid, status: AttendeeStatus.ACCEPTED, setDefaultReminders: false };
  const variables = { input: answer, hours: times };
  const { promise: isOver, resolve: endTrouble } = createOpenPromise();
  // When slow, every request of the tab, queries included, waits for `endTrouble`; otherwise there
  // is no network. Either way the organizer moves the meeting while the answer is still on the
  // device.
  if (trouble === 'slow') tab.line.interfere = (_request, send) => isOver.then(send);
  else tab.network.setOnline(false);
  await tab.apolloClient.mutate({ mutation: ReactEvent, variables });
  // Only the start is replaced, as `from` comes after the spread. In the third case it equals the
  // old start, so the event is written anew without having moved.
  await device.askAs(
    organizer,
    'mutation ($uri: EventURI!, $event: UpdateEventInput!) { updateEvent(uri: $uri, event: $event) { uid } }',
    { uri: { uid: own.uid, calendar: own.calendar.uid }, event: { ...times, from } },
  );
  await invite('Dinner');
  // Both screens must be answered while the trouble lasts. Lunch is missing because the device
  // counts it as answered, and Dinner because the device has not heard of it yet.
  await Promise.all(screens.map((screen) => screen.refetch()));
  expect(getInvitations()).toEqual([[], []]);
  endTrouble();
  tab.network.setOnline(true);

  await expect.poll(whileTimePasses(tab, tab.waiting), soon).toBe(0);
  expect((await find()).status).toBe(status);
  await expectNotices(tab, notices);
  // Dinner turns up in every case. Lunch comes back only if the answer was not taken over because
  // of the move.
  const invitations = status === 'ACCEPTED' ? ['DINNER'] : ['DINNER', 'LUNCH'];
  await expect.poll(getInvitations, soon).toEqual([invitations, invitations]);
});

/**
 * The first lunch, the next one in the daily series, and the next one put three hours later. The
 * tests combine them to say which time was answered and where the series was moved.
 */
const LUNCH = { from: '2024-03-19T09:00:00Z', to: '2024-03-19T10:00:00Z' };
const NEXT_LUNCH = { from: '2024-03-20T09:00:00Z', to: '2024-03-20T10:00:00Z' };
const LATE_LUNCH = { from: '2024-03-20T12:00:00Z', to: '2024-03-20T13:00:00Z' };

/** One person invites the other to lunch, every day from the 19th on, and the answer waits for the network. */
async function answerToLunches(
  isOfflineFirst: boolean,
  answer: { status: AttendeeStatus; recurrenceRange?: RecurrenceRange },
  { seen = LUNCH, before }: { seen?: typeof LUNCH; before?: AttendeeStatus } = {},
) {
  const device = await openDevice('idb', { isOfflineFirst });
  const organizer = 'oleg.belov@korvalo.example';
  const attendees = [{ email: device.login, role: 'REQUIRED' }];
  const askOrganizer = (mutation: string, variables: object) => device.askAs(organizer, mutation, variables);
  // The title in capitals is the uid, so a test can invite to a second series without clashing
  // with the first.
  const invite = (title: string, times: typeof LUNCH) =>
    askOrganizer('mutation ($input: EventInput!) { createEvent(event: $input) { uid calendar { uid } } }', {
      input: {
        uid: title.toUpperCase(),
        title,
        description: '',
        attendees,
        recurrence: { freq: 'DAILY' },
        ...times,
      },
    });
  const { createEvent: own } = await invite('Lunch', LUNCH);
  // Lists the days from the 19th on with every time of a series built out, as the invited person
  // has them. The filter also lets through titles that begin with Lunch, so renamed times and the
  // series Lunch talk are included.
  const list = async () => {
    const { events } = await device.askAs(
      device.login,
      '{ events(from: "2024-03-19", to: "2024-03-21", buildVirtual: true) { title from status calendar { uid } } }',
    );
    return events.filter(({ title }: { title: string }) => title.startsWith('Lunch'));
  };
  const [{ calendar }] = await list();
  const series = { uid: own.uid, calendar: calendar.uid, setDefaultReminders: false };
  // An answer that the server already had before the tab was opened. Tests use it when a waiting
  // refusal is to be measured against an earlier acceptance.
  if (before) await device.askAs(device.login, print(ReactEvent), { input: { ...series, status: before } });
  const tab = await device.open();
  await tab.offline.dataSyncService.syncFromServer();
  tab.network.setOnline(false);
  const time = { uid: own.uid, recurrenceID: seen.from };
  // Without a `recurrenceRange` in `answer` the reply is for the series, though it was given at
  // the time named by `seen`. The id of that time is what the server gets.
  const input = { ...series, ...time, ...answer };
  const hours = { ...seen, isOrganizer: false };
  await tab.apolloClient.mutate({ mutation: ReactEvent, variables: { input, hours } });
  // The time is handed back with the organizer's calendar, not the one used for the answer above,
  // because the tests use it to act as the organizer.
  return { device, tab, list, askOrganizer, invite, time: { ...time, calendar: own.calendar.uid } };
}

it('gives a series the answer that waited, but for the time that was moved by itself meanwhile', async () => {
  const { tab, list, askOrganizer, time } = await answerToLunches(true, { status: AttendeeStatus.ACCEPTED });
  // Only the lunch of the 19th moves, from 09:00 to 12:00. So it alone is asked about anew, while
  // the acceptance holds for the 20th.
  await askOrganizer(
    'mutation ($uri: EventURI!, $event: UpdateEventInput!) { updateEvent(uri: $uri, event: $event) { uid } }',
    { uri: time, event: { from: '2024-03-19T12:00:00Z', to: '2024-03-19T13:00:00Z' } },
  );

  tab.network.setOnline(true);
  await expectNotices(tab, ['asked anew']);
  expect(tab.offer.current).toMatchObject({ events: ['LUNCH'] });
  expect((await list()).map(({ status }: { status: string }) => status)).toEqual([
    'NEEDS_ACTION',
    'ACCEPTED',
  ]);
});

// The id in the answer is that of the lunch on the 19th, which no longer exists when the answer is
// sent. It was given for the series, so the remaining day must still be accepted.
it('gives a series the answer that waited, also when the time at which it was given was called off meanwhile', async () => {
  const { tab, list, askOrganizer, time } = await answerToLunches(false, { status: AttendeeStatus.ACCEPTED });
  await askOrganizer('mutation ($event: DeleteEventInput!) { deleteEvent(event: $event) { uid } }', {
    event: { ...time, recurrenceRange: RecurrenceRange.ONE },
  });

  tab.network.setOnline(true);
  await expectNotices(tab, ['success']);
  expect((await list()).map(({ status }: { status: string }) => status)).toEqual(['ACCEPTED']);
});

// The later part becomes something of its own when it is changed from the 20th on. A new name
// leaves the hours as they were accepted, so the answer covers both parts. Other hours do not, and
// that part is asked about anew, whichever day the person had answered at.
it.each([
  ['renamed', LUNCH, { title: 'Lunch outside' }, 'ACCEPTED', 'success'],
  ['renamed with the time that was answered', NEXT_LUNCH, { title: 'Lunch outside' }, 'ACCEPTED', 'success'],
  ['moved', LUNCH, LATE_LUNCH, 'NEEDS_ACTION', 'asked anew'],
  ['moved with the time that was answered', NEXT_LUNCH, LATE_LUNCH, 'NEEDS_ACTION', 'asked anew'],
])(
  'gives all that still has the hours of a series the answer that waited, also when its later part was %s meanwhile',
  async (_name, seen, event, status, notice) => {
    const answer = { status: AttendeeStatus.ACCEPTED };
    const { tab, list, askOrganizer, time } = await answerToLunches(false, answer, { seen });
    await askOrganizer(
      `mutation ($uri: EventURI!, $event: UpdateEventInput!) {
        updateEvent(uri: $uri, event: $event, recurrenceRange: FOLLOWING) { uid }
      }`,
      { uri: { ...time, recurrenceID: NEXT_LUNCH.from }, event },
    );

    tab.network.setOnline(true);
    await expectNotices(tab, [notice]);
    expect((await list()).map((event: { status: string }) => event.status)).toEqual(['ACCEPTED', status]);
  },
);

// The refusal was given as a guest. Once the person is the organizer, carrying it out would call
// off or leave their own meeting, so the earlier acceptance stays and the notice says that the
// answer has given way.
it.each([RecurrenceRange.ONE, RecurrenceRange.ALL])(
  'keeps a meeting that was handed over to the person while their refusal waited: %s',
  async (recurrenceRange) => {
    const answer = { status: AttendeeStatus.DECLINED, recurrenceRange };
    const { device, tab, list, askOrganizer, time } = await answerToLunches(false, answer, {
      before: AttendeeStatus.ACCEPTED,
    });
    await askOrganizer(
      'mutation ($uri: EventURI!, $user: String!) { changeOrganizer(uri: $uri, user: $user) { email } }',
      { uri: { uid: time.uid, calendar: time.calendar }, user: device.login },
    );

    tab.network.setOnline(true);
    await expectNotices(tab, ['given way']);
    expect((await list()).map(({ status }: { status: string }) => status)).toEqual(['ACCEPTED', 'ACCEPTED']);
  },
);

// First row: the series ends before the 20th, the refusal still applies to the 19th, and the new
// series shows one unanswered day. Second row: the series is deleted from its first day on, the
// answer has no target left, and the new one shows two unanswered days.
it.each([
  ['ended', RecurrenceRange.ALL, NEXT_LUNCH, 'success', ['NEEDS_ACTION']],
  ['deleted', RecurrenceRange.ONE, LUNCH, 'gone', ['NEEDS_ACTION', 'NEEDS_ACTION']],
])(
  'gives no answer that waited to a series that has come in the place of the one that was answered and %s',
  async (_name, recurrenceRange, times, notice, statuses) => {
    const { tab, list, askOrganizer, time, invite } = await answerToLunches(
      false,
      { status: AttendeeStatus.DECLINED, recurrenceRange },
      { before: AttendeeStatus.ACCEPTED },
    );
    await askOrganizer('mutation ($event: DeleteEventInput!) { deleteEvent(event: $event) { uid } }', {
      event: { ...time, recurrenceID: times.from, recurrenceRange: RecurrenceRange.FOLLOWING },
    });
    // A different series with a uid of its own in the same place. It begins with the day from
    // which the old one was deleted, so matching by hour alone would wrongly give it the answer.
    await invite('Lunch talk', times);

    tab.network.setOnline(true);
    await expectNotices(tab, [notice]);
    // What was declined is not listed.
    expect(await list()).toMatchObject(statuses.map((status) => ({ title: 'Lunch talk', status })));
  },
);

// The refused lunch is gone either way, so nothing of the person's wish is undone. The notice must
// therefore say that the time has been called off.
it('calls an answer that waited not undone, but its time gone, when that was called off meanwhile', async () => {
  const recurrenceRange = RecurrenceRange.ONE;
  const { tab, askOrganizer, time } = await answerToLunches(false, {
    status: AttendeeStatus.DECLINED,
    recurrenceRange,
  });
  await askOrganizer('mutation ($event: DeleteEventInput!) { deleteEvent(event: $event) { uid } }', {
    event: { ...time, recurrenceRange },
  });

  tab.network.setOnline(true);
  await expectNotices(tab, ['gone']);
});

describe('a change of one time of a series that others have moved unheard', () => {
  // Turns `04-06T15` into the 45 minutes from 15:00 UTC on 6 April 2024.
  const at = (hour: string) => ({ from: `2024-${hour}:00:00Z`, to: `2024-${hour}:45:00Z` });
  const onSaturdays = { freq: 'WEEKLY', weekdays: [{ day: 'SA', offset: 0 }] };
  const { ONE, FOLLOWING, ALL } = RecurrenceRange;

  type Deed = (time: EventURI) => MutationOptions;

  const save =
    (range: RecurrenceRange, changes: Pick<EventChanges, 'event' | 'recurrence'>, seen?: object): Deed =>
    (time) => {
      const edit = { ...changes, uri: time, recurrenceRange: range };
      // To change the later times is to split the series: the variables name the old event, a uid
      // for the new one, and a range of ALL within that new one. For the other ranges `split` is
      // not spread, since spreading `false` adds nothing.
      const later = { ...time, uid: 'TEST-LATER' };
      const split = { oldUri: time, newUID: later.uid, uri: later, recurrenceRange: ALL };
      const recurrenceInput = { recurrence: changes.recurrence };
      return {
        mutation: gql(buildUpdateEventMutation(edit)),
        variables: { ...edit, recurrenceInput, seen, ...(range === FOLLOWING && split) },
      };
    };
  const write = (range: RecurrenceRange) =>
    save(range, { event: { description: 'Mat\nBall' } }, { description: 'Mat', attaches: [] });
  const remove: Deed = (time) => ({
    mutation: DeleteEvent,
    variables: { event: { ...time, recurrenceRange: ONE } },
  });
  const decline: Deed = (time) => ({
    mutation: ReactEvent,
    variables: { input: { ...time, recurrenceRange: ONE, status: 'DECLINED', setDefaultReminders: false } },
  });

  /** The third of the Saturdays from 23 March on, at seven in Greenwich. */
  async function changeThird(
    deed: Deed,
    start: string,
    { isOnline = false, gone = '', movedFrom = '', title = '' } = {},
  ) {
    // The device learns the series, the others move it past the tab, and only then does the tab
    // change the third time under its old id, 6 April at 07:00. The result is read once the queue
    // is empty.
    const device = await openDevice('idb', { isOfflineFirst: true });
    const tab = await device.open();
    const uri = await tab.create('Exercise', { description: 'Mat', recurrence: onSaturdays });
    await expect.poll(tab.waiting, soon).toBe(0);
    const ask = (text: string, variables?: object) => device.askAs(device.login, text, variables);
    // Without `movedFrom` the whole series is moved from its first time on; with it only that time
    // and those after it. With `title` they rename instead, and `start` is not used.
    await ask(
      `mutation ($uri: EventURI!, $event: UpdateEventInput!, $range: RecurrenceRange) {
        updateEvent(uri: $uri, event: $event, recurrenceRange: $range) { uid }
      }`,
      {
        uri: { ...uri, recurrenceID: `2024-${movedFrom || '03-23'}T07:00:00Z` },
        event: title ? { title } : at(start),
        range: movedFrom ? FOLLOWING : ALL,
      },
    );
    if (gone) await ask(print(DeleteEvent), remove({ ...uri, recurrenceID: gone }).variables);

    tab.network.setOnline(isOnline);
    await tab.apolloClient.mutate(deed({ ...uri, recurrenceID: '2024-04-06T07:00:00Z' }));
    tab.network.setOnline(true);
    await expect.poll(whileTimePasses(tab, tab.waiting), soon).toBe(0);

    const { events } = await ask(
      '{ events(from: "2024-03-20", to: "2024-04-18", buildVirtual: true) { title from description } }',
    );
    const times = events
      .filter((event: { title: string }) => event.title === (title || 'Exercise'))
      .map(({ from, description }: { from: string; description: string }) =>
        new Date(from).toISOString().slice(5, 13).concat(description.replace('Mat', '').replace('\n', ' ')),
      );
    return { tab, times };
  }

  // The third Saturday is matched by its place in the series, not by nearness. In the second row
  // the series goes to Wednesdays: 3 April is three days from 6 April and 10 April is four, yet
  // the 10th is the third time and gets the text.
  it.each<[string, Deed, string, string[]]>([
    ['writes there', write(ONE), '03-25T07', ['03-25T07', '04-01T07', '04-08T07 Ball', '04-15T07']],
    [
      'begins there, although the time before is nearer',
      write(FOLLOWING),
      '03-27T07',
      ['03-27T07', '04-03T07', '04-10T07 Ball', '04-17T07 Ball'],
    ],
    [
      'brings its hour',
      save(FOLLOWING, { event: at('04-06T15') }),
      '03-25T09',
      ['03-25T09', '04-01T09', '04-08T15', '04-15T15'],
    ],
    [
      'brings its hour to all',
      save(ALL, { event: at('04-06T15') }),
      '03-25T09',
      ['03-25T15', '04-01T15', '04-08T15', '04-15T15'],
    ],
    [
      'brings its day',
      save(ONE, { event: at('04-07T07') }),
      '03-25T09',
      ['03-25T09', '04-01T09', '04-07T07', '04-15T09'],
    ],
    [
      'brings another rule, and neither the old day nor the old hour',
      save(ALL, { event: at('04-06T07'), recurrence: { ...onSaturdays, interval: 2 } }),
      '03-25T09',
      ['03-25T09', '04-08T09'],
    ],
    ['takes it out', remove, '03-25T07', ['03-25T07', '04-01T07', '04-15T07']],
    ['answers for it', decline, '03-25T07', ['03-25T07', '04-01T07', '04-15T07']],
  ])('%s', async (_name, deed, start, expected) => {
    expect((await changeThird(deed, start)).times).toEqual(expected);
  });

  /** The later ones are a series of their own then, and nothing is left of the old one when that begins with the first. */
  it.each<[string, Deed, string, string[]]>([
    ['writes', write(ONE), '03-30', ['03-23T07', '03-30T09', '04-06T09 Ball', '04-13T09']],
    ['writes', write(ONE), '03-23', ['03-23T09', '03-30T09', '04-06T09 Ball', '04-13T09']],
    [
      'brings its hour',
      save(ONE, { event: at('04-06T15') }),
      '04-06',
      ['03-23T07', '03-30T07', '04-06T15', '04-13T09'],
    ],
    ['takes it out', remove, '03-30', ['03-23T07', '03-30T09', '04-13T09']],
  ])('%s where it went with all that follow', async (_name, deed, movedFrom, expected) => {
    // The start keeps the day and changes the hour to 09:00, so the result shows where the series
    // was cut. With a cut at 30 March, the 23rd stays at 07:00 and the third time, on 6 April, is
    // found in the new part.
    const { times } = await changeThird(deed, `${movedFrom}T09`, { movedFrom });
    expect(times).toEqual(expected);
  });

  it.each<[string, Deed, string[]]>([
    ['writes', write(ONE), ['03-23T07', '03-30T07', '04-06T07 Ball', '04-13T07']],
    ['answers', decline, ['03-23T07', '03-30T07', '04-13T07']],
  ])('%s where all have another name, from the first one on', async (_name, deed, expected) => {
    // The series is cut at its first time and gets another name, while its hours stay the same.
    // The start given here has no effect, as a title takes its place.
    const { times } = await changeThird(deed, '03-23T07', { movedFrom: '03-23', title: 'Workout' });
    expect(times).toEqual(expected);
  });

  // The same as when offline, but the change is made while online, before the tab has heard of the
  // move. It has to be led to 8 April on this way as well.
  it('writes there also when it is sent at once', async () => {
    const { times } = await changeThird(write(ONE), '03-25T07', { isOnline: true });
    expect(times).toContain('04-08T07 Ball');
  });

  it('is refused, and that is told, when they have taken it out', async () => {
    // The third time, which the move had put on 8 April, has been deleted. The text must not slip
    // to a neighbour: the other three come out without Ball.
    const { tab, times } = await changeThird(write(ONE), '03-25T07', { gone: '2024-04-08T07:00:00Z' });
    expect(times).toEqual(['03-25T07', '04-01T07', '04-15T07']);
    await expect
      .poll(
        whileTimePasses(tab, () => tab.notices),
        soon,
      )
      .toContain('gone');
  });
});

describe('a change of an event that others have moved to another calendar unheard', () => {
  type Deed = (uri: EventURI) => MutationOptions;

  // Puts the changes of the event into the document and its variables. The URI comes last, when
  // the deed is carried out, so the same deed can be aimed at whichever calendar the device still
  // believes in.
  const save =
    (changes: Omit<EventChanges, 'uri'>, variables: object = {}): Deed =>
    (uri) => ({
      mutation: gql(buildUpdateEventMutation({ ...changes, uri })),
      variables: { ...changes, uri, ...variables },
    });
  const write = save(
    { event: { description: 'Mat\nBall' }, recurrenceRange: null },
    { seen: { description: 'Mat', attaches: [] } },
  );
  const remove: Deed = (event) => ({ mutation: DeleteEvent, variables: { event } });
  const remind: Deed = ({ uid, calendar }) => ({
    mutation: UpdateReminders,
    variables: { input: { event: uid, calendar, reminders: [{ type: 'email', interval: 3600 }] } },
  });
  const decline: Deed = ({ uid, calendar }) => ({
    mutation: ReactEvent,
    variables: { input: { uid, calendar, status: 'DECLINED', setDefaultReminders: false } },
  });
  // The move needs the old calendar as well as the new one. When others have moved the event
  // before, `oldCalendar` is out of date, and that is what several cases below depend on.
  const moveTo =
    (newCalendar: string): Deed =>
    (uri) =>
      save({ newCalendar }, { calendarInput: { uid: uri.uid, oldCalendar: uri.calendar, newCalendar } })(uri);
  const writeOnce: Deed = (uri) => {
    // The second Saturday of the weekly series that begins on 23 March.
    const time = { ...uri, recurrenceID: '2024-03-30T07:00:00Z' };
    return save({ event: { description: 'Ball' }, recurrenceRange: RecurrenceRange.ONE })(time);
  };

  const removeSecond: Deed = (uri) =>
    remove({
      ...uri,
      recurrenceID: '2024-03-30T07:00:00Z',
      recurrenceRange: RecurrenceRange.ONE,
    } as EventURI);
  // Gives times with any offset one common form: 10:00 at +03:00 becomes 07:00 with a Z, and the
  // milliseconds are cut off so that it can be compared with the table.
  const toUtc = (time: string) => new Date(time).toISOString().replace('.000', '');

  /** As the person has it on the server. */
  async function listEvents({ askAs, login }: Device, uid: string) {
    // Looks through all calendars of the person, so an event shows up wherever it has landed. Days
    // up to 5 April are enough for two times of a weekly series.
    const { events } = await askAs(
      login,
      `{ events(from: "2024-03-23", to: "2024-04-05", buildVirtual: true) {
        uid from description calendar { uid } reminders { interval }
      } }`,
    );
    return events.filter((event: EventURI) => event.uid === uid);
  }

  async function changeMoved(deed: Deed, { isOnline = false, members = {}, from = '' } = {}) {
    const device = await openDevice('idb', { isOfflineFirst: true });
    const ask = (text: string, variables?: object) => device.askAs(device.login, text, variables);
    for (const uid of ['CLUB', 'WORK']) {
      const calendar = `uid: "${uid}", title: "${uid}", description: "", reminders: [], sortWeight: 5`;
      await ask(`mutation { createCalendar(calendar: { ${calendar} }) { uid } }`);
    }
    const tab = await device.open();
    const uri = await tab.create('Exercise', { description: 'Mat', ...members });
    await expect.poll(tab.waiting, soon).toBe(0);
    // The event goes to CLUB on the server alone. The tab still knows it under its first calendar,
    // and the deed below is made with that old URI.
    const { mutation, variables } = moveTo('CLUB')(uri);
    await ask(print(mutation as DocumentNode), variables);
    if (from) {
      // The end is made from the start by replacing the first `:00:00`, so `07:00:00Z` becomes
      // `07:45:00Z`. The start therefore has to be a full hour.
      const event = { from, to: from.replace(':00:00', ':45:00') };
      const time = { ...uri, calendar: 'CLUB', recurrenceID: '2024-03-23T07:00:00Z' };
      await ask(
        `mutation ($time: EventURI!, $event: UpdateEventInput!) {
          updateEvent(uri: $time, event: $event, recurrenceRange: ALL) { uid }
        }`,
        { time, event },
      );
    }

    tab.network.setOnline(isOnline);
    await tab.apolloClient.mutate(deed(uri));
    tab.network.setOnline(true);
    await expect.poll(whileTimePasses(tab, tab.waiting), soon).toBe(0);
    return { tab, events: await listEvents(device, uri.uid) };
  }

  // Expected are the events left on the server. An empty list stands for a deletion and also for a
  // refusal, as declined events are not listed. In the last row the series has gone to Wednesdays,
  // so taking out its second time removes 3 April and leaves 27 March.
  it.each<[string, Deed, object[], Parameters<typeof changeMoved>[1]?]>([
    ['writes there', write, [{ calendar: { uid: 'CLUB' }, description: 'Mat\nBall' }]],
    ['deletes it there', remove, []],
    ['sets its reminders there', remind, [{ calendar: { uid: 'CLUB' }, reminders: [{ interval: 3600 }] }]],
    ['answers there', decline, []],
    ['takes it on to a third one', moveTo('WORK'), [{ calendar: { uid: 'WORK' } }]],
    ['agrees with them', moveTo('CLUB'), [{ calendar: { uid: 'CLUB' } }]],
    [
      'writes into one time of a series there',
      writeOnce,
      [{ description: 'Mat' }, { description: 'Ball', calendar: { uid: 'CLUB' } }],
      { members: { recurrence: { freq: 'WEEKLY' } } },
    ],
    [
      'takes one time out of a series that has other days there',
      removeSecond,
      [{ from: '2024-03-27T07:00:00Z' }],
      { members: { recurrence: { freq: 'WEEKLY' } }, from: '2024-03-27T07:00:00Z' },
    ],
  ])('%s', async (_name, deed, expected, options) => {
    // Once through the queue and once directly: a change sent at once meets the old URI on the
    // server in the same way as one that has waited.
    for (const isOnline of [false, true]) {
      const { tab, events } = await changeMoved(deed, { isOnline, ...options });
      expect(
        events.map(({ from, ...event }: { from: string }) => ({ ...event, from: toUtc(from) })),
      ).toMatchObject(expected);
      expect(tab.notices).not.toContain('refused');
    }
  });

  /** Two calendars of somebody else; in the first one there is a meeting. */
  async function openShared(guests: (login: string) => object[]) {
    const device = await openDevice('idb', { isOfflineFirst: true });
    const { askAs, login } = device;
    const owner = colleagues.olga.email;
    // The person may write in CLUB and only read BOARD. A move from the one to the other therefore
    // takes away the right to the change that is waiting.
    for (const [uid, access] of [
      ['CLUB', 'WRITE'],
      ['BOARD', 'READ'],
    ]) {
      const member = `attendees: [{ email: "${login}", access: ${access} }]`;
      const calendar = `uid: "${uid}", title: "${uid}", description: "", reminders: [], sortWeight: 5, ${member}`;
      await askAs(owner, `mutation { createCalendar(calendar: { ${calendar} }) { uid } }`);
      await askAs(login, `mutation { reactCalendar(input: { uid: "${uid}", status: ACCEPT }) { uid } }`);
    }
    const times = { from: '2024-03-23T12:00:00+03:00', to: '2024-03-23T13:00:00+03:00' };
    const texts = { uid: 'MEETING', title: 'Meeting', description: 'Mat', calendar: 'CLUB' };
    await askAs(owner, print(CreateEvent), { input: { ...texts, ...times, attendees: guests(login) } });
    const tab = await device.open();
    await tab.offline.dataSyncService.syncFromServer();
    return { device, owner, tab };
  }

  it.each([
    ['written', write],
    ['deleted', remove],
  ])('is refused, and that is told, where it can only be read: %s', async (_name, deed) => {
    const { device, owner, tab } = await openShared(() => []);
    const uri = { uid: 'MEETING', calendar: 'CLUB' };
    tab.network.setOnline(false);
    await tab.apolloClient.mutate(deed(uri));
    // The owner moves the meeting while the change waits. Following it to its new calendar is
    // right, but there the server has to refuse, and the meeting must come out unaltered.
    const { mutation, variables } = moveTo('BOARD')(uri);
    await device.askAs(owner, print(mutation as DocumentNode), variables);
    tab.network.setOnline(true);

    await expect.poll(() => tab.notices, soon).toEqual(['refused']);
    expect(await listEvents(device, 'MEETING')).toMatchObject([
      { description: 'Mat', calendar: { uid: 'BOARD' } },
    ]);
  });

  // The person has the meeting twice under the same uid: as a guest in their own calendar and as a
  // reader of CLUB. A deletion whose target is gone must not look for the uid elsewhere and hit
  // the shared one.
  it('does not pass to the same meeting in a calendar that somebody shares', async () => {
    const { device, tab } = await openShared((email) => [{ email, role: 'REQUIRED' }]);
    const events = await listEvents(device, 'MEETING');
    // Picks the copy that is not in CLUB, which is the guest's own.
    const own = events.find(({ calendar }: { calendar: { uid: string } }) => calendar.uid !== 'CLUB');
    const uri = { uid: 'MEETING', calendar: own.calendar.uid };
    tab.network.setOnline(false);
    await tab.remove(uri);
    // The same copy is deleted elsewhere first, so the waiting deletion finds nothing in the
    // calendar it names.
    await device.removeElsewhere(uri);
    tab.network.setOnline(true);

    await expect.poll(whileTimePasses(tab, tab.waiting), soon).toBe(0);
    expect(await listEvents(device, 'MEETING')).toMatchObject([{ calendar: { uid: 'CLUB' } }]);
  });
});

describe('when the native database falls silent', () => {
  /** Until the answered function is called. Time passes with each look. */
  function beginSilence({ nativeBridge }: Device) {
    const answering = createOpenPromise();
    // Kept before the spy replaces it, so that the messages held back can still be delivered. They
    // all go through once `answering` resolves; until then the database gives no answer and no
    // error either.
    const send = nativeBridge!.send;
    vi.spyOn(nativeBridge!, 'send').mockImplementation((...message) =>
      answering.promise.then(() => send(...message)),
    );
    // Only timeouts are faked, so the limits on waiting for the database can be passed quickly
    // while promises and the date go on as usual.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    onTestFinished(() => void vi.useRealTimers());
    return answering.resolve;
  }

  // Lets a second of the faked timeouts run before each look. Without it no limit would ever be
  // reached, as these timeouts do not move by themselves.
  const inTime =
    <T>(look: () => T) =>
    () =>
      vi.advanceTimersByTimeAsync(1000).then(look);

  it('takes a change to the server, and is none the worse for it later', async () => {
    const device = await openDevice('sql-bridge', { isOfflineFirst: true });
    const tab = await device.open();
    const endSilence = beginSilence(device);

    // Not awaited, since it may settle only after the silence has ended. The server must have the
    // event before that.
    const created = tab.create('New');
    await expect.poll(inTime(device.onServer), soon).toEqual(['New']);
    endSilence();
    await Promise.all([created, expect.poll(inTime(tab.waiting), soon).toBe(0)]);
    const later = tab.create('Later');

    await expect.poll(inTime(device.onServer), soon).toEqual(['Later', 'New']);
    await later;
    // Exactly two creations: what the database does with the delayed messages afterwards must not
    // send the first event a second time.
    expect(device.getChanges()).toEqual(['CreateEvent', 'CreateEvent']);
  });

  it('shows no list without the changes that wait, and takes others in their order behind them', async () => {
    const device = await openDevice('sql-bridge', { isOfflineFirst: true });
    const tab = await device.open();
    tab.line.interfere = noNetwork;
    const event = await tab.create('Waiting');
    const endSilence = beginSilence(device);

    const shown = tab.shown();
    // The pauses of 1 and then 25 seconds place the reading and the two renames at different
    // stages of the silence, and the second rename comes when the first has been waiting for a
    // long time.
    await vi.advanceTimersByTimeAsync(1000);
    const first = tab.rename(event, 'First');
    await vi.advanceTimersByTimeAsync(25_000);
    const changed = Promise.all([first, tab.rename(event, 'Second')]);
    let isSaved = false;
    // A flag is polled instead of awaiting the promise, because the faked timeouts have to be
    // moved on for it to settle.
    void changed.then(() => {
      isSaved = true;
    });
    endSilence();

    await expect
      .poll(
        inTime(() => isSaved),
        soon,
      )
      .toBe(true);
    // The list was asked for during the silence. It must contain the event that exists only in the
    // queue; an empty list would have left out a waiting change.
    expect(await shown).toHaveLength(1);
    tab.line.interfere = undefined;
    // Both kinds of time have to move: `whileTimePasses` advances the tab's clock towards the next
    // attempt, and `inTime` the faked timeouts.
    await expect.poll(whileTimePasses(tab, inTime(tab.waiting)), soon).toBe(0);
    expect(await device.onServer()).toEqual(['Second']);
  });
});
