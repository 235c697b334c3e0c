interface ReactionAnswer {
  data?: Readonly<Record<string, unknown>> | null;
  errors?: readonly { path?: readonly (string | number)[] }[];
}

/** One request answers several calendars. Each has a field of its own in it, named by its position. */
export function getReactionField(position: number): string {
  return `reactCalendar${position}`;
}

/** Any of the calendars may fail alone. */
export function findRefused<Calendar>(
  calendars: readonly Calendar[],
  { data, errors = [] }: ReactionAnswer,
): Calendar[] {
  if (errors.length === 0) return [];
  return calendars.filter((_calendar, position) => {
    const field = getReactionField(position);
    return !data?.[field] || errors.some(({ path }) => path?.[0] === field);
  });
}
