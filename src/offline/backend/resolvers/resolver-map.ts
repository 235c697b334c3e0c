import type { Mutation, MutationArguments, Query, QueryArguments } from '../api/schema.generated';

type RootFields = Required<Query & Mutation>;
type GivenArguments = QueryArguments & MutationArguments;

export type RootField = keyof RootFields;
export type RootArguments = {
  [Field in RootField]: Field extends keyof GivenArguments ? GivenArguments[Field] : object;
};
export type RootAnswers = { [Field in RootField]: RootFields[Field] | null | undefined };

/**
 * Answers root fields of the schema, each by its name. The executor has filled in the schema's default values, so the
 * arguments are what the schema says. A server may hand its resolvers more than these.
 */
export type ResolverMap<More extends unknown[] = []> = {
  [Field in RootField]?: (
    args: RootArguments[Field],
    ...more: More
  ) => RootAnswers[Field] | Promise<RootAnswers[Field]>;
};
