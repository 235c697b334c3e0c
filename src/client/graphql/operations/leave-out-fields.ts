/*
 * Removes top-level fields from a document's operations, and then the variable definitions that
 * only those fields needed.
 */
import { print } from '@apollo/client/utilities';
import { type DocumentNode, Kind, type OperationDefinitionNode } from 'graphql';

/** By the names that an operation gives them. The server refuses a variable that nothing uses: these go, too. */
export function leaveOutFields(document: DocumentNode, names: readonly string[]): DocumentNode {
  if (names.length === 0) return document;
  const shorten = (operation: OperationDefinitionNode): OperationDefinitionNode => {
    // Only an alias counts: for the name "a", `a: events` goes, while a plain `events` stays
    // whatever the names are.
    const selections = operation.selectionSet.selections.filter(
      (field) => field.kind !== Kind.FIELD || !names.includes(field.alias?.value ?? ''),
    );
    const selectionSet = { ...operation.selectionSet, selections };
    // Searching the printed text also finds variables in nested fields and arguments. If `$from`
    // stood only in a removed field, it is not found here and its definition goes.
    const used: readonly string[] = print(selectionSet).match(/\$\w+/g) ?? [];
    const variableDefinitions = operation.variableDefinitions?.filter(({ variable }) =>
      used.includes(`$${variable.name.value}`),
    );
    return { ...operation, selectionSet, variableDefinitions };
  };
  const definitions = document.definitions.map((definition) =>
    definition.kind === Kind.OPERATION_DEFINITION ? shorten(definition) : definition,
  );
  return { ...document, definitions };
}
