import type { CSSProperties } from 'react';

/** An inline style that also sets custom properties for the style sheet. */
export type StyleWithVariables = CSSProperties & Record<`--${string}`, string | number | undefined>;
