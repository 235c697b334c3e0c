export { getRequirePaths } from './require-paths';
export { isSharedCalendarTokenMode } from './shared-calendar-token-mode';
export { consumeSharedStatusParam, type SharedStatus } from './shared-status-param';
