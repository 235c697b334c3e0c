/**
 * Answers root fields of the schema, each by its name. The executor has filled in the schema's default values, so the
 * arguments are what the schema says.
 */
// biome-ignore lint/suspicious/noExplicitAny: each field has arguments of its own.
export type ResolverMap = Record<string, (args: any) => unknown>;
