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
