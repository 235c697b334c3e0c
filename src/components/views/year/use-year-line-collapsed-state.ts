import { superappConfig } from '@/config';
import { noop } from '@/foundation/functions';
import { createStoredChoice, useStoredChoice } from '@/ui/state';

/** It outlives the page: opened again, the year does not stay blank until the storage has answered. */
const lineChoice = createStoredChoice(
  () => `${superappConfig.SUPERAPP_USER_EMAIL}___collapsed_year_line_state_key`,
  (text) => text === 'true',
  false,
  { storesFallback: true },
);

function setIsCollapsed(isCollapsed: boolean): void {
  lineChoice.choose(isCollapsed).catch(noop);
}

/** Whether the user has folded the list of years away. */
export function useYearLineCollapsedState() {
  const { value: isCollapsed, loading } = useStoredChoice(lineChoice);
  return { isCollapsed, loading, setIsCollapsed };
}
