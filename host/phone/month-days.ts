/** The weeks from the one of the 1st to the one of the last day, Monday first. */
export function getMonthDays(month: Date): Date[] {
  const year = month.getFullYear();
  const index = month.getMonth();
  const daysBefore = (new Date(year, index, 1).getDay() + 6) % 7;
  const length = new Date(year, index + 1, 0).getDate();
  const count = Math.ceil((daysBefore + length) / 7) * 7;
  return Array.from({ length: count }, (_, day) => new Date(year, index, day + 1 - daysBefore));
}

export function isSameDay(a: Date, b: Date): boolean {
  return a.toDateString() === b.toDateString();
}
