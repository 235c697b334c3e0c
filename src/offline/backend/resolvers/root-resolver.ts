import {
  type DocumentNode,
  type ExecutionResult,
  execute,
  type GraphQLSchema,
  getOperationAST,
  OperationTypeNode,
} from 'graphql';
import { toGraphQLError } from '../errors/to-graphql-error';
import { getExecutableSchema } from './executable-schema';
import { toPlainVariables } from './plain-variables';
import type { ResolverMap } from './resolver-map';

export interface GraphqlOperation {
  query: DocumentNode;
  operationName?: string | null;
  variables?: object | null;
}

interface RootResolverInit {
  getTimezone: () => string;
  /** Runs the fields of a mutation so that all of them take effect or none. */
  changeTogether: (run: () => Promise<ExecutionResult>) => Promise<ExecutionResult>;
}

/** Runs operations of the calendar API against the given resolvers. */
export class RootResolver {
  readonly schema: GraphQLSchema = getExecutableSchema();
  readonly rootResolver: ResolverMap = {};

  constructor(private readonly init: RootResolverInit) {}

  /** Of two resolvers for one field the later one answers. */
  addResolvers(...maps: readonly ResolverMap[]): void {
    Object.assign(this.rootResolver, ...maps);
  }

  /** Never fails: what goes wrong is in the result. */
  async executeOperation(operation: GraphqlOperation): Promise<ExecutionResult> {
    const { getTimezone, changeTogether } = this.init;
    try {
      const { query, operationName, variables } = operation;
      const run = async () =>
        execute({
          schema: this.schema,
          document: query,
          operationName,
          rootValue: this.rootResolver,
          variableValues: toPlainVariables(variables ?? {}, getTimezone()),
        });
      const isMutation = getOperationAST(query, operationName)?.operation === OperationTypeNode.MUTATION;
      return await (isMutation ? changeTogether(run) : run());
    } catch (error) {
      return { errors: [toGraphQLError(error)] };
    }
  }
}
