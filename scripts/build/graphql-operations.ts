import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { codegen } from '@graphql-codegen/core';
import * as typescriptOperations from '@graphql-codegen/typescript-operations';
import {
  buildASTSchema,
  type DefinitionNode,
  type DocumentNode,
  type FragmentDefinitionNode,
  type GraphQLSchema,
  isExecutableDefinitionNode,
  Kind,
  type OperationDefinitionNode,
  parse,
  print,
  type SelectionNode,
  Source,
  validate,
  visit,
  // The file by its name: the build would take the one beside it, whose schemas the code generator does not know.
} from 'graphql/index.js';
import { calendarSchema } from '../../src/config/graphql-schema/calendar-schema.ts';
import { printSchemaTypes } from './schema-types.ts';

/*
 * Every `name.graphql` in `src` gets a `name.generated.ts` beside it: each operation as a parsed document that knows
 * the types of its variables and its answer, checked against the schema of the calendar API. A file may also add to
 * the schema what only the page knows.
 *
 * A fragment that only spreads others is a list of them: an operation that spreads it gets them in its place.
 *
 * What a setting may leave out of an operation is marked `@optional`: the spread of a fragment, or a variable, which
 * takes its arguments along. Such an operation comes as a function that is told which of these parts there are.
 */

const sourceFolder = 'src';

/** The API declares its enumerations as plain scalars; their values are in the vocabulary. */
const vocabularyTypes = [
  'Access',
  'AccessInput',
  'AttendeeRole',
  'AttendeeStatus',
  'CalendarReactionStatus',
  'CalendarType',
  'DescType',
  'EventSource',
  'RecurrenceFreq',
  'RecurrenceRange',
  'ReminderType',
  'TutorialState',
  'WeekDayName',
];
const textTypes = [
  'Color',
  'ColorToken',
  'Cursor',
  'Date',
  'DayTime',
  'HolidayKind',
  'Time',
  'Timezone',
  'UID',
  'URL',
];
const scalars = Object.fromEntries([
  ...vocabularyTypes.map((name) => [name, `@/config#${name}`]),
  ['ReactionStatus', '@/config#AttendeeStatus'],
  ['RecurrenceRangeShort', '@/config#RecurrenceRange'],
  ...textTypes.map((name) => [name, 'string']),
  ['Coordinate', 'number'],
  ['Seconds', 'number'],
]);

const optionalMark = 'directive @optional on FRAGMENT_SPREAD | VARIABLE_DEFINITION';
const emptyDocument: DocumentNode = { kind: Kind.DOCUMENT, definitions: [] };

type Fragments = ReadonlyMap<string, FragmentDefinitionNode>;

/** Writes the files that have changed and gives their names: the types of the schema, then the operations. */
export async function writeGraphqlTypes(): Promise<string[]> {
  const changed = writeIfChanged('src/offline/backend/api/schema.generated.ts', printSchemaTypes());
  const files = findFiles().map((path) => ({ path, definitions: readDefinitions(path) }));
  const everything = files.flatMap(({ definitions }) => definitions);
  const additions = everything.filter((node) => !isExecutableDefinitionNode(node)).map(print);
  const schema = buildASTSchema(parse([calendarSchema, optionalMark, ...additions].join('\n')));
  checkDocuments(schema, everything.filter(isExecutableDefinitionNode));
  const fragments: Fragments = new Map(
    everything.flatMap((node) => (node.kind === Kind.FRAGMENT_DEFINITION ? [[node.name.value, node]] : [])),
  );

  for (const { path, definitions } of files) {
    const text = await generate(path, unfoldLists(definitions, fragments), schema, fragments);
    changed.push(...writeIfChanged(path.replace(/\.graphql$/, '.generated.ts'), text));
  }
  return changed;
}

/** All of them at once, so that a change of the schema names every place that it breaks. */
function checkDocuments(schema: GraphQLSchema, definitions: DefinitionNode[]): void {
  const errors = validate(schema, { kind: Kind.DOCUMENT, definitions });
  if (errors.length > 0) throw new Error(`The calendar API refuses these:\n\n${errors.join('\n\n')}`);
}

function writeIfChanged(path: string, text: string): string[] {
  if (existsSync(path) && readFileSync(path, 'utf8') === text) return [];
  writeFileSync(path, text);
  return [path];
}

function findFiles(): string[] {
  return readdirSync(sourceFolder, { recursive: true, encoding: 'utf8' })
    .filter((name) => name.endsWith('.graphql'))
    .map((name) => join(sourceFolder, name))
    .sort();
}

function readDefinitions(path: string): readonly DefinitionNode[] {
  return parse(new Source(readFileSync(path, 'utf8'), path)).definitions;
}

