export { useHasInboxEvents } from './use-has-inbox-events';
export { useInbox } from './use-inbox';
export { useInboxBadgeCount } from './use-inbox-badge-count';
