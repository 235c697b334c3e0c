/** The keys of the page maps, from which the framework makes the routes. The server and the page must agree on them. */
export const PageFile = {
  INDEX: './index.tsx',
  /** Every other path shows the calendar too: its own router reads the address. */
  ANY_PATH: './[...path].tsx',
  SHARED_CALENDAR: './shared-calendar/[token].tsx',
  BUILD_INFO: './build-info.ts',
  SLOT: './themes/[slot].ts',
} as const;
