/**
 * Runs in the page. Tests press quicker than people, and the page would take two presses in one place for a double tap:
 * here they are ten seconds apart, so that a busy machine brings none too near, unless a test double-clicks. Only the
 * press tells the two apart: the time of a finger is right from then on.
 */
export function spacePresses(): void {
  const { get: getTime } = Object.getOwnPropertyDescriptor(Event.prototype, 'timeStamp') ?? {};
  let presses = 0;
  const count = ({ detail }: MouseEvent) => {
    if (detail === 1) presses++;
  };
  window.addEventListener('mousedown', count, true);
  Object.defineProperty(MouseEvent.prototype, 'timeStamp', {
    // A new window runs this twice: for its blank page, and for the one that comes.
    configurable: true,
    get(this: MouseEvent) {
      return getTime?.call(this) + 10_000 * presses;
    },
  });
}
