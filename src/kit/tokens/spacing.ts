/* The spacing scale in pixels; style sheets find the same steps as "--kesto--x1" and so on. */

/** @public */
export const x025 = 1;
/** @public */
export const x05 = 2;
export const x1 = 4;
/** @public */
export const x2 = 8;
export const x3 = 12;
export const x4 = 16;
export const x5 = 20;
/** @public */
export const x6 = 24;
