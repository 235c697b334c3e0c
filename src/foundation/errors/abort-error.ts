import { isCancel, isError } from '@/foundation/guards';
import { AbortedByController } from './aborted-by-controller';
import { isGraphqlClientError } from './graphql-client-error';

function isAbort(value: unknown): boolean {
  if (isCancel(value)) return true;
  return isError(value) && (value.name === AbortedByController.NAME || value.name === 'AbortError');
}

/** True when somebody gave the work up on purpose, also when the GraphQL client wrapped that once. */
export function isAbortError(value: unknown): boolean {
  return isAbort(value) || (isGraphqlClientError(value) && isAbort(value.networkError));
}
