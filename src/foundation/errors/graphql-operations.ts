import { hasKey } from '@/foundation/guards';

interface DefinitionLike {
  readonly kind: string;
  readonly operation?: string;
  readonly name?: { readonly value: string };
}

/** As much of a parsed GraphQL document as is looked at here. */
export interface DocumentLike {
  readonly definitions: readonly DefinitionLike[];
}

export function isMutationDocument(document: DocumentLike): boolean {
  return document.definitions.some((definition) => definition.operation === 'mutation');
}

export function isMutationOperation(operation: { readonly query: DocumentLike }): boolean {
  return isMutationDocument(operation.query);
}

export function hasResultErrors(result: {
  readonly errors?: readonly unknown[] | null;
  readonly data?: unknown;
}): boolean {
  return Boolean(result.errors?.length) || !result.data;
}

/** What to spread into a GraphQL request's context so that the signal reaches its fetch. */
export function withAbortSignal(source?: AbortSignal | AbortController | null): {
  fetchOptions?: { signal: AbortSignal };
} {
  if (!source) return {};
  return { fetchOptions: { signal: hasKey(source, 'signal') ? source.signal : source } };
}

export function getOperationName(document: DocumentLike): string {
  const first = document.definitions[0];
  return (first?.kind === 'OperationDefinition' && first.name?.value) || 'unknown';
}
