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
  Source,
  visit,
  // The file by its name: the build would take the one beside it, whose schemas the code generator does not know.
} from 'graphql/index.js';
import { calendarSchema } from '../../src/config/graphql-schema/calendar-schema.ts';

/*
 * Every `name.graphql` in `src` gets a `name.generated.ts` beside it: each operation as a parsed document that knows
 * the types of its variables and its answer, checked against the schema of the calendar API. A file may also add to
 * the schema what only the page knows.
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

const emptyDocument: DocumentNode = { kind: Kind.DOCUMENT, definitions: [] };

type Fragments = ReadonlyMap<string, FragmentDefinitionNode>;

/** Writes the files that have changed and gives their names. */
export async function writeGraphqlOperations(): Promise<string[]> {
  const files = findFiles().map((path) => ({ path, definitions: readDefinitions(path) }));
  const everything = files.flatMap(({ definitions }) => definitions);
  const additions = everything.filter((node) => !isExecutableDefinitionNode(node)).map(print);
  const schema = buildASTSchema(parse([calendarSchema, ...additions].join('\n')));
  const fragments: Fragments = new Map(
    everything.flatMap((node) => (node.kind === Kind.FRAGMENT_DEFINITION ? [[node.name.value, node]] : [])),
  );

  const changed: string[] = [];
  for (const { path, definitions } of files) {
    const output = path.replace(/\.graphql$/, '.generated.ts');
    const text = await generate(path, definitions, schema, fragments);
    if (existsSync(output) && readFileSync(output, 'utf8') === text) continue;
    writeFileSync(output, text);
    changed.push(output);
  }
  return changed;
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
