/** Others have gone on since somebody decided. It is as final as a refusal of the server, which would do it all the same. */
export class OutdatedChangeError extends Error {
  readonly graphQLErrors = [{ message: this.message, extensions: { type: 'invalid' } }];
}

/** The person has given another answer since, on another device. */
export class AnsweredSinceError extends OutdatedChangeError {
  override readonly name = 'AnsweredSinceError';

  constructor() {
    super('The invitation was answered again');
  }
}

/** They have made something else of an event than stood there when it was to be deleted. */
export class ReplannedError extends OutdatedChangeError {
  override readonly name = 'ReplannedError';

  constructor() {
    super('The event was changed');
  }
}
