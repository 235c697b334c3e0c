/**
 * Names the two appearances and the layouts that theme settings refer to.
 */
export const ThemeAppearance = { light: 'light', dark: 'dark' } as const;
export type ThemeAppearance = (typeof ThemeAppearance)[keyof typeof ThemeAppearance];

/** @public */
export const ThemeLayout = { touch: 'touch', desktopS: 'desktopS' } as const;
