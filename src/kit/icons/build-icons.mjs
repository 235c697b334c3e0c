// Writes `icons.generated.ts` and the front door: takes the listed drawings out of the open icon set.
import { readFileSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { controlIcons, screenIcons } from './icon-list.mjs';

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
const icons = [
  ...controlIcons,
  ...Object.entries(screenIcons).map(([name, from]) => ({ name: `Icon24${name}`, id: toId(name), from })),
];

const text = `// Written by build-icons.mjs. Drawings: Lucide Icons and Contributors, ISC licence (see LICENSE beside this file).
import { defineLineIcon } from './define-sprite-icon';

${icons.map(define).join('\n')}
`;
writeFileSync(here('./icons.generated.ts'), text);

const names = icons.map(({ name }) => `  ${name},\n`).sort();
writeFileSync(here('./index.ts'), `export {\n${names.join('')}} from './icons.generated';\n`);
