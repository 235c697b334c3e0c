/*
 * Builds one operation out of two by appending the selections and variables of the second document
 * to the operation of the first.
 */
import type { DocumentNode } from '@apollo/client/core';
import { getMainDefinition } from '@apollo/client/utilities';
import { Kind } from 'graphql';

/** The server does in one go what both say, and in this order. */
export function joinOperations(first: DocumentNode, second: DocumentNode): DocumentNode {
  // Only the main definition is taken over: fragments that it spreads must already be in the first
  // document, and variable names must differ.
  const added = getMainDefinition(second);
  const addedVariables = 'variableDefinitions' in added ? (added.variableDefinitions ?? []) : [];
  const definitions = first.definitions.map((definition) => {
    if (definition.kind !== Kind.OPERATION_DEFINITION) return definition;
    const { selectionSet, variableDefinitions = [] } = definition;
    const selections = [...selectionSet.selections, ...added.selectionSet.selections];
    return {
      ...definition,
      variableDefinitions: [...variableDefinitions, ...addedVariables],
      selectionSet: { ...selectionSet, selections },
    };
  });
  return { ...first, definitions };
}
