/*
 * Decides which of two meeting-room planners is active, remembers the user's choice and signals
 * that a planner is to be opened. A switch first changes the shared state and then stores the
 * choice; the stored choice in turn feeds `activePlanner` through a subscription. A planner that
 * cannot stay active is only put into `pendingOpen`, and the active one is left as it was.
 * Components read and switch through the hook.
 */
import { EventSource } from '@/config';
import {
  CONFROOMS_USING_CALENDAR_FORM,
  IS_CONF_ROOM_BOOKING_ENABLED,
  IS_CONF_ROOM_BOOKING_FORM_ENABLED,
  IS_CORP_USER,
  IS_IFRAME_IN_SILVANO,
} from '@/config/constants';
import { noop } from '@/foundation/functions';
import { createGlobalAction, createGlobalState, createGlobalStateSelector } from '@/foundation/state';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { createStoredChoice } from '@/ui/state';
import { getEmailScopedKey } from './current-user-email';

/** The two ways to book a meeting room. */
export const PlannerVersion = { OLD: 'old', NEW: 'new' } as const;
export type PlannerVersion = (typeof PlannerVersion)[keyof typeof PlannerVersion];

/**
 * Narrows stored text, which may hold anything, to the two known values.
 */
function isPlannerVersion(value: unknown): value is PlannerVersion {
  return value === PlannerVersion.OLD || value === PlannerVersion.NEW;
}

/** Shown inside the calendar, it leads back to the planner. The intranet's own page does not, and is opened for once. */
export const HAS_INTRANET_FORM = IS_CONF_ROOM_BOOKING_FORM_ENABLED && !IS_IFRAME_IN_SILVANO;

/**
 * The new planner can become the lasting choice everywhere, the old one only where
 * `HAS_INTRANET_FORM` holds.
 */
const canStay = (planner: PlannerVersion) => planner === PlannerVersion.NEW || HAS_INTRANET_FORM;

export function getDefaultPlanner(): PlannerVersion {
  return CONFROOMS_USING_CALENDAR_FORM ? PlannerVersion.NEW : PlannerVersion.OLD;
}

export function isPlannerSwitchAvailable(): boolean {
  return CONFROOMS_USING_CALENDAR_FORM && IS_CONF_ROOM_BOOKING_ENABLED && IS_CORP_USER;
}

interface PlannerSwitchState {
  activePlanner: PlannerVersion;
  /** The planner that was just asked for and is yet to open. */
  pendingOpen: PlannerVersion | null;
}

export const plannerSwitchState = createGlobalState<PlannerSwitchState>('calendar/plannerSwitch', {
  activePlanner: getDefaultPlanner(),
  pendingOpen: null,
});

export const selectActivePlanner = createGlobalStateSelector(
  plannerSwitchState,
  (state) => state.activePlanner,
);
export const selectPendingPlannerOpen = createGlobalStateSelector(
  plannerSwitchState,
  (state) => state.pendingOpen,
);

/**
 * Unknown text reads as undefined, and so does a stored 'old' where the old planner cannot stay.
 */
export const plannerChoice = createStoredChoice<PlannerVersion>(
  () => getEmailScopedKey('confrooms-planner-system', true),
  (text) => (isPlannerVersion(text) && canStay(text) ? text : undefined),
  getDefaultPlanner(),
);
plannerChoice.state.subscribe(({ value }) => plannerSwitchState.set(() => ({ activePlanner: value })));

export const requestSwitch = createGlobalAction(
  `${plannerSwitchState.name}/requestSwitch`,
  async (target: PlannerVersion) => {
    // False for a planner that cannot stay. Spreading false adds nothing, so asking for 'old'
    // without the intranet form gives just `{ pendingOpen: 'old' }`.
    const choice = canStay(target) && { activePlanner: target };
    // Done before the storing below, so the switch does not wait for storage and outlives its
    // failure. For the planner already active the updater gives false instead of a change.
    plannerSwitchState.set(
      ({ activePlanner }) => target !== activePlanner && { ...choice, pendingOpen: target },
    );
    if (choice) await plannerChoice.choose(target);
    return { target };
  },
  { dedup: true },
);

function switchPlanner(target: PlannerVersion): void {
  // A choice that cannot be stored still holds for this page.
  requestSwitch(target).catch(noop);
}

/**
 * A missing event source does not hide the switch; only the intranet source does.
 */
export function usePlannerSwitch(eventSource?: string | null) {
  return {
    activePlanner: useGlobalStateSelector(selectActivePlanner),
    switchPlanner,
    isSwitchAvailable: isPlannerSwitchAvailable() && eventSource !== EventSource.INTRANET,
  };
}
