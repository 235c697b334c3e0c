/*
 * Runs the account link against a small in-memory server that refuses everything but CreateUser
 * until an account exists. The server notes the name of each operation that reaches it, so the
 * tests can tell how many accounts were asked for and what was sent again after a refusal.
 */
import { ApolloLink, execute, type FetchResult, gql, Observable, toPromise } from '@apollo/client/core';
import { expect, it, vi } from 'vitest';
import { createAccountLink } from './account-link';

vi.mock('@/telemetry/radar', () => ({ getVexor: () => ({ sendToVexor: vi.fn() }) }));
vi.spyOn(console, 'info').mockReturnValue();

const refusal = { errors: [{ message: 'user not exists' }] };

/** Somebody without an account, whose attempts to get one end like these. */
function openCalendar(attempts: (() => FetchResult)[]) {
  let hasAccount = false;
  const asked: string[] = [];
  const server = new ApolloLink(({ operationName }) => {
    asked.push(operationName);
    return new Observable<FetchResult>((observer) => {
      // Answering on a timer lets both operations go out before either is refused. An immediate
      // refusal would put CreateUser ahead of NewEvent in `asked`.
      setTimeout(() => {
        if (operationName === 'CreateUser') {
          try {
            observer.next(attempts.shift()?.() ?? { data: { createUser: { email: 'a@b.ru' } } });
            // An attempt that throws skips this line, so the account is still missing for the next
            // question.
            hasAccount = attempts.length === 0;
          } catch (error) {
            observer.error(error);
          }
        } else observer.next(hasAccount ? { data: { [operationName]: true } } : refusal);
        // Does nothing after an error, which has already ended the observable.
        observer.complete();
      });
    });
  });
  const link = createAccountLink().concat(server);
  const ask = (name: string) => toPromise(execute(link, { query: gql(name) }));
  return { ask, asked };
}

it('makes one account for all that found it missing, and asks again', async () => {
  const { ask, asked } = openCalendar([]);
  const answers = await Promise.all([ask('query Events { a }'), ask('mutation NewEvent { a }')]);
  expect(answers).toEqual([{ data: { Events: true } }, { data: { NewEvent: true } }]);
  expect(asked).toEqual(['Events', 'NewEvent', 'CreateUser', 'Events', 'NewEvent']);
});

it('makes it later where that fails, and no refusal comes of it meanwhile', async () => {
  const lost = () => {
    throw new Error('Network Error');
  };
  const { ask } = openCalendar([lost, () => ({ errors: [{ message: 'internal' }] })]);
  // The caller gets the reason why the account could not be made, not the server's "user not
  // exists".
  await expect(ask('query Events { a }')).rejects.toThrow('Network Error');
  await expect(ask('query Events { a }')).rejects.toThrow('internal');
  expect(await ask('query Events { a }')).toEqual({ data: { Events: true } });
});
