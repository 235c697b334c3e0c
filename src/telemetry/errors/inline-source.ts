import source from './error-logger.inline.ts?inline-script';

/** A classic script that defines `coreLogger`, the page's catcher of errors. */
export const coreLoggerInlineSource = source;
