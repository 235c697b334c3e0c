import type { EventURI } from '@/client/graphql/documents';

/** Others have gone on since somebody decided. It is as final as a refusal of the server, which would do it all the same. */
export class OutdatedChangeError extends Error {
  readonly graphQLErrors = [{ message: this.message, extensions: { type: 'invalid' } }];
}

/** They have made something else of an event than stood there when it was deleted or answered. */
export class ReplannedError extends OutdatedChangeError {
  override readonly name = 'ReplannedError';

  /** Those of a series that the device's copy need not know. */
  constructor(readonly times: readonly Required<EventURI>[] = []) {
    super('The event was changed');
  }
}
