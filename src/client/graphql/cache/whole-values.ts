import type { DocumentNode, FieldPolicy } from '@apollo/client/core';
import type { FieldNode, SelectionNode, SelectionSetNode } from 'graphql';
import { getOrCreate } from '@/foundation/functions';
import { isArray, isObject } from '@/foundation/guards';

/** The lists and records of an event in which nothing has a key or a policy of its own. */
export const wholeFields = [
  'attendeesConnection',
  'reminders',
  'recurrence',
  'organizer',
  'location',
  'attaches',
];

const foldedDocuments = new WeakMap<DocumentNode, DocumentNode>();
const foldedSelections = new WeakMap<FieldNode, SelectionSetNode>();

/**
 * The document for reading: in the fragments of an event, the whole fields have no selection. `readWhole` picks
 * their members instead, many times faster than the cache, which looks for a policy and a key at each of them.
 */
export function foldWholeFields(document: DocumentNode): DocumentNode {
  return getOrCreate(foldedDocuments, document, () => ({
    ...document,
    definitions: document.definitions.map((definition) => {
      if (definition.kind !== 'FragmentDefinition' || definition.typeCondition.name.value !== 'Event')
        return definition;
      const { selectionSet } = definition;
      return {
        ...definition,
        selectionSet: { ...selectionSet, selections: selectionSet.selections.map(fold) },
      };
    }),
  }));
}

function fold(selection: SelectionNode): SelectionNode {
  if (selection.kind !== 'Field' || !wholeFields.includes(selection.name.value)) return selection;
  const { selectionSet, ...field } = selection;
  if (!selectionSet?.selections.every(isPlainField)) return selection;
  foldedSelections.set(field, selectionSet);
  return field;
}

/** Answered under the name that it is stored under, and so is everything in it. */
export function isPlainField(selection: SelectionNode): boolean {
  return (
    selection.kind === 'Field' &&
    !(selection.alias || selection.arguments?.length || selection.directives?.length) &&
    (selection.selectionSet?.selections.every(isPlainField) ?? true)
  );
}

/** The policy of a whole field: another query may have stored more of it than is asked for now, or less. */
export function readWhole(policy: FieldPolicy = {}): FieldPolicy {
  return {
    ...policy,
    read(stored, options) {
      const value: unknown = policy.read ? policy.read(stored, options) : stored;
      return select(value, options.field ? foldedSelections.get(options.field) : undefined);
    },
  };
}

/** Nothing when any of the selected fields is missing. */
export function select(value: unknown, selectionSet: SelectionSetNode | undefined): unknown {
  if (!selectionSet || !isObject(value)) return value;
  if (isArray(value)) {
    const items = value.map((item) => select(item, selectionSet));
    return items.includes(undefined) ? undefined : items;
  }
  const selected: Record<string, unknown> = value.__typename ? { __typename: value.__typename } : {};
  for (const field of selectionSet.selections) {
    if (field.kind !== 'Field' || field.name.value === '__typename') continue;
    const member = select(value[field.name.value], field.selectionSet);
    if (member === undefined) return undefined;
    selected[field.name.value] = member;
  }
  return selected;
}
