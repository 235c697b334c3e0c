/** A Wednesday, ten past noon in Moscow: some of the day's sample events are over, some are to come. */
export const TEST_NOW = Date.parse('2027-03-17T12:10:00+03:00');

/**
 * Sets the clock of whatever runs this, and lets it go on from there; timers are left as they are. It is sent to
 * pages as text, so it may use nothing from outside itself.
 * @param {number | { valueOf(): number }} shiftMs
 */
export function shiftClock(shiftMs) {
  // biome-ignore lint/suspicious/noAssignInExpressions: a second shift takes the place of the first
  const RealDate = (globalThis.realDate ??= Date);
  const now = () => RealDate.now() + Number(shiftMs);
  globalThis.Date = new Proxy(RealDate, {
    construct: (target, args, kind) => Reflect.construct(target, args.length ? args : [now()], kind),
    get: (target, name) => (name === 'now' ? now : Reflect.get(target, name)),
  });
}
