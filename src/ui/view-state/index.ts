export { dayInSight } from './day-in-sight';
export { pathOfRoot, setTouchViewModeToStorage, useTouchViewMode } from './touch-view-mode';
export { useClock } from './use-clock';
export { useDeviceClock } from './use-device-clock';
export { useToday } from './use-today';
export { toUserZoneIfEnabled, toZonedDate } from './user-zone';
export { useViewContext } from './view-context';
export {
  getDayInterval,
  getDaysInterval,
  getMoments,
  getVisibleInterval,
  INTERVAL_HALF_WIDTH_DAYS,
} from './view-intervals';
export { getViewLocation, useNavigateToView } from './view-location';
export { useViewStateFromPath, useViewStateFromPathWithSync, type ViewState } from './view-state-from-path';
