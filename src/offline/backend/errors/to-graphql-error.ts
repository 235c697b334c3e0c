/*
 * Turns anything thrown into a GraphQLError. One that already is passes through unchanged,
 * extensions included; the rest are wrapped with their message kept.
 */
import { GraphQLError } from 'graphql';
import { toError } from '@/foundation/errors';

export function toGraphQLError(value: unknown): GraphQLError {
  if (value instanceof GraphQLError) return value;
  const originalError = toError(value);
  return new GraphQLError(originalError.message, { originalError });
}
