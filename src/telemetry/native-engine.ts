import {
  coreLoggerDispatchAPIError,
  coreLoggerDispatchError,
  coreLoggerDispatchIgnoredError,
  coreLoggerDispatchKnownError,
  coreLoggerDispatchRenderError,
  coreLoggerDispatchSelfError,
  getCoreLogger,
} from '@/foundation/page';
import { isLoggingError, rules, Tag } from './errors';
import { createLogEntry, createLogger, createScopeEntry, plexoLogger } from './logger';
import { initTracerSdk, TracerSDK } from './tracer';

/**
 * The kit as the native app's own script engine runs it, where no module loader and no page is. Scripts there find it
 * on the global object.
 */
Object.assign(globalThis, {
  telemetryKit: {
    plexoLogger,
    logger: plexoLogger,
    createLogger,
    createLogEntry,
    createScopeEntry,
    Tag,
    rules,
    isLoggingError,
    getCoreLogger,
    coreLoggerDispatchError,
    coreLoggerDispatchRenderError,
    coreLoggerDispatchSelfError,
    coreLoggerDispatchIgnoredError,
    coreLoggerDispatchAPIError,
    coreLoggerDispatchKnownError,
    initTracerSdk,
    TracerSDK,
  },
});
