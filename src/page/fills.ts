// What web views may lack that the calendar's libraries use. It runs before every other module.

if (!Math.fround) {
  Math.fround = (value) => new Float32Array([value])[0] ?? Number.NaN;
}

if (typeof DOMRectReadOnly === 'function' && !DOMRectReadOnly.prototype.toJSON) {
  Object.defineProperty(DOMRectReadOnly.prototype, 'toJSON', {
    configurable: true,
    enumerable: true,
    writable: true,
    value(this: DOMRectReadOnly) {
      const { top, right, bottom, left, width, height, x, y } = this;
      return { top, right, bottom, left, width, height, x, y };
    },
  });
}

// `scripts/build/newer-functions.ts` finds what else a library has begun to call.
fill(
  Object,
  'hasOwn',
  (record: object, key: PropertyKey) => Reflect.getOwnPropertyDescriptor(Object(record), key) !== undefined,
);

fill(Array.prototype, 'findLast', function <
  T,
>(this: T[], matches: (item: T, index: number, list: T[]) => unknown) {
  return [...this].reverse().find((item, index) => matches(item, this.length - 1 - index, this));
});

function fill(owner: object, name: string, value: unknown): void {
  if (!(name in owner)) Object.defineProperty(owner, name, { configurable: true, writable: true, value });
}
