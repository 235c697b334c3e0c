import type { ApolloLink, FetchResult, NextLink, Observable, Operation } from '@apollo/client';
import { KEEPER_GQL_OP_NAME_HEADER } from './http-keeper';

type LinkClass = new (
  handle: (operation: Operation, forward: NextLink) => Observable<FetchResult>,
) => ApolloLink;

/** Names each operation in a header, by which the hook of the HTTP client tells the calls apart. */
export function createKeeperOperationNameLink(
  Link: LinkClass,
  header = KEEPER_GQL_OP_NAME_HEADER,
): ApolloLink {
  return new Link((operation, forward) => {
    operation.setContext(({ headers }: Record<string, unknown>) => ({
      headers: { ...Object(headers), [header]: operation.operationName || 'unk' },
    }));
    return forward(operation);
  });
}
