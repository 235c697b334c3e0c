import { getApolloClient } from '@/client/graphql';
import { CoreError } from '@/foundation/errors';
import { describeModel } from '@/foundation/models';
import { createModelSource } from '@/foundation/state';
import { Congratulation, type CongratulationVariables } from './congratulation.generated';

const CongratulationModel = describeModel('CongratulationModel', { response: '' }, { idKey: 'response' });

/** Equal searches share a request that is still on its way. */
export const congratulationSource = createModelSource(CongratulationModel, () => ({
  search: (variables: CongratulationVariables) => ({
    type: 'one' as const,
    async fetch() {
      const client = await getApolloClient();
      const { data } = await client.query({ query: Congratulation, variables, fetchPolicy: 'network-only' });
      const response = data.congratulation.trim();
      // It would take the place of the text that shows.
      if (!response) throw new CoreError('The greeting has no words', { kind: 'GREETING/EMPTY' });
      return { response };
    },
  }),
}));
