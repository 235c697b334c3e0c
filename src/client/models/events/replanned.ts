/**
 * Others have made something else of an event than stood there when it was to be deleted. It is as final as a refusal of the
 * server, which would delete it all the same.
 */
export class ReplannedError extends Error {
  override readonly name = 'ReplannedError';
  readonly graphQLErrors = [{ message: this.message, extensions: { type: 'invalid' } }];

  constructor() {
    super('The event was changed');
  }
}
