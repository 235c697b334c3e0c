export { type Clock, systemClock } from '../clock';
export type { SharedFlag } from '../offline-platform';
export { adoptChanges } from '../queue/adopt-changes';
export { ManualClock } from './manual-clock';
export { createSharedFlag, type OpenTab, openTab, type Transport } from './open-tab';
