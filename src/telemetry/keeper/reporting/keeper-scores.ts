/** Bounds in milliseconds for "good", "moderate" and "needs-imp". */
const KEEPER_SCORES: Readonly<Partial<Record<string, readonly number[]>>> = {
  latency: [30, 60, 120],
  route: [200, 400, 800],
  'route:cached': [100, 300, 600],
  page: [100, 200, 300],
  'page:frag': [30, 60, 120],
  'page:json': [20, 30, 60],
  'inline:code': [100, 200, 300],
  fetch: [500, 1000, 2000],
  'fetch:fast': [100, 200, 300],
  'app:load': [300, 600, 900],
  'app:init': [150, 300, 600],
  'app:render': [300, 600, 800],
  'app:ready': [1500, 2500, 3500],
  'js:bundle': [200, 400, 800],
  'js:bundle:m': [1000, 3000, 7000],
  'js:bundle:l': [2000, 5000, 10000],
  'css:bundle': [150, 300, 450],
  'css:bundle:l': [300, 600, 800],
  'srv:resp': [200, 400, 800],
  'biz:adv:await': [2000, 3000, 4000],
};

/**
 * In the order of the bounds; the number of labels is also the number of bounds that a score must
 * have.
 */
const SCORE_LABELS = ['good', 'moderate', 'needs-imp'];

/** The label of a duration, or nothing without three bounds. */
export function getScoreLabel(
  duration: number,
  score: string | readonly number[] | undefined,
  skipPoor = false,
): string | undefined {
  // A string is looked up in the table, where an unknown name gives undefined; a list is used as
  // it stands.
  const bounds = typeof score === 'string' ? KEEPER_SCORES[score] : score;
  if (bounds?.length !== SCORE_LABELS.length) return undefined;
  // Bounds are inclusive. For `fetch`, 700 is above 500 but within 1000, so "moderate"; 2500
  // passes all three, `findIndex` gives -1, and the label is "poor", or "needs-imp" with
  // `skipPoor`.
  return SCORE_LABELS[bounds.findIndex((bound) => duration <= bound)] ?? (skipPoor ? 'needs-imp' : 'poor');
}
