import source from './tracer.inline.ts?inline-script';

/** A classic script that defines `initTracer`. It runs before any bundle. */
export const tracerInlineSource = source;
