const BUDGET = 40;
const CALENDAR_SHARE = Math.round(BUDGET / 3);
/** No more of a word than this is not worth showing. */
const SHORTEST_STUMP = 2;

function shorten(text: string, budget: number): string {
  if (text.length <= budget) return text;
  const kept = text.slice(0, budget);
  const lastBlank = kept.lastIndexOf(' ');
  const endsInStump = text[budget] !== ' ' && lastBlank >= 0 && kept.length - lastBlank - 1 <= SHORTEST_STUMP;
  return `${endsInStump ? kept.slice(0, lastBlank) : kept}...`;
}

/** Shares the room of one warning between an event's title and its calendar's, which is empty when not shown. */
export function fitIntersectingTitles(
  title: string,
  calendarTitle: string,
): { title: string; calendarTitle: string } {
  const calendarBudget = Math.min(CALENDAR_SHARE, calendarTitle.length);
  const titleBudget = Math.min(BUDGET - calendarBudget, title.length);
  return { title: shorten(title, titleBudget), calendarTitle: shorten(calendarTitle, BUDGET - titleBudget) };
}
