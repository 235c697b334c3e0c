import { type DocumentNode, type ExecutionResult, execute, type GraphQLSchema } from 'graphql';
import { toGraphQLError } from '../errors/to-graphql-error';
import { getExecutableSchema } from './executable-schema';
import { toPlainVariables } from './plain-variables';
import type { ResolverMap } from './resolver-map';

export interface GraphqlOperation {
  query: DocumentNode;
  operationName?: string | null;
  variables?: object | null;
}

/** Runs operations of the calendar API against the given resolvers. */
export class RootResolver {
  readonly schema: GraphQLSchema = getExecutableSchema();
  readonly rootResolver: ResolverMap = {};

  constructor(private readonly getTimezone: () => string) {}

  /** Of two resolvers for one field the later one answers. */
  addResolvers(...maps: readonly ResolverMap[]): void {
    Object.assign(this.rootResolver, ...maps);
  }

  /** Never fails: what goes wrong is in the result. */
  async executeOperation({ query, operationName, variables }: GraphqlOperation): Promise<ExecutionResult> {
    try {
      return await execute({
        schema: this.schema,
        document: query,
        operationName,
        rootValue: this.rootResolver,
        variableValues: toPlainVariables(variables ?? {}, this.getTimezone()),
      });
    } catch (error) {
      return { errors: [toGraphQLError(error)] };
    }
  }
}
