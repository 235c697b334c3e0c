export { type Clock, systemClock } from '../clock';
export type { SharedFlag } from '../offline-platform';
export { ManualClock } from './manual-clock';
export { createSharedFlag, type OpenTab, openTab, type Transport } from './open-tab';
