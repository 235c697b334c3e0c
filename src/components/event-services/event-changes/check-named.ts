/** The server names the event that it has changed. Without that, nothing says that the change was made. */
export function checkNamed(event: unknown): void {
  if (!event) throw new Error('The answer names no event');
}
