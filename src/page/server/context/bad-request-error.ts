/** The visitor's fault: answered with an error page, where any other error reaches the engine. */
export class BadRequestError extends Error {
  override readonly name = 'BadRequestError';
}
