import { ApolloLink, execute, fromPromise, type NextLink, toPromise } from '@apollo/client/core';
import { singleFlight } from '@/foundation/async';
import { toError } from '@/foundation/errors';
import { getVexor } from '@/telemetry/radar';
import { CreateUser } from '../documents';
import { handleGQLErrors } from './handle-gql-errors';

/** One for all that found it missing. */
const createUser = singleFlight(async (forward: NextLink) => {
  try {
    const { data, errors } = await toPromise(execute(new ApolloLink(forward), { query: CreateUser }));
    if (!data?.createUser) throw new Error(errors?.[0]?.message ?? 'The answer holds no user');
  } catch (error) {
    getVexor().sendToVexor('create_user_error', { rlog: 'calendar_user_err', rlog_message: { error } });
    throw toError(error);
  }
});

/**
 * At somebody's first visit the server refuses everything until it is told to make their account. That happens whenever it
 * says so; then it is asked again. While the account cannot be made, the operation fails as one without an answer.
 */
export function createAccountLink(): ApolloLink {
  return handleGQLErrors(
    'no account handler',
    (message) => message === 'user not exists',
    (operation, forward) => fromPromise(createUser(forward)).flatMap(() => forward(operation)),
  );
}
