import { buildSchema, type GraphQLSchema } from 'graphql';
import { calendarSchema } from '@/config/graphql-schema';

let schema: GraphQLSchema | undefined;

/** Built at its first use, and once for all logins. */
export function getExecutableSchema(): GraphQLSchema {
  schema ??= buildSchema(calendarSchema);
  return schema;
}
