export { getCurrentUserEmail, getEmailScopedKey, rememberCurrentUserEmail } from './current-user-email';
export { getOrigin } from './get-origin';
export {
  getDefaultPlanner,
  HAS_INTRANET_FORM,
  isPlannerSwitchAvailable,
  PlannerVersion,
  plannerChoice,
  plannerSwitchState,
  requestSwitch,
  selectActivePlanner,
  selectPendingPlannerOpen,
  usePlannerSwitch,
} from './planner-switch';
export { scopedLocalStorage } from './scoped-local-storage';
export { type User, UserService } from './user-service';
export { getNonWorkingDays, toWeekdayIndexes, WEEKDAY_INDEX } from './working-days';
