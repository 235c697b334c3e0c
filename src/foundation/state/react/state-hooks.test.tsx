/*
 * Draws small components into a real React root and checks when the hooks for states, actions and
 * models draw again, report or abort. `draw` wraps each element in StrictMode, so effects are set
 * up, torn down and set up again on mount, and runs and subscriptions have to survive that.
 * Changes are wrapped in `act`, so the text can be read right after them.
 */
import { act, type ReactNode, StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { describeModel } from '../../models/model-factory';
import { createGlobalAction } from '../global-action';
import { createGlobalState } from '../global-state';
import { createGlobalStateSelector } from '../global-state-selector';
import { useGlobalAction, useGlobalActionDispatch, useGlobalActionSubscribe } from './global-action-hooks';
import { useChangeGlobalStateSelector, useGlobalState, useGlobalStateSelector } from './global-state-hooks';
import { useModelFactory, useModelSelector } from './model-hooks';
import { modelsObserver } from './models-observer';

const unmounts: (() => void)[] = [];
afterEach(() => {
  // `splice(0)` empties the list as well, so roots of one test are not unmounted again after the
  // next.
  for (const unmount of unmounts.splice(0)) act(unmount);
});

/** Draws a component as development does: every mount happens twice. */
function draw(element: ReactNode) {
  const container = document.createElement('div');
  const root = createRoot(container);
  const redraw = (next: ReactNode) => act(() => root.render(<StrictMode>{next}</StrictMode>));
  redraw(element);
  const unmount = () => root.unmount();
  unmounts.push(unmount);
  return { container, redraw, unmount: () => act(unmount) };
}

function createState() {
  return createGlobalState('hooks', { mode: 'agenda', count: 0, uids: ['a'] });
}

describe('state hooks', () => {
  it('draws again only for the selected value', () => {
    const state = createState();
    // Both selectors build a new object at each call. The reader calls them only when the change
    // count moves; otherwise React would see a new value at each check and draw without end.
    const selectMode = createGlobalStateSelector(state, ({ mode }) => ({ mode }));
    const selectUids = createGlobalStateSelector(state, ({ uids }) => uids.map((uid) => uid));
    const drawn = vi.fn();
    function Mode() {
      const { mode } = useGlobalStateSelector(selectMode);
      drawn();
      return mode;
    }
    const Uids = () => useGlobalStateSelector(selectUids).join();
    const { container } = draw(
      <>
        <Mode />
        <Uids />
      </>,
    );
    drawn.mockClear();
    act(() => state.set(() => ({ count: 1 })));
    // The new count makes the reader select again, so this holds only if the selector returns its
    // earlier object for equal content: React compares with `Object.is`.
    expect(drawn).not.toHaveBeenCalled();
    act(() => state.set(() => ({ mode: 'week', uids: ['a', 'b'] })));
    expect(container.textContent).toBe('weeka,b');
  });

  it('sees a change between drawing and subscribing, and another selector', () => {
    const state = createState();
    const selectCount = createGlobalStateSelector(state, ({ count }) => count);
    const selectMode = createGlobalStateSelector(state, ({ mode }) => mode);
    const changes = vi.fn();
    function Value({ selector }: { selector: typeof selectCount | typeof selectMode }) {
      const value = useGlobalStateSelector<string | number>(selector);
      useChangeGlobalStateSelector<string | number>(selector, changes);
      return value;
    }
    function EarlyChange() {
      // References are set before any effect runs, so before the neighbour subscribes.
      return <span ref={() => state.set(() => ({ count: 5 }))} />;
    }
    const { container, redraw } = draw(
      <>
        <EarlyChange />
        <Value selector={selectCount} />
      </>,
    );
    expect(container.textContent).toBe('5');
    // The first drawing read 0, and the reference then set 5 with no subscriber to notice. The
    // effect compares the two when it subscribes and reports the difference.
    expect(changes).toHaveBeenLastCalledWith({ prevValue: 0, value: 5 });
    redraw(
      <>
        <EarlyChange />
        <Value selector={selectMode} />
      </>,
    );
    expect(container.textContent).toBe('agenda');
    // The last reported value outlives the change of selector: 5 came from `selectCount`, 'agenda'
    // from the new reader.
    expect(changes).toHaveBeenLastCalledWith({ prevValue: 5, value: 'agenda' });
  });

  it('gives the whole record and its set', () => {
    const state = createState();
    function Counter() {
      const [{ count }, set] = useGlobalState(state);
      return (
        <button type="button" onClick={() => set((record) => ({ count: record.count + 1 }))}>
          {count}
        </button>
      );
    }
    const { container } = draw(<Counter />);
    // The container is never put into the document; the click still bubbles up to it, where React
    // listens.
    act(() => container.querySelector('button')?.click());
    expect(container.textContent).toBe('1');
  });
});

describe('action hooks', () => {
  it('starts one run for an argument of the same content and aborts it when the component goes away', async () => {
    // Never settles, so a run can only end by being aborted.
    const handler = vi.fn((_query: { text: string }) => new Promise<string>(() => {}));
    const load = createGlobalAction('hooks/load', handler);
    const ended = vi.fn();
    load.rejected.subscribe(({ error, meta }) => ended((error as Error).message, meta.arg.text));
    function Search({ text }: { text: string }) {
      // The argument is a new object at each drawing; only its content may decide whether a run
      // starts.
      const [record] = useGlobalAction(load, { text });
      return record.state;
    }
    const { container, redraw, unmount } = draw(<Search text="a" />);
    redraw(<Search text="a" />);
    // Leaves the abort timer time to fire. The doubled mount takes the holders from 1 to 0 and
    // back to 1, so the timer finds 1 and lets the run go on.
    await act(() => new Promise((resolve) => setTimeout(resolve, 5)));
    expect(handler).toHaveBeenCalledTimes(1);
    expect(container.textContent).toBe('pending');
    expect(ended).not.toHaveBeenCalled();

    redraw(<Search text="b" />);
    expect(handler).toHaveBeenCalledTimes(2);
    // The new argument releases the run for 'a'; its holders stay at 0, so the timer aborts it.
    // The exact list also shows that the run for 'b' goes on.
    await act(() => vi.waitFor(() => expect(ended.mock.calls).toEqual([['Unmount', 'a']])));
    unmount();
    await vi.waitFor(() => expect(ended).toHaveBeenLastCalledWith('Unmount', 'b'));
  });

  it('tells how an action is doing', async () => {
    // One function for each started run, in order: with a message it rejects the run, without one
    // it fulfils it.
    const ends: ((error?: string) => void)[] = [];
    const save = createGlobalAction(
      'hooks/save',
      (_value: number) =>
        new Promise<void>((resolve, reject) => ends.push((error) => (error ? reject(error) : resolve()))),
    );
    const fulfilled = vi.fn();
    let dispatch: (value: number) => unknown = () => {};
    function Saver() {
      const [start, { loading, error, active }] = useGlobalActionDispatch(save);
      useGlobalActionSubscribe(save, { fulfilled: ({ meta }) => fulfilled(meta.arg) });
      dispatch = start;
      return JSON.stringify([loading, error, active]);
    }
    const { container } = draw(<Saver />);
    act(() => {
      dispatch(1);
      dispatch(2);
    });
    expect(container.textContent).toBe('[true,null,2]');
    await act(async () => ends[0]?.('no'));
    expect(container.textContent).toBe('[true,"no",1]');
    await act(async () => ends[1]?.());
    expect(container.textContent).toBe('[false,null,0]');
    // One call, for the run with 2: the failed run has no handler here, and the doubled mount
    // leaves a single subscription.
    expect(fulfilled).toHaveBeenCalledExactlyOnceWith(2);
  });
});

describe('model hooks', () => {
  const drafts = describeModel('draft', { title: '', isOpen: false, range: { from: 0, to: 0 } });

  it('draws again for what was selected from a model', () => {
    const first = drafts.create({ title: 'a' });
    const second = drafts.create({ title: 'b' });
    const drawn = vi.fn();
    function Title({ model }: { model: typeof first }) {
      drawn();
      // The selector is a new function at each drawing, which counts as another one only with
      // `selectorChangeable`. Its new object is compared by content, so a change of `isOpen` draws
      // nothing.
      return useModelSelector(model, ({ title }) => ({ title }))?.title;
    }
    const { container, redraw } = draw(<Title model={first} />);
    drawn.mockClear();
    act(() => drafts.update(first, () => ({ isOpen: true })));
    expect(drawn).not.toHaveBeenCalled();
    act(() => drafts.update(first, () => ({ title: 'c' })));
    expect(container.textContent).toBe('c');
    redraw(<Title model={second} />);
    expect(container.textContent).toBe('b');
  });

  it('keeps one model of its own for the life of a component', () => {
    const make = vi.fn(() => ({ title: 'new' }));
    let update: (updater: () => object) => void = () => {};
    function Form() {
      // Without a selector the value is the model itself, the same object after an update; a
      // redraw counter, not the value, tells React to draw.
      const [draft, updateDraft] = useModelFactory(drafts, null, make);
      update = updateDraft;
      return `${draft.title} ${draft.range.to}`;
    }
    const { container } = draw(<Form />);
    expect(make).toHaveBeenCalledTimes(1);
    act(() => update(() => ({ range: { to: 3 } })));
    expect(container.textContent).toBe('new 3');
  });

  it('follows the own model of an observed component past other drawings', () => {
    let update: (updater: () => object) => void = () => {};
    const Observed = modelsObserver(function Draft({ note }: { note: string }) {
      const [title, updateDraft] = useModelFactory(drafts, (draft) => draft.title);
      update = updateDraft;
      return `${title} ${note}`;
    });
    const { container, redraw } = draw(<Observed note="a" />);
    // An observed component leaves following to the observer, which goes by what the latest
    // drawing read. This second drawing has to select the title again, or the update below would
    // go unnoticed.
    redraw(<Observed note="b" />);
    act(() => update(() => ({ title: 'new' })));
    expect(container.textContent).toBe('new b');
  });

  it('observes the properties that the latest drawing has read', () => {
    const draft = drafts.create({ title: 'a' });
    const drawn = vi.fn();
    const Observed = modelsObserver(function Draft() {
      drawn();
      // While closed, a drawing reads `isOpen` but not `title`, so a new title is no reason to
      // draw.
      return draft.isOpen ? draft.title : 'closed';
    });
    expect(Observed.displayName).toBe('modelObserver(Draft)');
    const { container } = draw(<Observed />);
    drawn.mockClear();
    act(() => drafts.update(draft, () => ({ title: 'b' })));
    expect(drawn).not.toHaveBeenCalled();
    act(() => drafts.update(draft, () => ({ isOpen: true })));
    expect(container.textContent).toBe('b');
    // The same model is read as before, so the subscription is not renewed; it looks into the
    // latest reads, which now include `title`.
    act(() => drafts.update(draft, () => ({ title: 'c' })));
    expect(container.textContent).toBe('c');
  });
});
