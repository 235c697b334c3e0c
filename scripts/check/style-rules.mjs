import { posix } from 'node:path';

const TOKEN = /--kesto[\w-]+/g;

/**
 * Tokens that something gives a value: a style sheet, or a script by their name in quotation marks.
 * @param {Map<string, string>} files
 */
export function collectTokens(files) {
  const given = /(--kesto[\w-]+)(?=['"]?\s*:|['"],)/g;
  return new Set([...files.values()].flatMap((text) => text.match(given) ?? []));
}

/** A browser drops a declaration with an unknown token without a word. */
export function findUnknownTokens(text, tokens) {
  return [...text.matchAll(new RegExp(`(?<=var\\(\\s*)${TOKEN.source}(?=\\s*[,)])`, 'g'))]
    .filter(([token]) => !tokens.has(token))
    .map(({ 0: token, index }) => ({ offset: index, message: `${token} is no token: see src/kit/tokens` }));
}

/** A class that its style module lacks is `undefined`, and the element goes without. */
export function findUnknownClasses(file, text, files) {
  return [...text.matchAll(/^import (\w+) from '(.+\.module\.css)';/gm)].flatMap(([, name, request]) => {
    const path = request.startsWith('@/') ? request.slice(2) : posix.join(posix.dirname(file), request);
    const rules = files.get(path)?.replace(/\/\*.*?\*\//gs, '');
    const classes = new Set(rules?.match(/(?<=\.|@keyframes )[a-zA-Z_][\w-]*/g));
    return [...text.matchAll(new RegExp(`(?<![\\w./-])${name}(?:\\.|\\[')([\\w-]+)`, 'g'))]
      .filter(([, used]) => !classes.has(used))
      .map(({ 1: used, index }) => ({ offset: index, message: `${request} has no class "${used}"` }));
  });
}
