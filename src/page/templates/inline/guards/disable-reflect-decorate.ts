const withoutValue = { value: null, writable: false };

// Libraries use this member when they find it, whoever has put it there.
if (typeof Reflect !== 'undefined') {
  Reflect.defineProperty(Reflect, 'decorate', withoutValue);
  if (Reflect.get(Reflect, 'decorate') !== null) {
    Object.assign(window, { Reflect: Object.create(Reflect, { decorate: withoutValue }) });
  }
}

export {};
