import { readFileSync } from 'node:fs';
import { type ESTree, type Plugin, parseSync } from 'vite';

/** Long, flat lists of which each screen needs a few entries. */
export const LISTS =
  /src\/(?:config\/constants|kit\/icons\/icons\.generated|client\/.*\.generated|.*\b(?:test-ids|modal-ids|statistic-names))\.ts/;
const ENTRY = /^(.*\.ts)\?entry=([\w&]*)$/;
/** Ends the name of the module that has the members of a record as its exports. */
const MEMBERS = '&members';

/**
 * A bundle takes a module whole, with all that any screen uses of it. So each entry of these lists is made a module of
 * its own, and the first view loads neither the settings of the room planner nor the icons of the editor.
 */
export function splitLists(): Plugin {
  const lists = new Map<string, Map<string, string>>();
  return {
    name: 'calendar:split-lists',
    apply: 'build',
    enforce: 'pre',
    applyToEnvironment: ({ name }) => name === 'client',
    resolveId: { filter: { id: ENTRY }, handler: (id) => id },
    load: {
      filter: { id: LISTS },
      handler(id) {
        const [, file = id, name] = ENTRY.exec(id) ?? [];
        const entries = lists.get(file) ?? split(file);
        lists.set(file, entries);
        if (name !== undefined) return { code: entries.get(name) ?? '', moduleSideEffects: name === '' };
        const names = [...entries.keys()].filter((entry) => entry && !entry.endsWith(MEMBERS));
        return names.map((entry) => `export { ${entry} } from '${file}?entry=${entry}';`).join('\n');
      },
    },
  };
}

/** The code of each entry by its name. What is no constant runs before all of them, under the empty name. */
function split(file: string): Map<string, string> {
  const source = readFileSync(file, 'utf8');
  const imports: string[] = [];
  const aliases = new Map<string, string>();
  const statements = new Map([['', '']]);
  for (const node of parseSync(file, source).program.body) {
    const text = source.slice(node.start, node.end);
    const declaration = node.type === 'ExportNamedDeclaration' ? node.declaration : node;
    if (node.type === 'ImportDeclaration') imports.push(text);
    else if (declaration?.type === 'FunctionDeclaration' && declaration.id)
      statements.set(declaration.id.name, text.replace(/^function/, 'export function'));
    else if (declaration?.type !== 'VariableDeclaration')
      statements.set('', `${statements.get('')}${text}\n`);
    else {
      // One statement may take a record apart: the other names then come from the module of the first.
      const [first = '', ...others] = declaration.declarations.flatMap(({ id }) => getBoundNames(id));
      const members = getMembers(source, declaration.declarations[0]?.init);
      if (members) aliases.set(first, `${first}${MEMBERS}`);
      statements.set(aliases.get(first) ?? first, members ?? text.replace(/^const/, 'export const'));
      for (const name of others) aliases.set(name, first);
    }
  }
  const toImport = (name: string) => {
    const entry = aliases.get(name) ?? name;
    return `${entry.endsWith(MEMBERS) ? `* as ${name}` : `{ ${name} }`} from '${file}?entry=${entry}';`;
  };
  const entries = [...statements].map(([name, text]): [string, string] => {
    const words = new Set(text.match(/(?<![^.]\.|['-])\b\w+\b(?!['-])/g));
    const used = [...words].filter(
      (word) => (statements.has(word) || aliases.has(word)) && (aliases.get(word) ?? word) !== name,
    );
    const before = name ? [`import '${file}?entry=';`] : [];
    return [
      name,
      [...imports, ...before, ...used.map((word) => `import ${toImport(word)}`), text].join('\n'),
    ];
  });
  return new Map([
    ...entries,
    ...[...aliases.keys()].map((name): [string, string] => [name, `export ${toImport(name)}`]),
  ]);
}

/** The members of a record of fixed values, each an export of its own: the bundler leaves out those that nobody reads. */
function getMembers(source: string, value: ESTree.Expression | null | undefined): string | null {
  if (value?.type !== 'TSAsExpression' || value.expression.type !== 'ObjectExpression') return null;
  const members = value.expression.properties.map((member) => {
    if (member.type !== 'Property' || member.key.type !== 'Identifier') return null;
    if (member.value.type !== 'Literal' && member.value.type !== 'ArrowFunctionExpression') return null;
    const { name } = member.key;
    // It may be a word of the language, or stand for something else in the file.
    return `const $${name} = ${source.slice(member.value.start, member.value.end)}; export { $${name} as ${name} };`;
  });
  return members.includes(null) ? null : members.join('\n');
}

function getBoundNames(pattern: ESTree.Node): string[] {
  if (pattern.type === 'Identifier') return [pattern.name];
  if (pattern.type !== 'ObjectPattern') throw new Error(`A list cannot be split at a ${pattern.type}`);
  return pattern.properties.flatMap((member) =>
    getBoundNames(member.type === 'Property' ? member.value : member),
  );
}
