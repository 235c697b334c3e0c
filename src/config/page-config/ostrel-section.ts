/** Sections of the remote configuration that the native side injects. */
export const OstrelSection = {
  SEGMENTS: 'segments',
  VERSION: 'version',
  CONFIG: 'config',
  SHORT_SEGMENTS: 'short_segments',
} as const;
export type OstrelSection = (typeof OstrelSection)[keyof typeof OstrelSection];
