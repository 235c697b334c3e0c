/*
 * Creates the logger as the script runs and publishes it as `coreLogger`; without an early
 * capture, `init` is left to the page.
 */
import { getPageGlobal } from '@/foundation/page';
import { createCoreLogger, type EarlyCapture } from './core-logger';

const early = getPageGlobal('__ASYNC_CORE_LOGGER__');

function isEarlyCapture(value: unknown): value is EarlyCapture {
  return Array.isArray(value);
}

const capture = isEarlyCapture(early) ? early : undefined;
const coreLogger = createCoreLogger(capture);
Object.assign(globalThis, { coreLogger });
if (capture) coreLogger.init(capture.opts);
