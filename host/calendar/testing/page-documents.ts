/*
 * Collects the page's GraphQL files into one document and prints each named operation as a text
 * that can be sent alone. Joining the files first lets an operation use a fragment from another
 * file.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import {
  type DocumentNode,
  type FragmentDefinitionNode,
  Kind,
  type OperationDefinitionNode,
  parse,
  print,
  visit,
} from 'graphql';

const folder = 'src/client/graphql/documents';

/**
 * Follows spreads through nested fragments. All levels share one map, so a fragment used twice is
 * listed once.
 */
function findFragments(
  node: OperationDefinitionNode | FragmentDefinitionNode,
  fragments: ReadonlyMap<string, FragmentDefinitionNode>,
  found = new Map<string, FragmentDefinitionNode>(),
): FragmentDefinitionNode[] {
  visit(node, {
    FragmentSpread({ name }) {
      const fragment = fragments.get(name.value);
      // Entries are added before descending, so fragments that refer to each other cannot recurse
      // forever.
      if (!fragment || found.has(name.value)) return;
      found.set(name.value, fragment);
      findFragments(fragment, fragments, found);
    },
  });
  return [...found.values()];
}

/** The operations that the page sends to the calendar API, in their fullest form, by name. */
export function readPageDocuments(): Map<string, string> {
  const texts = readdirSync(folder)
    .filter((file) => file.endsWith('.graphql'))
    .map((file) => readFileSync(join(folder, file), 'utf8'))
    // Some go to other services.
    .filter((text) => !text.includes('@rest'));
  // Without the directive, the fields it marked are always asked for.
  const document: DocumentNode = parse(texts.join('\n').replaceAll(' @optional', ''));
  const fragments = new Map(
    document.definitions.flatMap((definition) =>
      definition.kind === Kind.FRAGMENT_DEFINITION ? [[definition.name.value, definition] as const] : [],
    ),
  );
  return new Map(
    document.definitions.flatMap((definition) => {
      // Operations without a name have no key and are left out.
      if (definition.kind !== Kind.OPERATION_DEFINITION || !definition.name) return [];
      const definitions = [definition, ...findFragments(definition, fragments)];
      return [[definition.name.value, print({ kind: Kind.DOCUMENT, definitions })] as const];
    }),
  );
}
