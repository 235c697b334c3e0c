import type { DocumentNode } from 'graphql';
import { isArray } from '@/foundation/guards';
import { OFFLINE_OPERATIONS, STUBBED_FIELDS, STUBBED_OPERATIONS } from './operation-lists';

interface NamedOperation {
  operationName: string;
  query: DocumentNode;
}

const offlineOperations: ReadonlySet<string> = new Set(OFFLINE_OPERATIONS);
const stubbedFields: ReadonlySet<string> = new Set(STUBBED_FIELDS);

/** A single value is a list of itself. */
export function inList<T>(value: T, list: T | readonly T[] | ReadonlySet<T>): boolean {
  if (list instanceof Set) return list.has(value);
  return isArray(list) ? list.includes(value) : list === value;
}

function intersectSets<T>(first: ReadonlySet<T>, second: ReadonlySet<T>): Set<T> {
  const [larger, smaller] = first.size > second.size ? [first, second] : [second, first];
  return new Set([...larger].filter((member) => smaller.has(member)));
}

/** The names of the fields that stand at the top of a document's operations and fragments. */
export function collectRootFields(source: DocumentNode | Pick<NamedOperation, 'query'>): Set<string> {
  const { definitions } = 'query' in source ? source.query : source;
  const names = definitions.flatMap((definition) => {
    if (definition.kind !== 'OperationDefinition' && definition.kind !== 'FragmentDefinition') return [];
    return definition.selectionSet.selections.flatMap((selection) =>
      selection.kind === 'Field' ? [selection.name.value] : [],
    );
  });
  return new Set(names);
}

export function isOfflineOperation(name: string): boolean {
  return offlineOperations.has(name);
}

/** Whatever its name, an operation with such a field has no local answer worth showing. */
export function isStubbedOperation({ operationName, query }: NamedOperation): boolean {
  return (
    STUBBED_OPERATIONS.includes(operationName) ||
    intersectSets(collectRootFields(query), stubbedFields).size > 0
  );
}

/** The same of a query that a screen watches. */
export function isStubbedQuery({ queryName, query }: { queryName?: string; query: DocumentNode }): boolean {
  return isStubbedOperation({ operationName: queryName ?? '', query });
}
