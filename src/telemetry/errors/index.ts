export { isLoggingError, rules } from './foreign-errors';
export { interceptRuntimeErrors } from './intercept-runtime-errors';
export { Tag } from './tag';
