// The rules of this project that no general tool knows: who may import whom, and which classes and tokens exist.
import { readdirSync, readFileSync } from 'node:fs';
import stylelint from 'stylelint';
import { findImportFaults } from './import-rules.mjs';
import { collectTokens, findUnknownClasses, findUnknownTokens } from './style-rules.mjs';

const files = new Map(
  readdirSync('src', { recursive: true })
    .filter((file) => /\.(tsx?|css)$/.test(file))
    .map((file) => [file.replaceAll('\\', '/'), readFileSync(`src/${file}`, 'utf8')]),
);
const tokens = collectTokens(files);
const hasDoor = (folder) => files.has(`${folder}/index.ts`);

const ownFaults = [...files].flatMap(([file, text]) =>
  [
    // The document's own styles also take tokens from the themes of the portal around it.
    ...(file.startsWith('page/templates/') ? [] : findUnknownTokens(text, tokens)),
    ...(file.endsWith('.css') ? [] : findImportFaults(file, text, hasDoor)),
    ...findUnknownClasses(file, text, files),
  ].map(({ offset, message }) => `src/${file}:${text.slice(0, offset).split('\n').length} ${message}`),
);
const { results } = await stylelint.lint({ files: 'src/**/*.css' });
const styleFaults = results.flatMap(({ source, warnings }) =>
  warnings.map(({ line, text }) => `${source.slice(process.cwd().length + 1)}:${line} ${text}`),
);

for (const fault of [...ownFaults, ...styleFaults]) console.log(fault);
process.exitCode = ownFaults.length + styleFaults.length ? 1 : 0;
