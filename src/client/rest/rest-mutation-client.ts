import {
  type DefaultContext,
  type DocumentNode,
  type FetchResult,
  gql,
  type OperationVariables,
} from '@apollo/client/core';
import { once } from 'es-toolkit';
import { getApolloClient } from '@/client/graphql';
import { IS_OAUTH_REST_FLAG } from '@/client/http';
import { withAbortSignal } from '@/foundation/errors';
import { capitalize } from '@/foundation/text';

/** Only `pathname` and `input` may come from outside: the other texts become part of the document. */
export interface RestCall {
  /** The field of the answer, such as "createCloudDirectory". */
  mutationName: string;
  /** As the REST link names it, such as "cloud". */
  endpoint: string;
  method: string;
  serializer?: string;
  /** The wanted fields, written as a GraphQL selection. */
  responseSchema?: string;
  pathname: string;
  input?: object;
  controller?: AbortController;
}

/** Calls REST services through the GraphQL client, whose links add the user's token. */
export class RestMutationClient {
  static readonly get = once(() => new RestMutationClient());
  markContext(context: DefaultContext = {}): DefaultContext {
    return { ...context, [IS_OAUTH_REST_FLAG]: true };
  }

  async mutateFromQuery(
    mutation: DocumentNode | string,
    variables?: OperationVariables,
    context?: DefaultContext,
  ): Promise<FetchResult<Record<string, unknown>>> {
    const client = await getApolloClient();
    return client.mutate({
      mutation: typeof mutation === 'string' ? gql(mutation) : mutation,
      variables,
      errorPolicy: 'none',
      context: this.markContext(context),
    });
  }

  async mutate(call: RestCall): Promise<FetchResult<unknown>> {
    const { mutationName, pathname, input = {}, controller } = call;
    const answer = await this.mutateFromQuery(
      buildMutation(call),
      { pathname, input },
      withAbortSignal(controller),
    );
    return { ...answer, data: answer.data?.[mutationName] };
  }
}

function buildMutation({ mutationName, endpoint, method, serializer, responseSchema }: RestCall): string {
  const bodySerializer = serializer ? `, bodySerializer: "${serializer}"` : '';
  return `mutation ${capitalize(mutationName)}($input: Any, $pathname: String) {
  ${mutationName}(input: $input, path: $pathname)
    @rest(path: "{args.path}", endpoint: "${endpoint}", method: "${method}"${bodySerializer}) {
    ${responseSchema || '__placeholder__'}
  }
}`;
}
