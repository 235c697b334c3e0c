/**
 * Draws the pictures of the sample letters as SVG text, so no image files are needed. A name
 * selects four colours, which fill one fixed scene painted from back to front.
 */
const landscapes: Readonly<Record<string, readonly [sky: string, sun: string, far: string, near: string]>> = {
  lake: ['#cfe6ff', '#fff3c4', '#7fb69b', '#4f8fd6'],
  hills: ['#ffd9b8', '#ff9d6b', '#c9829b', '#7d5a96'],
  night: ['#1e2a52', '#f4f1de', '#33457c', '#141c38'],
};

/** Wider than any phone. Nothing for a name that the letter does not have. */
export function drawLandscape(name: string): string | undefined {
  // A plain lookup would also find inherited names such as `toString`, so just the table's own
  // keys are let through.
  if (!Object.hasOwn(landscapes, name)) return undefined;
  const [sky, sun, far, near] = landscapes[name] ?? [];
  return `<svg xmlns="http://www.w3.org/2000/svg" width="600" height="280" viewBox="0 0 600 280">
    <path d="M0 0h600v280H0z" fill="${sky}"/><circle cx="450" cy="84" r="38" fill="${sun}"/>
    <path d="M0 190q110-110 230-30t370-30v150H0z" fill="${far}"/>
    <path d="M0 232q160-50 320-14t280-12v74H0z" fill="${near}"/></svg>`;
}

/**
 * Three dots on a rounded bar; without width and height, its size is left to the place that shows
 * it.
 */
export const quoteButton = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 24" fill="#5d6675">
  <rect width="40" height="24" rx="12" fill="#e8ebf1"/>
  <circle cx="12" cy="12" r="2"/><circle cx="20" cy="12" r="2"/><circle cx="28" cy="12" r="2"/></svg>`;
