export { isSharedCalendarTokenMode } from './shared-calendar-token-mode';
export { consumeSharedStatusParam } from './shared-status-param';
