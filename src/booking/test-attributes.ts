/**
 * Holds the ids by which tests find parts of the planner, and turns values into data attributes.
 * Both helpers return plain objects of strings, which a component spreads over its element beside
 * the other props.
 */
export const TEST_IDS = {
  planner: 'confrooms-planner',
  chip: (id: number) => `confrooms-chip-id-${id}`,
  chipCapacity: 'confrooms-chip-capacity',
  daysLimit: 'confrooms-chip-days-limit',
  daysLimitIcon: 'confrooms-icon-days-limit',
  officesSelect: 'offices-select',
  locationsSelect: 'locations-select',
  // The value is written as text, so null gives option-value-null.
  option: (value: unknown) => `option-value-${value}`,
  otherOffices: 'other-offices-button',
  overlapsError: 'confrooms-overlaps-error',
  nowLine: 'confrooms-timeline',
  timesheet: 'confrooms-timesheet',
  row: 'confrooms-timesheet-row',
  newBooking: 'confrooms-newbooking',
  meta: 'confroom-meta',
  metaTooltip: 'confroom-meta-tooltip',
  status: 'confroom-status',
  statusTooltip: 'confroom-status-tooltip',
  statusTime: 'confroom-status-tooltip-time',
  statusEmail: 'confroom-status-tooltip-email',
  statusCopyEmail: 'confroom-status-tooltip-copy-email-button',
} as const;

export function testIdAttribute(id: string | number) {
  return { 'data-test-id': String(id) };
}

/** False and 0 are written out; what is absent or empty is left off. */
export function dataAttributes(
  values: Readonly<Record<string, string | number | boolean | null | undefined>>,
): Record<string, string> {
  // A plain truthiness check would drop false and 0 too: { a: 0, b: '', c: false } becomes { a:
  // '0', c: 'false' }.
  const given = Object.entries(values).filter(
    ([, value]) => value !== undefined && value !== null && value !== '',
  );
  return Object.fromEntries(given.map(([name, value]) => [name, String(value)]));
}
