// Writes the `*.generated.ts` and the front door: takes the listed drawings out of the open icon set.
import { readFileSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { controlIcons, fileIcons, screenIcons } from './icon-list.mjs';

const GRID = 24;
const here = (path) => fileURLToPath(new URL(path, import.meta.url));

function readLines(name) {
  const svg = readFileSync(here(`../../../node_modules/lucide-static/icons/${name}.svg`), 'utf8');
  const [, content] = svg.match(/<svg[^>]*>([\s\S]*)<\/svg>/);
  return content.replace(/\s*\n\s*/g, '').replace(/ \/>/g, '/>');
}

/** Fits the square of the drawing into the icon's box; thin lines of small icons are drawn a little bolder. */
function fit(width, height) {
  if (width === GRID && height === GRID) return '';
  const scale = Number((width / GRID).toFixed(4));
  const shift = (height - width) / 2;
  const strokeWidth = width < GRID ? 2 : 1.8;
  const move = shift ? `translate(0 ${shift}) ` : '';
  return `transform="${move}scale(${scale})" stroke-width="${strokeWidth}"`;
}

function define({ name, id, lines, from, width = Number(id.match(/\d+$/)[0]), height = width }) {
  const box = fit(width, height);
  const size = box ? `, ${width}, ${height}, '${box}'` : '';
  return `export const ${name} = /*#__PURE__*/ defineLineIcon('${name}', '${id}', '${lines ?? readLines(from)}'${size});`;
}

const toId = (name) => `${name.replace(/\B[A-Z]/g, '_$&').toLowerCase()}_24`;
const toIcons = (drawings) =>
  Object.entries(drawings).map(([name, from]) => ({ name: `Icon24${name}`, id: toId(name), from }));

/** Gives the module's line of the front door. */
function writeModule(module, icons) {
  const text = `// Written by build-icons.mjs. Drawings: Lucide Icons and Contributors, ISC licence (see LICENSE beside this file).
import { defineLineIcon } from './define-sprite-icon';

${icons.map(define).join('\n')}
`;
  writeFileSync(here(`./${module}.ts`), text);
  const names = icons.map(({ name }) => `  ${name},\n`).sort();
  return `export {\n${names.join('')}} from './${module}';\n`;
}

writeFileSync(
  here('./index.ts'),
  writeModule('file-icons.generated', toIcons(fileIcons)) +
    writeModule('icons.generated', [...controlIcons, ...toIcons(screenIcons)]),
);
