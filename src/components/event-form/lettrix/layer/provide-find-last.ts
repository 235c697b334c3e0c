function findLast<T>(this: T[], isWanted: (item: T, index: number, list: T[]) => unknown): T | undefined {
  return this.filter(isWanted).pop();
}

/** The toolkit calls it in every transaction, and the oldest web views lack it. */
export function provideFindLast(): void {
  if (Reflect.has(Array.prototype, 'findLast')) return;
  Reflect.defineProperty(Array.prototype, 'findLast', {
    value: findLast,
    writable: true,
    configurable: true,
  });
}
