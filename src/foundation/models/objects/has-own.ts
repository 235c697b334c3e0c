const testOwn = Object.prototype.hasOwnProperty;

/** What the newer `Object.hasOwn` does, for the engines that lack it. */
export function hasOwn(target: object, key: PropertyKey): boolean {
  return testOwn.call(target, key);
}
