/** The JSON text of a failure or, when it has none, of the reason why not. */
export function toFailureText(failure: unknown): string {
  try {
    return String(JSON.stringify(failure));
  } catch (reason) {
    try {
      return String(JSON.stringify(reason));
    } catch {
      return 'undefined';
    }
  }
}