function unfoldLists(definitions: readonly DefinitionNode[], fragments: Fragments): DefinitionNode[] {
  const unfold = (node: SelectionNode): readonly SelectionNode[] => {
    const fragment = node.kind === Kind.FRAGMENT_SPREAD ? fragments.get(node.name.value) : undefined;
    const listed = fragment?.selectionSet.selections;
    return listed?.every(({ kind }) => kind === Kind.FRAGMENT_SPREAD) ? listed : [node];
  };
  return definitions.map((definition) =>
    visit(definition, {
      SelectionSet: (node) => ({ ...node, selections: node.selections.flatMap(unfold) }),
    }),
  );
}

async function generate(
  path: string,
  definitions: readonly DefinitionNode[],
  schema: GraphQLSchema,
  fragments: Fragments,
): Promise<string> {
  const operations = definitions
    .filter((node) => node.kind === Kind.OPERATION_DEFINITION)
    .map((node) => ({ node, fragments: findUsedFragments(node, fragments) }));
  const documents = new Set(operations.flatMap((operation) => [operation.node, ...operation.fragments]));
  const types = await codegen({
    filename: path,
    schema: emptyDocument,
    schemaAst: schema,
    documents: [{ location: path, document: parse([...documents].map(printForTypes).join('\n')) }],
    config: {
      scalars,
      namingConvention: 'keep',
      omitOperationSuffix: true,
      operationResultSuffix: 'Answer',
      useTypeImports: true,
    },
    plugins: [{ typescriptOperations: {} }],
    pluginMap: { typescriptOperations },
  });
  return `${[
    `// Made from ${path} by the build: change that file, not this one.`,
    "import { gql, type TypedDocumentNode } from '@apollo/client/core';",
    types.trim(),
    ...operations.map((operation) => printDocument(operation.node, operation.fragments)),
  ].join('\n\n')}\n`;
}

/** In the order in which they are spread. */
function findUsedFragments(
  node: OperationDefinitionNode | FragmentDefinitionNode,
  fragments: Fragments,
): Set<FragmentDefinitionNode> {
  const used = new Set<FragmentDefinitionNode>();
  visit(node, {
    FragmentSpread({ name }) {
      const fragment = fragments.get(name.value);
      if (!fragment) throw new Error(`There is no fragment "${name.value}"`);
      for (const found of [fragment, ...findUsedFragments(fragment, fragments)]) used.add(found);
    },
  });
  return used;
}

/** An optional part is an optional field of the answer, or a variable that need not be given. */
function printForTypes(node: OperationDefinitionNode | FragmentDefinitionNode): string {
  return print(node)
    .replaceAll(/(\.{3}\w+) @optional/g, '$1 @include(if: true)')
    .replaceAll(/!? @optional/g, '');
}

function printDocument(node: OperationDefinitionNode, fragments: Set<FragmentDefinitionNode>): string {
  const name = node.name?.value;
  if (!name) throw new Error('An operation needs a name');
  const type = `TypedDocumentNode<${name}Answer, ${name}Variables>`;

  const text = print(node);
  const parts = [...text.matchAll(/(?:\.{3}|\$)(\w+)(?:: \S+)? @optional/g)].flatMap(
    ([, part]) => part ?? [],
  );
  const definitions = [...fragments].map((fragment) => {
    const definition = `\n\n${print(fragment)}`;
    return parts.includes(fragment.name.value) ? printChoice(fragment.name.value, definition) : definition;
  });
  const document = `/* @__PURE__ */ gql(\`${markChoices(text, parts)}${definitions.join('')}\`)`;
  if (!parts.length) return `export const ${name}: ${type} = ${document};`;
  const argument = `parts: { ${parts.map((part) => `${part}: boolean`).join('; ')} }`;
  return `export function build${name}(${argument}): ${type} {\n  return ${document};\n}`;
}

function markChoices(text: string, parts: string[]): string {
  return parts.reduce(
    (result, part) =>
      result
        // The spread or the variable itself, then the arguments that take the variable.
        .replace(new RegExp(`,?\\s*(?:\\.{3}|\\$)${part}(?:: \\S+)? @optional`), (piece) =>
          printChoice(part, piece.replace(' @optional', '')),
        )
        .replaceAll(new RegExp(`,?\\s*\\w+: \\$${part}\\b`, 'g'), (piece) => printChoice(part, piece)),
    text,
  );
}

/** A piece of the document's text that is there only with its part. */
function printChoice(part: string, piece: string): string {
  return `\${parts.${part} ? ${JSON.stringify(piece)} : ''}`;
}
