/*
 * Fixes the calling order of Emitter, its behaviour when listeners change during an emit, and the
 * fields of triggered events. A shared calls array records the order in which handlers ran.
 */
import { describe, expect, it, vi } from 'vitest';
import { Emitter } from './emitter';

describe('emitter', () => {
  it('calls the handler method, then the latest listener first, and gives the result of the earliest', () => {
    const calls: string[] = [];
    const emitter = Emitter.apply({
      onDataReady(...args: unknown[]) {
        calls.push(`method ${args}`);
        return 'method';
      },
    });
    emitter.on('Data-Ready other', () => {
      calls.push('first');
      return 'first';
    });
    // Both spellings reach one list. This listener returns the new array length, which the earlier
    // listener's 'first' then replaces, as it runs last.
    emitter.on('dataready', { handleEvent: (...args: unknown[]) => calls.push(`object ${args}`) });
    expect(emitter.emit('data-ready', [1, 2])).toBe('first');
    expect(calls).toEqual(['method 1,2', 'object 1,2', 'first']);
    emitter.emit('other');
    expect(calls).toHaveLength(4);
  });

  it('keeps its order while listeners come and go', () => {
    const emitter = new Emitter();
    const calls: string[] = [];
    const twice = () => calls.push('twice');
    // One `off` removes a single registration, so 'twice' is still heard once.
    emitter.on('a', twice).on('a', twice).off('a', twice);
    emitter.one('a', () => calls.push('once'));
    emitter.on('a', () => {
      calls.push('adds');
      // Added during the emit, this listener is not in the copy being walked and stays silent.
      emitter.on('a', () => calls.push('added'));
    });
    emitter.emit('a');
    expect(calls).toEqual(['adds', 'once', 'twice']);
    emitter.off().emit('a');
    expect(calls).toHaveLength(3);

    emitter.on('b', twice);
    emitter.on('b', () => calls.push('stays'));
    emitter.on('b', () => {
      calls.push('removes');
      // This runs first and shifts 'stays' from place 1 to 0; it is still called once, while the
      // removed listener is skipped.
      emitter.off('b', twice);
    });
    emitter.emit('b');
    expect(calls.slice(3)).toEqual(['removes', 'stays']);
  });

  it('triggers records as events that keep their fields and results', () => {
    const emitter = new Emitter();
    const model = {};
    // Preventing the default does not stop the remaining listeners, and this one's undefined
    // result leaves room for 'answer'.
    const listener = vi.fn((event: { preventDefault(): void }) => event.preventDefault());
    const behind = vi.fn(() => 'answer');
    emitter.on('remove', behind).on('remove', listener);
    const event = Emitter.Event({ type: 'Remove', model });
    expect(emitter.trigger(event, model, 'details')).toBe(emitter);
    expect(listener).toHaveBeenCalledWith(event, model);
    expect(behind).toHaveBeenCalledTimes(1);
    expect(event).toMatchObject({ type: 'remove', target: emitter, details: 'details', result: 'answer' });
    expect(event.isDefaultPrevented()).toBe(true);
  });
});
