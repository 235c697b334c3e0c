// Runs one bundled measurement and prints its results as a table for each group.
import { pathToFileURL } from 'node:url';

const { run } = await import(pathToFileURL(process.argv[2]).href);
const results = await run();

// A Set keeps insertion order, so the groups print in the order in which they first appear.
for (const group of new Set(results.map((result) => result.group))) {
  const rows = results
    .filter((result) => result.group === group)
    .map(({ name, medianMs, ratio, note = '' }) => [name, formatTime(medianMs), formatRatio(ratio), note]);
  // The note comes last in its row and needs no width.
  const widths = [0, 1, 2].map((column) => Math.max(...rows.map((row) => row[column].length)));
  console.log(`  ${group}`);
  for (const [name, time, ratio, note] of rows) {
    const cells = [name.padEnd(widths[0]), time.padStart(widths[1]), ratio.padStart(widths[2]), note];
    console.log(`    ${cells.join('   ').trimEnd()}`);
  }
}

function formatTime(ms) {
  if (Number.isNaN(ms)) return '';
  // The space after "s" makes the unit as wide as "ms", so right-aligned digits stay in line: 1500
  // gives "1.50 s ", 0.25 gives "250.00 µs".
  if (ms >= 1000) return `${(ms / 1000).toFixed(2)} s `;
  return ms >= 1 ? `${ms.toFixed(2)} ms` : `${(ms * 1000).toFixed(2)} µs`;
}

function formatRatio(ratio) {
  return ratio === undefined ? '' : `${ratio.toFixed(2)} ×`;
}
