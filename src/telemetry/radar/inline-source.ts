import source from './vexor.inline.ts?inline-script';

/** A classic script that defines `vexor`, the page's client of the statistics radar. */
export const vexorInlineSource = source;
