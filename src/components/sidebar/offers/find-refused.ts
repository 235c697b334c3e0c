interface ReactionAnswer {
  data?: Readonly<Record<string, unknown>> | null;
  errors?: readonly { path?: readonly (string | number)[] }[];
}

/** One request answers several calendars, each under an alias with its position; any of them may fail alone. */
export function findRefused<Calendar>(
  calendars: readonly Calendar[],
  { data, errors = [] }: ReactionAnswer,
): Calendar[] {
  if (errors.length === 0) return [];
  return calendars.filter((_calendar, position) => {
    const alias = `reactCalendar${position}`;
    return !data?.[alias] || errors.some(({ path }) => path?.[0] === alias);
  });
}
