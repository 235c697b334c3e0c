/** Where an error comes from. */
export const Tag = {
  /** The telemetry kit itself. */
  Core: 'core',
  Global: 'gl',
  /** The app's own reports. */
  Self: 'self',
  Async: 'async',
  /** Counted, but no fault. */
  Ignore: 'ign',
  Known: 'known',
  API: 'api',
  Shared: 'shr',
  /** Browser extensions and user scripts. */
  Ext: 'ext',
  /** Advertising, counters, embedded players. */
  ThirdParty: '3rd',
  RB: 'rb',
  /** No rule explains it. */
  Unknown: 'unk',
} as const;
export type Tag = (typeof Tag)[keyof typeof Tag];
