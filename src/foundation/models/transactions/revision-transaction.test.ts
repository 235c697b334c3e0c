/*
 * Drives transactions through real models and checks two things: which value an attribute has once
 * its last hold is gone, and which events are heard on the way. Server answers are imitated by
 * `set` with a `rev`, and `parseRev` decides whether a transaction starts active without being
 * told to.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { requestSettings, revisions } from '../../request/request-context';
import { BaseModel } from '../model';
import { RevisionTransaction } from './revision-transaction';

const Event = BaseModel.extend({ defaults: { title: 'old', owner: { name: 'old' } } });

function listen() {
  const heard: string[] = [];
  for (const type of ['queue:start', 'start', 'end', 'queue:end', 'outdated', 'error']) {
    RevisionTransaction.on(type, (event: { type: string }) => heard.push(event.type));
  }
  return heard;
}

// Open transactions, listeners and the highest revision are shared by the whole module, so
// whatever one test leaves behind would reach the next.
afterEach(() => {
  RevisionTransaction.dangerousReset();
  RevisionTransaction.off();
  requestSettings.parseRev = undefined;
  revisions.maxRev = Number.NEGATIVE_INFINITY;
});

describe('revision transaction', () => {
  it('does nothing where answers carry no revisions', () => {
    const heard = listen();
    const transaction = RevisionTransaction.start();
    new Event().set({ title: 'new' });
    transaction.commit();
    expect([transaction.active, transaction.hasChanges, heard]).toEqual([false, false, []]);
  });

  it('takes back what a failing task changed', async () => {
    const model = new Event();
    const changed = vi.fn();
    const failure = new Error('no');
    const outcome = await RevisionTransaction.exec(async () => {
      model.set({ title: 'new', owner: { name: 'new' } }).set({ title: 'newer' });
      // Listens only after both local changes, so the single call counted below is the rollback,
      // which restores both attributes with one `set`.
      model.on('change', changed);
      throw failure;
    });
    expect(outcome).toEqual({ error: failure });
    // The title went from old to new to newer; only the value before the first change is noted, so
    // it returns to old.
    expect(model.toJSON()).toEqual({ title: 'old', owner: { name: 'old' } });
    expect(changed).toHaveBeenCalledTimes(1);
    expect(await RevisionTransaction.exec(async () => 1)).toEqual({ result: 1, error: null });
  });

  it('takes back changes of what the latest answer brought, each time', async () => {
    requestSettings.parseRev = () => 1;
    revisions.maxRev = 5;
    const model = new Event();
    // The value carries revision 5, the highest known. Restoring it must work although nothing
    // newer has arrived.
    model.set({ title: 'server' }, { clean: true, rev: 5 });
    for (const title of ['mine', 'mine again']) {
      await RevisionTransaction.exec(async () => {
        model.set({ title });
        throw new Error('no');
      });
      expect([model.get('title'), model.hasChanged('title')]).toEqual(['server', 'server']);
    }
  });

  // Revision 12 waits as the server's value, and the later 11 does not replace it. Ending at 10
  // lets 12 through; ending at 15 makes it outdated, and the local title stays.
  it.each([
    [10, 'server', []],
    [15, 'mine', ['outdated']],
  ])('ends at revision %i with the title of the %s', (endRev, title, events) => {
    requestSettings.parseRev = () => 1;
    const heard = listen();
    const model = new Event();
    const transaction = RevisionTransaction.start();
    model.set({ title: 'mine' }).set({ title: 'server' }, { rev: 12 }).set({ title: 'older' }, { rev: 11 });
    expect(model.get('title')).toBe('mine');
    transaction.commit(endRev);
    expect(model.get('title')).toBe(title);
    expect(heard).toEqual(['queue:start', 'start', ...events, 'end', 'queue:end']);
    // A second end changes nothing and is reported as an error, since this transaction started
    // with revisions supported.
    transaction.commit();
    expect(heard).toContain('error');
  });

  it('holds an attribute until the last transaction that changed it has ended', () => {
    const model = new Event();
    const [outer, inner] = [1, 2].map((step) => {
      const transaction = RevisionTransaction.start({ supported: true });
      model.set({ title: `step ${step}` });
      return transaction;
    });
    // Two transactions hold the title, so this end lowers the count from 2 to 1 and the server's
    // value still has to wait.
    outer?.commit(1);
    model.set({ title: 'server' }, { rev: 5 });
    expect(model.get('title')).toBe('step 2');
    inner?.commit(1);
    // Releasing the waiting value also recorded its revision 5, which is why 4 is refused now.
    model.set({ title: 'older' }, { rev: 4 });
    expect(model.get('title')).toBe('server');
  });
});
