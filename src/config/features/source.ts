/** Where a flag's value comes from. A later import of a name wins, whatever its source. */
export const Source = {
  /** The inline list of the page configuration, and the URL. */
  GetParam: 'getParam',
  /** The remote configuration. */
  Ostrel: 'ostrel',
  /** The configuration service and the page's defaults. */
  Livrac: 'livrac',
  Slot: 'slot',
  /** The page server's own configuration. */
  Manual: 'manual',
  BraldenAdmin: 'braldenAdmin',
} as const;
export type Source = (typeof Source)[keyof typeof Source];

const sources: ReadonlySet<unknown> = new Set(Object.values(Source));

export function isSource(value: unknown): value is Source {
  return sources.has(value);
}
