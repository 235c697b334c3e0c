/*
 * Checks how PathAccessor parses, writes and queries paths, and how `where` matches records
 * against partial patterns. The cases concentrate on edges such as zero, absent values and keys
 * shared by all objects.
 */
import { describe, expect, it } from 'vitest';
import { where } from '../lists/where';
import { BaseModel } from '../model';
import { PathAccessor } from './path-accessor';

describe('path accessor', () => {
  it('reads and writes every spelling of a path', () => {
    // The quoted segment keeps its dot as one key, and list becomes a record with the key "0", not
    // an array.
    const store = new PathAccessor({ 'a.b': 1, 'list[0]["x.y"]': 2 });
    expect(store.get('a["b"]')).toBe(1);
    expect(store.get('list.0')).toEqual({ 'x.y': 2 });
    expect(store.get('a.c.d', 'none')).toBe('none');
    store.set('a.b.c', 3).unset('list');
    expect(store).toEqual(new PathAccessor({ a: { b: { c: 3 } } }));
    // The first path is dropped whole. In the second, the inherited constructor is a function, so
    // a gets an own record there and Object.prototype stays untouched.
    store.set('__proto__.polluted', true).set('a.constructor.prototype.polluted', true);
    expect(Reflect.get({}, 'polluted')).toBeUndefined();
  });

  it.each([
    ['count', true, true],
    ['zero', false, true],
    ['!zero missing', true, false],
    ['missing count:5', true, true],
    ['count:6:9', false, true],
    ['count:1:5', true, true],
  ])('tests "%s"', (query, is, has) => {
    const store = new PathAccessor({ count: 5, zero: 0 });
    expect([store.is(query), store.has(query)]).toEqual([is, has]);
  });
});

describe('where', () => {
  it.each([
    ['a number and its text', { status: 1 }, true],
    ['a part of a list', { tags: [1] }, true],
    ['another element', { tags: [2] }, false],
    ['an absent value and null', { owner: null }, true],
    ['a part of a record', { range: { from: 1 } }, true],
    ['one field that differs', { status: 1, range: { from: 2 } }, false],
  ])('matches %s', (_name, pattern, isMatch) => {
    const record = { status: '1', tags: [1, 2], range: { from: 1, to: 2 } };
    expect(where([record], pattern)).toEqual(isMatch ? [record] : []);
  });

  it('finds nothing in a list without models', () => {
    expect(where(new BaseModel.List(), () => true)).toEqual([]);
  });
});
