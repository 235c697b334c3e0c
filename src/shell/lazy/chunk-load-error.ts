import { CoreError } from '@/foundation/errors';

/** Code could not be fetched. Nothing is wrong with the user's data. */
export class ChunkLoadError extends CoreError {
  constructor(cause: unknown) {
    super('A part of the app could not be loaded', { kind: 'SHELL/CHUNK_LOAD', cause });
  }
}
